/*
 * Handles what follows a death, a finished round or the leave dialog: respawning, resuming, moving
 * to a new room or returning to the main screen. Respawning and resuming first ask
 * IsConnectionLost, which shows the popup and makes them give up. Delayed steps are scheduled and
 * cancelled by method name, so those names tie the methods together. Leaving ends in
 * LeaveBattleAndRoom, a routine that spreads its steps over several frames.
 */
namespace Marchwyn.UI;

/// <summary>Respawning and leaving the battle.</summary>
public sealed partial class GUIController
{
    private const float HeroScreenDelaySeconds = 2;
    private const float TrainingLeaveDelaySeconds = 2;

    /// <summary>Respawns the local army.</summary>
    public void StartRespawn()
    {
        // This can run as a delayed call, and the player may have left the battle screen by then.
        if (!IsBattleScreen())
            return;
        // This happens before the connection is checked, so with a lost connection the killed-by
        // panel is closed too and the popup takes its place.
        PanelKilledBy.SetActive(false);
        GameController.Instance.GameCanceled = false;
        ActionRespawn();
    }

    public void ActionRespawn()
    {
        if (IsConnectionLost())
            return;

        InputController.Instance.ActionFreezeCoolDownIsActive = false;
        ShowStartMatchUI();
        OnGamePanelOpenClose?.Invoke(false);
    }

    /// <summary>A live mission has brought the local army back, whatever panel was open.</summary>
    public void ShowGameUIAfterForcedRespawn()
    {
        // The army is already back, so a respawn still pending must not start another one.
        CancelCalls(nameof(StartRespawn));
        InputController.Instance.ActionFreezeCoolDownIsActive = false;
        OnGamePanelOpenClose?.Invoke(false);
        LogoAnimationCanvas.Instance.FinishCountdown(true);
    }

    public void HandleOnSkippedKillScreen()
    {
        // Otherwise the delayed respawn would follow the one that the player has just brought
        // forward.
        CancelCalls(nameof(StartRespawn));
        StartRespawn();
    }

    public void ActionLeaveBattle() => LeaveBattle(true);

    /// <summary>
    /// The delayed call after a training round gives only a name and a time, which fits this
    /// overload without parameters.
    /// </summary>
    public void LeaveBattle() => LeaveBattle(false);

    public void LeaveBattle(bool loadEmptyScene)
    {
        DisablePanels(true);
        SaveController.Instance.Save();
        // leaving the room may cancel the match, which stops the routines of this controller
        MainUIController.Instance.StartRoutine(LeaveBattleAndRoom(loadEmptyScene));
    }

    /// <summary>Continues in a new room.</summary>
    public void ActionContinueBattle()
    {
        DisablePanels(false);
        LeaderboardController.Instance.ClearCurrentLeaderboard();
        // Without a local army there is no group ID under which to report.
        if (SwarmGroupController.Instance.Exists())
            ReportStatus(SwarmGroupController.Instance.GetGroupID(), PlayerScoreStatus.Continued);
        MainUIController.Instance.OpenScreen(GameScreen.Waiting);
        NetworkController.Instance.LeaveAndJoinNewRoom("");
        SaveController.Instance.Save();
    }

    /// <summary>Closes the leave dialog and resumes play.</summary>
    public void ActionContinueGame()
    {
        if (IsConnectionLost())
            return;
        DisablePanels(false);
        // A spectator's army is dead as well, but gets the HUD back instead of the killed-by
        // panel.
        bool isSpectating =
            LiveMissionController.Instance.CurrentLiveMission is LiveMissionLastManStanding { IsSpectating: true };
        // Without an army, the comparison of IsAlive with false below is null == false and thus
        // false, so the last branch shows the HUD.
        var army = SwarmGroupController.Instance.OrNull();
        // the killed-by screen still holds the previous killer; the sequence opens it when it ends
        if (army is { IsInDeathSequence: true })
            ShowDeathVignette();
        else if (army?.IsAlive() == false && !isSpectating)
        {
            PanelKilledBy.SetActive(true);
            PanelKilledBy.GetRequired<UIKilledBy>().ReInit();
        }
        else
        {
            PanelHideInTreeVignette.SetActive(true);
            panelGameUI.OrNull()?.SetActive(true);
        }
        if (!GuiGame.Instance.Exists())
            return;
        // the live mission may have changed under the dialog
        GuiGame.Instance.InitButtons(false);
        GuiGame.Instance.InGameButtonsAvailable = true;
    }

