namespace Marchwyn.Rooms.Rules;

/// <summary>
/// Limits what the players of a room send together: each of them receives all of it, and his line may be slow. A player
/// who sends no more than an equal share is never limited, whatever the others do.
/// </summary>
internal sealed class RelayLimiter(RoomLimits limits, TimeProvider time)
{
    private const double BurstSeconds = 1;

    private readonly RecentBytes room = new();

    /// <summary>
    /// Streams may only use half of a burst. So the room still has time for calls, which can't be left out, when
    /// somebody streams without end.
    /// </summary>
    public bool TryRelay(RoomSeat sender, int size, int players, bool isStream)
    {
        long now = time.GetTimestamp();
        double rate = limits.BytesPerSecond;
        double share = rate / players;
        double ofRoom = room.Update(time, now, rate) + size;
        double ofSender = sender.Sent.Update(time, now, share) + size;
        if (ofRoom > rate * BurstSeconds * (isStream ? 0.5 : 1) && ofSender > share * BurstSeconds)
            return false;
        room.Add(size);
        sender.Sent.Add(size);
        return true;
    }
}
