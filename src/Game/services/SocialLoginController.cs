namespace Marchwyn.Services;

public sealed class SocialLoginController : Component
{
    public delegate void OnFriendsLoadedHandler();

    public static event OnFriendsLoadedHandler? OnFriendsLoaded;

    public static SocialLoginController Instance { get; private set; }

    public bool IsLoggedInSocial { get; private set; }

    public void LoadFriendList() { }

    protected override void Created() => Instance = this;
}
