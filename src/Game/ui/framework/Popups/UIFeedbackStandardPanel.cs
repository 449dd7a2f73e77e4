/*
 * Fills a title, a text and up to two buttons from nothing but the kind of popup and the game's
 * state at that moment. Init stores the kind and looks up its text keys; the same kind later
 * decides what OK, Escape and closing do. A popup with a close button is a question, one without
 * it is a message. OK acts first and then closes the popup, except where it quits the game.
 */
namespace Marchwyn.UI;

/// <summary>The shared panel of all popups that are a title, a text and one or two buttons.</summary>
public sealed class UIFeedbackStandardPanel : UIFeedbackPanelBase, IFeedbackPanel
{
    private FeedbackScreen currentFeedbackScreen;

    public Text TitleText { get; set; }
    public Text DescriptionText { get; set; }

    /// <summary>Shown only for a question.</summary>
    public SceneObject CloseButton { get; set; }

    internal static string AllowNotificationsTerm =>
        TutorialController.Instance.IsInTutorial
            ? "Panel.Feedback.AllowNotifications.TutorialDescription"
            : "Panel.Feedback.AllowNotifications.Description";

    /// <summary>
    /// The three parameters are dropped, since the kind alone selects the texts.
    /// </summary>
    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3) =>
        Init(feedbackScreen);

    public void Init(FeedbackScreen feedbackScreen)
    {
        currentFeedbackScreen = feedbackScreen;
        // Port and version are checked once here, so a text already on show doesn't follow later
        // changes.
        var (title, description, isQuestion) = GetTextKeys(feedbackScreen);
        TitleText.Value = Helpers.GetLocalizedString(title);
        // A text without [port] passes through unchanged. The number is UsualPort or, when that is
        // null, the port from the multiplayer settings.
        DescriptionText.Value = Helpers
            .GetLocalizedString(description)
            .Replace("[port]", $"{GameServer.UsualPort ?? Multiplayer.Settings.Port}");
        CloseButton.SetActive(isQuestion);
    }

    public void ActionOnOk()
    {
        switch (currentFeedbackScreen)
        {
            // Both quitting cases return, so they skip the ActionClose at the end.
            case FeedbackScreen.ExitGame:
                ExitController.Instance.QuitGame();
                return;
            case FeedbackScreen.ForceUpdate:
                QuitForUpdate();
                return;
            // At any other tutorial step the guard fails, no case matches, and OK just closes the
            // popup.
            case FeedbackScreen.ShopPurchaseError
                when TutorialController.Instance.CurrentTutorialStep == TutorialSteps.MissionTutorial:
                TutorialController.Instance.StartMissionTutorial();
                break;
            case FeedbackScreen.OverrideWithCloudSave:
                SaveController.Instance.OverrideLocalSaveWithCloud(true);
                break;
            // This guarded case has to stand before the general one below: in a battle the match
            // is cancelled, elsewhere the main menu panel is set.
            case FeedbackScreen.ConnectionLost when MainUIController.Instance.CurrentGameScreen == GameScreen.Battle:
                GameController.Instance.CancelGame(true, false);
                break;
            case FeedbackScreen.ConnectionLost or FeedbackScreen.ServerProblem:
                MainUIController.Instance.SetMainMenuPanel(true, false);
                break;
            case FeedbackScreen.AllowNotifications:
                RemoteNotificationController.Instance.ChangedNotificationSettings(true);
                break;
        }
        ActionClose();
    }

    /// <summary>Declines a question and acknowledges a message, but never quits the game.</summary>
    public override void GoBack()
    {
        // ExitGame has a close button, so Escape closes it instead of quitting. ForceUpdate has
        // none and its OK would quit, so Escape does nothing there. ConnectionLost has none
        // either, and Escape runs its OK action.
        if (CloseButton.IsActive)
            ActionClose();
        else if (currentFeedbackScreen != FeedbackScreen.ForceUpdate)
            ActionOnOk();
    }

    public override void ActionClose()
    {
        if (currentFeedbackScreen == FeedbackScreen.OverrideWithCloudSave)
            SaveController.Instance.OverrideLocalSaveWithCloud(false);
        base.ActionClose();
    }

    internal static void QuitForUpdate()
    {
        // a desktop has no store to open
        DebugController.LogError($"Force Update for platform: {System.Environment.OSVersion.Platform} not set!");
        ExitController.Instance.QuitGame();
    }

    /// <summary>
    /// Guarded arms stand above the plain arm of the same kind. ConnectionLost with a taken port
    /// shows the server problem's title and the PortTaken text, otherwise the lost connection
    /// texts. A kind that isn't listed gets empty keys and counts as a message.
    /// </summary>
    private static (string Title, string Description, bool IsQuestion) GetTextKeys(FeedbackScreen feedbackScreen) =>
        feedbackScreen switch
        {
            FeedbackScreen.ShopPurchaseError => ("FeedbackShop.Error.Title", "FeedbackShop.Error.Description", false),
            FeedbackScreen.ShopPurchaseRestore => (
                "FeedbackShop.Restore.Title",
                "FeedbackShop.Restore.Description",
                false
            ),
            FeedbackScreen.OverrideWithCloudSave => ("FeedbackCloudSave.Title", "FeedbackCloudSave.Description", true),
            FeedbackScreen.ForceUpdate => ("Feedback.ForceUpdate.Title", "Feedback.ForceUpdate.Desc", false),
            FeedbackScreen.ExitGame => ("FeedbackExit.Title", "FeedbackExit.Description", true),
            FeedbackScreen.ConnectionLost when GameServer.IsPortTaken() => (
                "FeedbackServerProblem.Title",
                "FeedbackServerProblem.PortTaken",
                false
            ),
            FeedbackScreen.ConnectionLost => (
                "FeedbackLostConnection.Title",
                "FeedbackLostConnection.Description",
                false
            ),
            FeedbackScreen.ServerProblem when NetworkController.Instance.IsWrongVersion => (
                "FeedbackServerProblem.WrongVersion.Title",
                "FeedbackServerProblem.WrongVersion.Description",
                false
            ),
            FeedbackScreen.ServerProblem => ("FeedbackServerProblem.Title", "FeedbackServerProblem.Description", false),
            FeedbackScreen.AllowNotifications => (
                "Panel.Feedback.AllowNotifications.Title",
                AllowNotificationsTerm,
                true
            ),
            _ => ("", "", false),
        };
}
