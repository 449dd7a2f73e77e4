namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    /// <summary>A few questions follow each other quickly, until the clock is good.</summary>
    private const int FirstQuestions = 6;
    private const int QuickMilliseconds = 250;
    private const int CalmMilliseconds = 5_000;

    private readonly RoomClock clock = new();
    private int nextQuestion;
    private int questions;

    /// <summary>The room's clock in milliseconds: the same for all its players, wrapping, 0 only before it is known.</summary>
    public int Time => clock.Now;

    public double TimeInSeconds => RoomClock.Seconds(clock.Now);

    /// <summary>How long this client has been in its room.</summary>
    public int SecondsInRoom => IsInRoom ? clock.Local / 1000 : 0;

    private void StartClock(int roomTime)
    {
        clock.Start(IsOffline ? offlineTime : TimeProvider.System, roomTime + (Statistics.RoundTripMilliseconds / 2));
        nextStreams = nextQuestion = questions = 0;
    }

    private void KeepClock()
    {
        if (IsOffline || clock.Local < nextQuestion)
            return;
        nextQuestion = clock.Local + (++questions < FirstQuestions ? QuickMilliseconds : CalmMilliseconds);
        writer.Start(ClientMessage.AskClock).Int(clock.Local);
        Send(writer, isReliable: false);
    }
}
