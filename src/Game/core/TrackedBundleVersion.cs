namespace Marchwyn.Core;

/// <summary>The game version that is reported to servers and analytics.</summary>
public sealed class TrackedBundleVersion
{
    public static readonly TrackedBundleVersion Instance = new();

    public readonly TrackedBundleVersionInfo current = new("4.1.3");

    public static TrackedBundleVersionInfo Current => Instance.current;
}
