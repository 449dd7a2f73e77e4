namespace Marchwyn.Tests;

/// <summary>
/// How long tests wait for something in real time. It ends a test that hangs; what comes at all comes sooner, on the
/// slowest machine too.
/// </summary>
internal static class Patience
{
    public static readonly TimeSpan Limit = TimeSpan.FromMinutes(5);
}
