/*
 * Both actions end in closing the feedback screen that is currently open.
 */
namespace Marchwyn.UI;

/// <summary>Suggests inviting friends.</summary>
public sealed class UISocialInvite : Component
{
    public void ActionSocialInvite() => ActionClose();

    public void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();
}
