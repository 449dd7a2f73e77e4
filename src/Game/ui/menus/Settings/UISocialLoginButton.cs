namespace Marchwyn.UI;

/// <summary>Opens the login popup. It is hidden once there is nothing to gain by it.</summary>
public sealed class UISocialLoginButton : Component
{
    public static bool IsLoginOffered =>
        SocialLoginController.Instance is { IsAvailable: true, IsLoggedInSocial: false, HasReceiveLoginReward: false };

    public void ActionOnSocial() => UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.SocialLogin, false);

    protected override void Enabled()
    {
        SocialLoginController.OnSocialLoginComplete += HandleOnSocialLoginComplete;
        Object.SetActive(IsLoginOffered);
    }

    protected override void Disabled() => SocialLoginController.OnSocialLoginComplete -= HandleOnSocialLoginComplete;

    private void HandleOnSocialLoginComplete() => Object.SetActive(false);
}
