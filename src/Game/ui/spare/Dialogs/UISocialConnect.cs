/*
 * Starts the login and closes the popup at once, without waiting for the login's result.
 */
namespace Marchwyn.UI;

/// <summary>Asks whether to log in.</summary>
public sealed class UISocialConnect : Component
{
    public void ActionSocialConnect()
    {
        SocialLoginController.Instance.Login();
        ActionClose();
    }

    public void ActionClose() => UIFeedbackController.Instance.CloseFeedbackScreen();
}
