namespace Marchwyn.Services;

public sealed class SocialLoginController : Component
{
    public delegate void OnFriendsLoadedHandler();

    public static event OnFriendsLoadedHandler? OnFriendsLoaded;

    public static event Action? OnSocialLoginComplete;
    public static event Action? OnLoginStarted;
    public static event Action? OnLoggedOut;

    public static SocialLoginController Instance { get; private set; }

    public bool IsLoggedInSocial { get; private set; }

    /// <summary>Whether a login provider is configured.</summary>
    public bool IsAvailable { get; private set; }
    public bool HasReceiveLoginReward { get; private set; }
    public string SocialId { get; private set; } = "";
    public string SocialName { get; private set; } = "";
    public List<PlayerData> Friends { get; } = [];

    /// <summary>The host of the profile pictures; empty where there is none.</summary>
    public string PictureEndpoint { get; set; } = "";

    /// <summary>Empty without an id or a host, which gives the default avatar.</summary>
    public string GetPictureUrl(string socialId) =>
        PictureEndpoint.Length == 0 || socialId.Length == 0
            ? ""
            : $"{PictureEndpoint}/{Uri.EscapeDataString(socialId)}/picture?width=200&height=200";

    public void Login() { }

    public void Logout() { }

    public void LoadFriendList() { }

    protected override void Created() => Instance = this;
}
