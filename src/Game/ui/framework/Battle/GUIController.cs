/*
 * Reacts to match events by showing and hiding the battle panels. Enabled subscribes to events of
 * the armies, the leaderboard, the countdown and the live missions, and the handlers pass the work
 * on to the panel methods of this class, at once or as calls delayed by name. A respawn runs from
 * the end of the countdown into StartGameUI, while a cancelled game or a finished round ends in
 * DisablePanels(true). A delayed ShowEmojiReaction can outlive the moment it was planned for, so
 * the handlers that make it obsolete cancel it.
 */
namespace Marchwyn.UI;

/// <summary>Controls the in-battle panels: the HUD, the kill screens and the leave dialog.</summary>
public sealed partial class GUIController : Component
{
    /// <summary>
    /// Also the wait between the end of a live mission and the return of the emoji buttons.
    /// </summary>
    private const float RoundEndDelaySeconds = 3;

    public delegate void OnGamePanelOpenCloseHandler(bool isAnyGamePanelOpen);

    public static event OnGamePanelOpenCloseHandler? OnGamePanelOpenClose;

    public delegate void OnShowInGameUIHandler(bool afterRespawn);

    public static event OnShowInGameUIHandler? OnShowInGameUI;

    public delegate void OnHeroLevelUpUiShownHandler();

    public delegate void OnNationLevelUpUiShownHandler();

#pragma warning disable CS0067 // the audio listens to these, but a match shows no level-up screen
    [PublicAPI]
    public static event OnHeroLevelUpUiShownHandler? OnHeroLevelUpScreenShown;

    [PublicAPI]
    public static event OnNationLevelUpUiShownHandler? OnNationLevelUpScreenShown;
#pragma warning restore CS0067

    /// <summary>
    /// Null until Created has run; a controller created later takes the place of the earlier one.
    /// </summary>
    public static GUIController Instance { get; private set; }

    /// <summary>
    /// The panels are used without a null check, so all of them must be assigned before the first
    /// event arrives. Only panelGameUI may be missing.
    /// </summary>
    public SceneObject PanelKilled { get; set; }
    public SceneObject PanelKilledBy { get; set; }
    public SceneObject PanelDeathVignette { get; set; }
    public SceneObject PanelExitGame { get; set; }
    public SceneObject PanelHideInTreeVignette { get; set; }
    public SceneObject PanelEmojiReaction { get; set; }
    public SceneObject PanelSkillQuickEquip { get; set; }

    /// <summary>
    /// Steps are compared by order, so a new step must get a number that fits its place in the
    /// tutorial.
    /// </summary>
    private static int TutorialStep => TutorialController.Instance.CurrentTutorialStep;

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        SwarmGroupController.OnFocusOnDeathPosition += HandleOnFocusOnDeathPosition;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        GameController.OnCancelGame += HandleOnCancelGame;
        SetKilledByName.OnSkippedKillScreen += HandleOnSkippedKillScreen;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
    }

    /// <summary>
    /// Mirrors Enabled line by line. The events are static and would keep calling a disabled
    /// controller through a handler left behind.
    /// </summary>
    protected override void Disabled()
    {
        SwarmGroupController.OnFocusOnDeathPosition -= HandleOnFocusOnDeathPosition;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        GameController.OnCancelGame -= HandleOnCancelGame;
        SetKilledByName.OnSkippedKillScreen -= HandleOnSkippedKillScreen;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
    }

    private void HandleOnFocusOnDeathPosition(bool focusOn)
    {
        // The end of the focus changes nothing here: the vignette stays until
        // HidePanelsBehindLeaveDialog clears it, for example on respawn.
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
        // The event comes for other victims too, and their deaths must not take the HUD from the
        // local player.
        if (victimId != Multiplayer.Client.LocalPlayer.Actor)
            return;
        panelGameUI.OrNull()?.SetActive(false);
        PanelSkillQuickEquip.SetActive(false);
    }

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        // The delayed call is made by name and without arguments, hence the wrapper around
        // DisablePanels(true).
        CallLater(nameof(DisablePanelsAfterLeaveGame), RoundEndDelaySeconds);
        CallLater(nameof(SetUiToHandleOnRoundFinished), RoundEndDelaySeconds);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        // StartGameUI may show no HUD, as when the leave dialog is open, yet the event below is
        // still raised. In the early tutorial steps the first countdown shows nothing and raises
        // nothing.
        if (afterRespawn)
            StartGameUI(true);
        else if (TutorialStep <= TutorialSteps.FirstFights)
            return;
        else
        {
            PanelHideInTreeVignette.SetActive(true);
            panelGameUI.OrNull()?.GetRequired<GuiGame>().InitButtons(true);
        }
        OnShowInGameUI?.Invoke(true);
    }

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime)
    {
        // A mission that ended less than three seconds ago still has this call pending, and it
        // would open the emoji panel after the others were hidden.
        CancelCalls(nameof(ShowEmojiReaction));
        DisablePanels(true);
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        UpdateGameUIAfterWhenLiveMissionStateChanged();
        // Drops the buttons planned by the end of a previous mission, then hides those already on
        // screen.
        CancelCalls(nameof(ShowEmojiReaction));
        HideEmojiReaction();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        UpdateGameUIAfterWhenLiveMissionStateChanged();
        // ShowEmojiReaction checks again when it fires, so a kill screen or leave dialog opened
        // during the wait still keeps the buttons away.
        CallLater(nameof(ShowEmojiReaction), RoundEndDelaySeconds);
    }

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId)
    {
        if (newGoldenGoatId == Multiplayer.Client.LocalPlayer.Actor)
            UpdateGameUIAfterWhenLiveMissionStateChanged();
    }
}
