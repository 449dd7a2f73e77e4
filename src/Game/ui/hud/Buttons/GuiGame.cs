/*
 * Decides which HUD buttons show and whether the power-up key works. Enabled subscribes to the
 * events and starts with the power-up permission off; InitButtons and SetButtonActivity then
 * derive it from the live mission's rules, and the event handlers change it during play. Frame
 * polls the key and hands over to ActionUsePowerUp, which makes its own checks before it sends
 * anything. The local army can be missing at any time, so code that uses it tests for null first.
 */
namespace Marchwyn.UI;

/// <summary>The root of the HUD. It shows the buttons that the live mission and the tutorial allow.</summary>
public sealed partial class GuiGame : Component
{
    private const string PowerUpKey = "q";

    /// <summary>
    /// Gates only the key, through IsPowerUpKeyEnabled; ActionUsePowerUp doesn't consult it.
    /// </summary>
    private bool canActivateButtonPowerUpAndPotion;
    private bool isPotionWheelOpen;
    /// <summary>
    /// Keeps Frame from scheduling the auto-play calls again on every frame.
    /// </summary>
    private bool isAIEnabled;

    public static GuiGame Instance { get; private set; }

    /// <summary>Whether the HUD's buttons accept input.</summary>
    public bool InGameButtonsAvailable { get; set; }

    public SceneObject PanelTop { get; set; }

    /// <summary>The leave button.</summary>
    public SceneObject CancelButtonObject { get; set; }

    public SceneObject? LiveMissionBombButtonObject { get; set; }
    public SceneObject? SpectatorButtonObject { get; set; }

    // only test devices see these two
    public SceneObject SetToMasterClientButtonObject { get; set; }
    public SceneObject EnableAIButtonObject { get; set; }

    /// <summary>Whether the key would use the power-up that the army holds; it serves only for bombs.</summary>
    public bool IsPowerUpKeyEnabled =>
        canActivateButtonPowerUpAndPotion
        && LocalArmy is { } army
        && army.IsAlive()
        && army.CurrentPowerUpManager.CurrentPowerUpType == PowerUp.PowerUpType.Bomb;

    /// <summary>
    /// Looked up on each use, so a method that needs the same army throughout binds it to a local
    /// first.
    /// </summary>
    private static SwarmGroupController? LocalArmy => SwarmGroupController.Instance.OrNull();

    /// <summary>
    /// Does nothing while the HUD is inactive or the room waits for friends. After a respawn it
    /// also takes the potion wheel for closed and lets the bomb button be reset.
    /// </summary>
    public void InitButtons(bool afterRespawn)
    {
        if (!Object.IsActive || NetworkController.Instance.IsWaitingForFriends)
            return;
        if (afterRespawn)
            isPotionWheelOpen = false;
        SetButtonActivity(afterRespawn);
        InGameButtonsAvailable = true;
    }

    /// <summary>Applies the rules of the current live mission.</summary>
    public void SetButtonActivity(bool afterRespawn)
    {
        if (NetworkController.Instance.IsWaitingForFriends)
            return;
        UpdateLeaveButton();
        var mission = LiveMissionController.Instance.Rules;
        UpdateBombButton();
        // Leaving the goat mode passes false, so the bomb button keeps its state then.
        if (mission.HasBombButton && afterRespawn)
            LiveMissionBombButtonObject?.GetRequired<UILiveMissionBombButton>().Reset();
        // All three conditions must hold: a mission with a bomb button gives false even if it
        // allows the army's skills.
        SetButtonPowerUpAndPotionActivity(
            !mission.HasBombButton && !mission.LendsRangeAttack && mission.AllowsSkillsOf(LocalArmy)
        );
    }

    /// <summary>True while the beaten player watches the rest of a last man standing.</summary>
    public void SetLiveMissionLastManStandingActive(bool isActive)
    {
        SpectatorButtonObject?.SetActive(isActive);
        // Passing false only hides the spectator button; it doesn't bring back what the lines
        // below have hidden.
        if (!isActive)
            return;
        HideButtons();
        GetInChildren<UISkillButtonController>()?.HideAllButtons();
    }

    [PublicAPI]
    public bool IsPotionWheelOpen() => isPotionWheelOpen;

    /// <summary>
    /// Covers only the bomb button; callers hide the leave and skill buttons themselves.
    /// </summary>
    public void HideButtons() => LiveMissionBombButtonObject?.SetActive(false);

