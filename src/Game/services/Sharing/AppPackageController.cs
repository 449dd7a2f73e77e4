namespace Marchwyn.Services;

/// <summary>Knows which apps for sharing are installed. On a desktop none counts as installed.</summary>
public sealed class AppPackageController : Component
{
    public static AppPackageController Instance { get; private set; }

    /// <summary>A platform's test for an installed app, by its package name or URL scheme.</summary>
    public static Func<string, bool>? IsInstalled { get; set; }

    // the names by which the platform knows the apps
    public string SocialMessengerPackage { get; set; } = "";
    public string SocialAppPackage { get; set; } = "";
    public string ChatAppPackage { get; set; } = "";

    public bool IsSocialMessengerInstalled { get; private set; }
    public bool IsSocialAppInstalled { get; private set; }
    public bool IsChatAppInstalled { get; private set; }

    protected override void Created() => Instance = this;

    protected override void Started()
    {
        if (IsInstalled is not { } isInstalled)
            return;
        IsSocialMessengerInstalled = isInstalled(SocialMessengerPackage);
        IsSocialAppInstalled = isInstalled(SocialAppPackage);
        IsChatAppInstalled = isInstalled(ChatAppPackage);
    }
}
