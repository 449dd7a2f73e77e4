namespace Marchwyn.Rooms.Protocol;

/// <summary>Delivers a room's messages to its players: over the network, or directly to an offline client.</summary>
public interface IRoomOutput
{
    /// <summary>
    /// Called in delivery order. The message is valid only during the call and must be copied to be kept.
    /// </summary>
    void Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable);

    /// <summary>
    /// Tells how much waits in the room until the player has received what he was sent. The room itself sets no limit.
    /// </summary>
    void ReportWaiting(int actor, int bytes) { }
}
