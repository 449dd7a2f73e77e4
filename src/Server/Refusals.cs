namespace Marchwyn.Server;

using System.Net;

/// <summary>
/// Tells the host when a limit turns somebody away: it may be an attack, or a school that wants to play.
/// </summary>
internal sealed class Refusals(ThrottledLog log)
{
    private int count;

    /// <summary>How often it happened since the start.</summary>
    public int Count => Volatile.Read(ref count);

    public void Report(IPAddress address, string reason)
    {
        Interlocked.Increment(ref count);
        log.Write($"refused {LimitedAddress.Of(address)}: {reason}");
    }
}
