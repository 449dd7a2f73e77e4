namespace Marchwyn.Core;

using System.Reflection;

/// <summary>The game version that is reported to servers and analytics.</summary>
public sealed class TrackedBundleVersion
{
    public static readonly TrackedBundleVersion Instance = new();

    // the build writes the attribute from the version in Directory.Build.props
    public readonly TrackedBundleVersionInfo current = new(
        typeof(TrackedBundleVersion)
            .Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!
            .InformationalVersion
    );

    public static TrackedBundleVersionInfo Current => Instance.current;
}
