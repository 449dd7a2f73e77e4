namespace Marchwyn.Rooms.Rules;

/// <summary>
/// A room's authoritative clock: milliseconds since its creation, from 1, wrapping at 32 bits, never 0.
/// </summary>
public sealed class RoomTime(TimeProvider provider)
{
    /// <summary>The maximum age of a message's reported send time.</summary>
    private const int MaxAgeMilliseconds = 10_000;

    private readonly long start = provider.GetTimestamp();

    public int Now => Wrap((long)provider.GetElapsedTime(start).TotalMilliseconds + 1);

    /// <summary>Clamps the send time that a client reports to the plausible range.</summary>
    public int ClampSendTime(int sentAt)
    {
        int now = Now;
        // differences stay correct when the clock wraps, comparisons don't
        int age = unchecked(now - sentAt);
        return sentAt == 0 || age < 0 ? now
            : age > MaxAgeMilliseconds ? Wrap(unchecked(now - MaxAgeMilliseconds))
            : sentAt;
    }

    public static int Wrap(long milliseconds) => unchecked((int)milliseconds) is var wrapped and not 0 ? wrapped : 1;
}
