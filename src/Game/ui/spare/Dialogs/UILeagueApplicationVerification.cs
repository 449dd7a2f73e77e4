/*
 * Both buttons lead to the main screen; OK may first ask about notifications, and the news button
 * also opens the news page.
 */
namespace Marchwyn.UI;

/// <summary>Confirms that the player has signed up for a league.</summary>
public sealed class UILeagueApplicationVerification : UIFeedbackPanelBase
{
    public void ActionOnOk()
    {
        // The comparison with true also covers a missing controller: null counts as not available,
        // so the popup just closes.
        if (
            OptionController.Instance.IsNotificationActivate
            || LocalNotificationController.Instance?.IsAvailable != true
        )
            ActionClose();
        else
            // takes this popup's place
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.AllowNotifications);
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    public void ActionOpenNews()
    {
        ActionClose();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        MainUIController.Instance.OpenWebviewer(Balancing.Instance.UrlNewsPage);
    }
}
