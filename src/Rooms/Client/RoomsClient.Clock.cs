namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    /// <summary>The first clock requests follow each other quickly, to get an accurate estimate early.</summary>
    private const int InitialSyncCount = 6;
    private const int InitialSyncMilliseconds = 250;
    private const int SyncMilliseconds = 5_000;

    private readonly RoomClock clock = new();
    private int nextSyncTime;
    private int syncCount;

    /// <summary>
    /// The room's clock in milliseconds: the same for all its players, wrapping, 0 only before it is known.
    /// </summary>
    public int Time => clock.Now;

    public double TimeInSeconds => RoomClock.Seconds(clock.Now);

    /// <summary>How long this client has been in its room.</summary>
    public int SecondsInRoom => IsInRoom ? clock.Local / 1000 : 0;

    private void StartClock(int roomTime)
    {
        clock.Start(IsOffline ? offlineTime : settings.RoomTime, roomTime + (Statistics.RoundTripMilliseconds / 2));
        nextStreamTime = nextSyncTime = syncCount = masterActiveAt = 0;
    }

    private void SyncClock()
    {
        if (IsOffline || clock.Local < nextSyncTime)
            return;
        nextSyncTime = clock.Local + (++syncCount < InitialSyncCount ? InitialSyncMilliseconds : SyncMilliseconds);
        writer.Start(ClientMessage.RequestClock).Int(clock.Local);
        Send(writer, isReliable: false);
    }
}