    [PublicAPI]
    public void ActionForwardToMapResult()
    {
        DisablePanels(true);
        ActionForwardToMainScreen();
    }

    public void ActionForwardToMainScreen() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen);

    [PublicAPI]
    public void ActionForwardToHeroScreen()
    {
        CutsceneController.Instance.ShowCutscene(GameScreen.Hero);
        // The screen opens only if this call is not cancelled first, as IsConnectionLost does.
        CallLater(nameof(OpenHeroScreenDelayed), HeroScreenDelaySeconds);
    }

    [PublicAPI]
    public void OnRestartClick() => GameController.Instance.RestartGame();

    [PublicAPI]
    public void OnSwitchToHostClick() => NetworkController.Instance.GetMasterClient();

    /// <summary>Returns whether the connection is lost, and if so shows the popup.</summary>
    public bool IsConnectionLost()
    {
        // The tutorial is never interrupted by a lost connection.
        if (TutorialController.Instance.IsInTutorial || !NetworkController.Instance.IsConnectionLost)
            return false;
        // Without a name, this cancels all delayed calls of the controller, so that no pending
        // respawn, leave or hero screen acts behind the popup.
        CancelCalls();
        DisablePanels(false);
        LogoAnimationCanvas.Instance.GoToIdle();
        ShowLostConnectionUI();
        return true;
    }

    private void OpenHeroScreenDelayed() => MainUIController.Instance.OpenScreen(GameScreen.Hero);

    private void SetUiToHandleOnRoundFinished()
    {
        // This comes before the screen check, so a finished round cancels the respawn on other
        // screens too.
        CancelCalls(nameof(StartRespawn));
        if (!IsBattleScreen())
            return;
        RemoveGameUI();
        // Before the first regular match, the battle is left automatically in any play mode; from
        // that step on, only in training. Otherwise the method ends here, with the HUD removed.
        if (
            TutorialStep >= TutorialSteps.FirstRegularMatch
            && GameState.Instance.CurrentPlayMode != GameState.PlayMode.Training
        )
            return;
        // If the method runs twice, the wait starts again and the battle is left only once.
        CancelCalls(nameof(LeaveBattle));
        CallLater(nameof(LeaveBattle), TrainingLeaveDelaySeconds);
    }

    private static IEnumerator<Wait> LeaveBattleAndRoom(bool loadEmptyScene)
    {
        // The score entry is made while the client is still in the room.
        ReportStatus(Multiplayer.Client.LocalPlayer.Actor, PlayerScoreStatus.Left);
        // The flag is set before the call, so that it already holds for anything that LeaveRoom
        // triggers.
        NetworkController.Instance.IsActiveLeaveRoom = true;
        NetworkController.Instance.LeaveRoom();
        yield return Wait.EndOfFrame;
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        TimeController.Instance.StopBattleTimer();
        if (!loadEmptyScene)
            yield break;
        // The main screen gets a frame of its own before the level is replaced by the empty scene.
        yield return Wait.EndOfFrame;
        Scenes.LoadLevel(SceneNames.Empty);
    }

    /// <summary>Nobody hears of it yet: the scoreboard sends a status only together with a gain.</summary>
    private static void ReportStatus(int armyId, byte status) =>
        LeaderboardController.Instance.AddScoreToPlayer(
            armyId,
            Multiplayer.Client.LocalPlayer.UserId,
            0,
            0,
            0,
            status,
            LeaderboardController.PointIncreaseSource.Mercenary
        );
}
