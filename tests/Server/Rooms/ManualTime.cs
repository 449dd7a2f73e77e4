/*
 * Counts milliseconds that only Pass moves: at 1000 ticks a second, Pass(250) adds a quarter of a
 * second.
 */
namespace Marchwyn.Tests.Server;

/// <summary>A clock that the test moves.</summary>
internal sealed class ManualTime : TimeProvider
{
    private long milliseconds = 1;

    public override long TimestampFrequency => 1000;

    public override long GetTimestamp() => milliseconds;

    public void Pass(long elapsed) => milliseconds += elapsed;
}
