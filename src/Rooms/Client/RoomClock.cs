namespace Marchwyn.Rooms;

/// <summary>This client's idea of the room's clock: the answer that came back fastest is the truest one.</summary>
internal sealed class RoomClock(TimeProvider time)
{
    /// <summary>A better answer may turn the clock back by this much; meanwhile it stands still.</summary>
    private const int HeldMilliseconds = 2_000;
    private const int RememberedAnswers = 8;

    private readonly long start = time.GetTimestamp();
    private readonly (int RoundTrip, int Offset)[] answers = new (int, int)[RememberedAnswers];
    private int answerCount;
    private int offset;
    private int last;

    /// <summary>Milliseconds on this machine, to be sent with a question.</summary>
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

    public void Set(int roomTime)
    {
        answerCount = 0;
        offset = unchecked(roomTime - Local);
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
