/*
 * Carries one version string that cannot be reassigned after construction.
 */
namespace Marchwyn.Core;

public sealed class TrackedBundleVersionInfo(string version)
{
    public readonly string version = version;
}