    public void ShowHidePanelTop(bool show) => PanelTop.SetActive(show);

    /// <summary>Cancels the delayed calls of the auto-play test mode.</summary>
    [PublicAPI]
    public void DisableButtons() => CancelCalls();

    [PublicAPI]
    public bool IsGoldenGoatMode() => LocalArmy is { IsGoldenGoat: true };

    public void SetButtonPowerUpAndPotionActivity(bool setToActive) => canActivateButtonPowerUpAndPotion = setToActive;

    public void QuitGame() => GameController.Instance.CancelGame(forceCancel: true, skipWaitingTime: false);

    public void ResetButtonsAfterTerrorGoatMode()
    {
        // In a tutorial match InitButtons may hide the leave button again through
        // UpdateLeaveButton, so this has to come first.
        CancelButtonObject.SetActive(true);
        InitButtons(false);
    }

    public void ActionLeaveGameClick()
    {
        var tutorial = TutorialController.Instance;
        // Tested before IsInTutorial, so that a click during a mission tutorial is ignored and
        // doesn't start the menu tutorial.
        if (tutorial.IsMissionTutorialActive())
            return;
        if (tutorial.IsInTutorial)
        {
            tutorial.StartMenuTutorial(false);
            return;
        }
        GameController.LeaveGameLogEvent = Enums.LeaveGameLogEvent.LeaveGame;
        GUIController.Instance.ShowLeaveGame();
    }

    /// <summary>
    /// Needs an army, a held power-up and a mission that lets this type be used now; otherwise the
    /// press is dropped without a message.
    /// </summary>
    public void ActionUsePowerUp()
    {
        if (
            LocalArmy is { } army
            && army.CurrentPowerUpManager.HasPowerUp()
            && LiveMissionController.Instance.IsPowerUpUsable(army.CurrentPowerUpManager.CurrentPowerUpType)
        )
            army.SendUsePowerUp();
    }

    public void ActionOnMasterClientExchange() => NetworkController.Instance.GetMasterClient();

    public void ActionOnSwitchAI()
    {
        // A missing vision gives null, which differs from On, so the AI is switched on; only the
        // status On switches it off.
        if (LocalArmy is { } army)
            army.SetAI(army.AiVision.OrNull()?.Status != AiVision.AiStatus.On);
    }

    protected override void Created()
    {
        Instance = this;
        ShowHidePanelTop(true);
        bool isTestDevice = AnalyticsController.Instance.IsTestDevice();
        SetToMasterClientButtonObject.SetActive(isTestDevice);
        EnableAIButtonObject.SetActive(isTestDevice);
    }

    protected override void Enabled()
    {
        Subscribe();
        ShowHidePanelTop(true);
        UpdateLeaveButton();
        // The permission stays off until InitButtons or an event grants it.
        SetButtonPowerUpAndPotionActivity(false);
        InGameButtonsAvailable = true;
    }

    protected override void Disabled()
    {
        InGameButtonsAvailable = false;
        Unsubscribe();
    }

    protected override void Frame()
    {
        // Auto-play also waits for the army, since ActionOnSwitchAI would do nothing without one.
        if (LocalArmy is null)
            return;
        if (NetworkController.Instance.IsAutoLeaveJoinEnabled && !isAIEnabled)
            StartAutoPlay();
        if (World.Current.Input.WasKeyPressed(PowerUpKey) && IsPowerUpKeyEnabled)
            ActionUsePowerUp();
    }

    /// <summary>The soak test: the bot AI plays the army, and leaves after one to ten minutes.</summary>
    private void StartAutoPlay()
    {
        isAIEnabled = true;
        // DisableButtons cancels both calls while they are pending; isAIEnabled stays set, so they
        // aren't scheduled anew.
        CallLater(nameof(ActionOnSwitchAI), 0.5f);
        CallLater(nameof(QuitGame), RandomNumbers.Shared.Range(60, 600));
    }

    /// <summary>The mission's bomb button makes room for the one that calls an aimed skill off.</summary>
    private void UpdateBombButton()
    {
        // No controller and no button in use both give null, and both count as no skill in use.
        bool isSkillInUse = GetInChildren<UISkillButtonController>()?.FindButtonInUse() is not null;
        LiveMissionBombButtonObject?.SetActive(LiveMissionController.Instance.Rules.HasBombButton && !isSkillInUse);
    }

    private void UpdateLeaveButton() => CancelButtonObject.SetActive(!TutorialController.Instance.IsInTutorialMatch);
}
