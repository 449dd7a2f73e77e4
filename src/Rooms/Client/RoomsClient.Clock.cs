namespace Marchwyn.Rooms;

public sealed partial class RoomsClient
{
    /// <summary>A few questions follow each other quickly, until the clock is good.</summary>
    private const int FirstQuestions = 6;

    private readonly RoomClock clock;
    private long lastQuestion;
    private int questions;

    /// <summary>The room's clock in milliseconds: the same for all its players, wrapping, 0 only before it is known.</summary>
    public int Time => clock.Now;

    public double TimeInSeconds => RoomClock.Seconds(clock.Now);

    private void KeepClock()
    {
        double wait = questions < FirstQuestions ? 0.25 : 5;
        if (IsOffline || time.GetElapsedTime(lastQuestion).TotalSeconds < wait)
            return;
        lastQuestion = time.GetTimestamp();
        questions++;
        writer.Start(ClientMessage.AskClock).Int(clock.Local);
        Send(writer, isReliable: false);
    }
}
