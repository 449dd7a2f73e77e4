/*
 * Turns a tap on a free-rubies task into a call on the service behind it. StartAction runs the
 * action inside the guard of its case and reports to TaskClicked only if the action has started,
 * so a tap that fails leaves the task as it was. Likes, shares and push then wait for a timer,
 * while a login is settled by a routine once it is over. IsAvailable is checked by several actions
 * before they touch their service, and HasRubiesToEarn uses it too.
 */
namespace Marchwyn.Services;

/// <summary>What each task does, and which service it needs.</summary>
public sealed partial class PreOfferwallController
{
    private static ShareController Sharing => ShareController.Instance;
    private static string Caption => Helpers.GetLocalizedString("Social.ShareIntent.Caption");
    private static string Message => Helpers.GetLocalizedString("Social.ShareIntent.Message");

    /// <summary>Whether the task's service is there.</summary>
    /// <remarks>
    /// Three kinds never are: a tap starts neither the video nor the other offer wall, and nothing pays the rubies that
    /// sharing everywhere promises.
    /// </remarks>
    public static bool IsAvailable(PreOfferwallType type) =>
        type switch
        {
            PreOfferwallType.SocialLike => Sharing.CanOpenPage,
            PreOfferwallType.SocialConnect => SocialLoginController.Instance.IsAvailable,
            PreOfferwallType.ActivatePush => RemoteNotificationController.Service is { IsAvailable: true },
            PreOfferwallType.SocialShare => Sharing.IsAvailable
                && (
                    AppPackageController.Instance.IsSocialMessengerInstalled || SocialLoginController.Instance.CanInvite
                ),
            PreOfferwallType.ChatAppShare => Sharing.IsAvailable && AppPackageController.Instance.IsChatAppInstalled,
            PreOfferwallType.NativeShare => Sharing.IsAvailable,
            PreOfferwallType.OfferwallMain => OfferWallController.Instance.IsOfferWallReady,
            _ => false,
        };

    public void StartAction(PreOfferwallType type)
    {
        switch (type)
        {
            // The guards do the work: an action runs when its kind matches, and if it returns
            // false the body is skipped. The later cases name other kinds, so no second action is
            // tried.
            case PreOfferwallType.SocialLike when SocialPageLike():
            case PreOfferwallType.ActivatePush when ActivatePush():
            case PreOfferwallType.SocialShare when InviteFriendsSocial():
            case PreOfferwallType.ChatAppShare when InviteFriendsChatApp():
            case PreOfferwallType.NativeShare when InviteFriendsNative():
                TaskClicked(type, hasOwnTimer: false);
                break;
            case PreOfferwallType.SocialConnect when SocialConnect():
                // No timer is started here, because the end of the wait depends on the player and
                // not on 30 seconds.
                TaskClicked(type, hasOwnTimer: true);
                // The login event may settle the task first. A paid task is then done and
                // SettleConnectTask ignores it, so the two paths cannot pay twice.
                StartRoutine(SettleAfterLogin());
                break;
            case PreOfferwallType.OfferwallMain when OpenOfferWall():
                // TaskClicked only notes the start time of an offer wall; it never makes it
                // pending.
                TaskClicked(type, hasOwnTimer: true);
                break;
            case PreOfferwallType.NativeShareEverywhere:
                // TaskClicked is left out on purpose of payment: without a pending state,
                // FinishTask has nothing to pay.
                InviteFriendsNativeEverywhere();
                break;
            // Catches numbers outside the enum too, such as a 15 cast from a saved record.
            // RewardedVideo matches no case and ends here without a warning.
            case var _ when type == PreOfferwallType.OfferwallOther || !Enum.IsDefined(type):
                DebugController.LogWarning($"Unknown PreOfferwallType : {type}");
                break;
        }
    }

    // each action returns whether it has started
    public bool SocialPageLike() => Sharing.OpenPage();

    public bool SocialConnect()
    {
        if (!IsAvailable(PreOfferwallType.SocialConnect))
            return false;
        SocialLoginController.Instance.Login();
        // True means that the login has begun, not that it succeeded; SettleConnectTask decides
        // that later.
        return true;
    }

    public bool ActivatePush()
    {
        if (!IsAvailable(PreOfferwallType.ActivatePush))
            return false;
        RemoteNotificationController.Instance.ChangedNotificationSettings(true);
        return true;
    }

    public bool InviteFriendsSocial()
    {
        if (!IsAvailable(PreOfferwallType.SocialShare))
            return false;
        // The messenger is preferred. Without it, the check above has already made sure that
        // CanInvite is true, so the invitation below can be used.
        if (AppPackageController.Instance.IsSocialMessengerInstalled)
            return Sharing.SocialMessengerShare(Caption, Message, GetInviteLink("/so/"));
        string host = ServiceSettings.Current.ShareHost;
        string previewImage = Helpers.GetLocalizedString("Social.AppInvite").Replace("[Host]", host);
        SocialLoginController.Instance.ShowAppInvite($"https://{host}/", previewImage);
        return true;
    }

    public bool InviteFriendsChatApp() =>
        IsAvailable(PreOfferwallType.ChatAppShare) && Sharing.ChatAppShare(Caption, Message, GetInviteLink("/ch/"));

    public bool InviteFriendsNative() => InviteThroughAnyApp("/nt/");

    public bool InviteFriendsNativeEverywhere() => InviteThroughAnyApp("/");

    public bool OpenOfferWall() => OfferWallController.Instance.ShowOfferwall();

    /// <summary>
    /// The name is escaped because it becomes part of a path: "Ann Lee" with "/so/" ends in
    /// "/so/Ann%20Lee".
    /// </summary>
    private static string GetInviteLink(string path) =>
        ServiceSettings.Current.ShareHost + path + Uri.EscapeDataString(Player.Instance.PlayerName);

    private static bool InviteThroughAnyApp(string path) =>
        Sharing.IsAvailable && Sharing.NativeShare(Caption, Message, GetInviteLink(path));

    // the row must open again however the login ends
    private IEnumerator<Wait> SettleAfterLogin()
    {
        yield return Wait.Until(static () => !SocialLoginController.Instance.IsTryingToConnectToSocial);
        SettleConnectTask();
    }
}
