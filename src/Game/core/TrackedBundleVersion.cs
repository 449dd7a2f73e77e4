namespace Marchwyn.Core;

/// <summary>The game's version, as the servers and the statistics are told.</summary>
public sealed class TrackedBundleVersion
{
    public static readonly TrackedBundleVersion Instance = new();

    public readonly TrackedBundleVersionInfo current = new("4.1.3");

    public static TrackedBundleVersionInfo Current => Instance.current;
}
