namespace Marchwyn.Network;

using Marchwyn.Engine.Runtime;

/// <summary>The game's real time as the clock of offline rooms: it stops in a pause and runs fast in a test.</summary>
internal sealed class GameTimeProvider : TimeProvider
{
    public override long TimestampFrequency => 1000;

    public override long GetTimestamp() => (long)(Time.ExactReal * 1000);
}
