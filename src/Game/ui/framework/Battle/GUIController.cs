namespace Marchwyn.UI;

/// <summary>The panels over the battle: the player's own display, and what comes in its place when he falls or leaves.</summary>
public sealed partial class GUIController : Component
{
    private const int StepOfFirstMenus = 3;
    private const float SecondsAfterRound = 3;

    public delegate void OnGamePanelOpenCloseHandler(bool isAnyGamePanelOpen);

    public static event OnGamePanelOpenCloseHandler? OnGamePanelOpenClose;

    public delegate void OnShowInGameUIHandler(bool afterRespawn);

    public static event OnShowInGameUIHandler? OnShowInGameUI;

    public static GUIController Instance { get; private set; }

    /// <summary>Whose rules hold for the buttons.</summary>
    public LiveMissionType CurrentLiveMissionType { get; private set; }

    public SceneObject PanelKilled { get; set; }
    public SceneObject PanelKilledBy { get; set; }
    public SceneObject PanelDeathVignette { get; set; }
    public SceneObject PanelExitGame { get; set; }
    public SceneObject? PanelHideInTreeVignette { get; set; }
    public SceneObject? PanelEmojiReaction { get; set; }
    public SceneObject? PanelSkillQuickEquip { get; set; }

    private static int TutorialStep => TutorialController.Instance.CurrentTutorialStep;

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        SwarmGroupController.OnFocusOnDeathPosition += HandleOnFocusOnDeathPosition;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized += HandleOnMatchCountdownTimerInitialized;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        GameController.OnCancelGame += HandleOnCancelGame;
        SetKilledByName.OnSkippedKillScreen += HandleOnSkippedKillScreen;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
    }

    protected override void Disabled()
    {
        SwarmGroupController.OnFocusOnDeathPosition -= HandleOnFocusOnDeathPosition;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized -= HandleOnMatchCountdownTimerInitialized;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        GameController.OnCancelGame -= HandleOnCancelGame;
        SetKilledByName.OnSkippedKillScreen -= HandleOnSkippedKillScreen;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
    }

    private void HandleOnFocusOnDeathPosition(bool focusOn)
    {
        if (focusOn)
            ShowDeathVignette();
    }

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    )
    {
        if (victimId == Multiplayer.Client.LocalPlayer.Actor)
            panelGameUI.OrNull()?.SetActive(false);
    }

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        CallLater(nameof(DisablePanelsAfterLeaveGame), SecondsAfterRound);
        CallLater(nameof(SetUiToHandleOnRoundFinished), SecondsAfterRound);
    }

    private void HandleOnMatchCountdownTimerInitialized()
    {
        if (GameState.Instance.CurrentPlayMode is GameState.PlayMode.Battle or GameState.PlayMode.Endless)
            CurrentLiveMissionType = LiveMissionType.None;
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        if (afterRespawn)
            StartGameUI(true);
        else if (TutorialStep < StepOfFirstMenus)
            return;
        else
            panelGameUI.OrNull()?.Need<GuiGame>().InitButtons(true);
        OnShowInGameUI?.Invoke(true);
    }

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => DisablePanels(true);

    private void HandleOnLiveMissionStarted(LiveMissionData mission) =>
        UpdateGameUIAfterWhenLiveMissionStateChanged(mission.LiveMissionType);

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        UpdateGameUIAfterWhenLiveMissionStateChanged(LiveMissionType.None);
        CallLater(nameof(ShowEmojiReaction), SecondsAfterRound);
    }

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId)
    {
        if (newGoldenGoatId == Multiplayer.Client.LocalPlayer.Actor)
            UpdateGameUIAfterWhenLiveMissionStateChanged(LiveMissionType.GoldenGoat);
    }
}
