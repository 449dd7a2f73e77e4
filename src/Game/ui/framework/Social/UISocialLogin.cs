/*
 * Offers the login button and closes on whichever comes first: registration, its failure, a player
 * update or the loaded friends. A click only starts the login; its result comes back through those
 * events. Init records whether closing should lead on to the statistics page, and ActionClose acts
 * on that.
 */
namespace Marchwyn.UI;

/// <summary>Offers the social login, and closes when it has ended either way.</summary>
public sealed class UISocialLogin : UIFeedbackPanelBase, IFeedbackPanel
{
    private bool isOpenStatsScreenAfterClose;

    public Button SocialLoginButton { get; set; }

    /// <summary>
    /// Only a boolean true in param1 asks for the statistics page; null or another type counts as
    /// false.
    /// </summary>
    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3) =>
        Init(param1 is true);

    public void Init(bool openStatsScreenAfterClose) => isOpenStatsScreenAfterClose = openStatsScreenAfterClose;

    public void ActionOnSocialLoginClicked() => SocialLoginController.Instance.Login();

    public override void ActionClose()
    {
        base.ActionClose();
        if (isOpenStatsScreenAfterClose)
            MainUIController.Instance.OpenScreen(GameScreen.Settings, UIStatisticsScreen.Page.Statistics);
        // Cleared so that a later close doesn't open the statistics again unless Init asks for it.
        isOpenStatsScreenAfterClose = false;
    }

    protected override void Enabled()
    {
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        ServerCommunicationController.OnPlayerRegisteredFailed += HandleOnPlayerRegisteredFailed;
        ServerCommunicationController.OnPlayerUpdated += ActionClose;
        SocialLoginController.OnFriendsLoaded += ActionClose;
        base.Enabled();
        // The pattern also fails on a null controller, which leaves the button disabled.
        SocialLoginButton.IsInteractable =
            SocialLoginController.Instance is { IsAvailable: true, IsLoggedInSocial: false };
    }

    protected override void Disabled()
    {
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        ServerCommunicationController.OnPlayerRegisteredFailed -= HandleOnPlayerRegisteredFailed;
        ServerCommunicationController.OnPlayerUpdated -= ActionClose;
        SocialLoginController.OnFriendsLoaded -= ActionClose;
        base.Disabled();
    }

    private void HandleOnPlayerRegistered(string playerId) => ActionClose();

    private void HandleOnPlayerRegisteredFailed(bool isBackendServerOnline) => ActionClose();
}
