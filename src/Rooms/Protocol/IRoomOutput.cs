namespace Marchwyn.Rooms.Protocol;

/// <summary>Takes a room's messages to its players: over the network, or straight to the client that plays offline.</summary>
public interface IRoomOutput
{
    /// <summary>Called in the order in which the messages must arrive. The message is valid during the call only: copy what you keep.</summary>
    void Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable);
}
