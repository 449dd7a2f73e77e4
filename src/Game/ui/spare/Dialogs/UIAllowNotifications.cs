/*
 * Switches notifications on if the player agrees, then closes; the closing button leaves the
 * setting as it was. The question's text is set by term on each enabling.
 */
namespace Marchwyn.UI;

/// <summary>Asks whether the game may send reminders.</summary>
public sealed class UIAllowNotifications : UIFeedbackPanelBase
{
    public Text DescriptionText { get; set; }

    public void ActionOnOk()
    {
        RemoteNotificationController.Instance.ChangedNotificationSettings(true);
        ActionClose();
    }

    public void ActionOnClose() => ActionClose();

    protected override void Enabled()
    {
        base.Enabled();
        DescriptionText.Term = UIFeedbackStandardPanel.AllowNotificationsTerm;
    }
}
