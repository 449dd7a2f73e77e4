namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Rules;

/// <summary>This client's idea of the room's clock: the answer that came back fastest is the truest one.</summary>
internal sealed class RoomClock
{
    /// <summary>A better answer may turn the clock back by this much; meanwhile it stands still.</summary>
    private const int HeldMilliseconds = 2_000;
    private const int RememberedAnswers = 8;

    private readonly (int RoundTrip, int Offset)[] answers = new (int, int)[RememberedAnswers];
    private TimeProvider time = TimeProvider.System;
    private long start;
    private int answerCount;
    private int offset;
    private int last;

    /// <summary>Milliseconds since this client entered the room.</summary>
    public int Local => unchecked((int)(long)time.GetElapsedTime(start).TotalMilliseconds);

    /// <summary>0 until it is known, never afterwards.</summary>
    public int Now
    {
        get
        {
            if (last == 0)
                return 0;
            int now = unchecked(Local + offset);
            int back = unchecked(last - now);
            if (back is < 0 or > HeldMilliseconds)
                last = RoomTime.Wrap(now);
            return last;
        }
    }

    public static double Seconds(int time) => unchecked((uint)time) / 1000.0;

    /// <summary>Begins anew with another room, by the given time.</summary>
    public void Start(TimeProvider by, int roomTime)
    {
        time = by;
        start = by.GetTimestamp();
        answerCount = 0;
        offset = roomTime;
        last = RoomTime.Wrap(roomTime);
    }

    public void Learn(int asked, int roomTime)
    {
        int local = Local;
        int roundTrip = unchecked(local - asked);
        if (roundTrip < 0 || last == 0)
            return;
        answers[answerCount++ % RememberedAnswers] = (roundTrip, unchecked(roomTime + (roundTrip / 2) - local));

        var best = answers[0];
        for (int i = 1; i < Math.Min(answerCount, RememberedAnswers); i++)
        {
            if (answers[i].RoundTrip < best.RoundTrip)
                best = answers[i];
        }
        offset = best.Offset;
    }
}
