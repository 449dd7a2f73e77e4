namespace Marchwyn.Rooms.Rules;

/// <summary>A room's own clock: milliseconds since the room began, from 1 on, in 32 bits that wrap, never 0.</summary>
public sealed class RoomTime(TimeProvider provider)
{
    /// <summary>How old a message may claim to be.</summary>
    private const int OldestMilliseconds = 10_000;

    private readonly long start = provider.GetTimestamp();

    public int Now => Wrap((long)provider.GetElapsedTime(start).TotalMilliseconds + 1);

    /// <summary>The time at which a client says it sent something, as far as it can be true.</summary>
    public int Believe(int sentAt)
    {
        int now = Now;
        // differences are right across the wrap, comparisons are not
        int age = unchecked(now - sentAt);
        return sentAt == 0 || age < 0 ? now
            : age > OldestMilliseconds ? Wrap(unchecked(now - OldestMilliseconds))
            : sentAt;
    }

    public static int Wrap(long milliseconds) => unchecked((int)milliseconds) is var wrapped and not 0 ? wrapped : 1;
}
