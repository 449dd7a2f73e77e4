/*
 * Decodes a client message within Send and applies it to a local RoomState, which answers through
 * IRoomOutput.Send. Answers wait in the inbox until Poll hands them to the listener, so none
 * arrives inside Send. Creating, joining and random joining all end in Enter, which replaces the
 * room; other messages go to the current room on behalf of the current actor.
 */
namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;

/// <summary>
/// Simulates the server for one client: every room request succeeds, and the room follows the same rules as online.
/// </summary>
internal sealed class OfflineConnection(
    string userId,
    IConnectionListener listener,
    TimeProvider time,
    Action<string> log
) : IServerConnection, IRoomOutput
{
    private readonly RoomLimits limits = new();
    private readonly Queue<byte[]> inbox = [];
    private RoomState? room;
    private int actor;

    public NetworkStatistics Statistics { get; } = new();

    public void Poll()
    {
        // replies to the messages delivered now arrive in the next frame, as they would from a server
        for (int count = inbox.Count; count > 0 && inbox.TryDequeue(out var message); count--)
        {
            Statistics.MessagesIn++;
            listener.OnReceived(message);
        }
    }

    public void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        Statistics.MessagesOut++;
        var reader = new MessageReader(message);
        switch ((ClientMessage)reader.Byte())
        {
            case ClientMessage.CreateRoom:
                Enter(reader.Name(), RoomOptions.Read(ref reader), PlayerInfo.Read(ref reader));
                break;
            case ClientMessage.JoinRoom:
                string name = reader.Name();
                // The flag has no effect here, but must be read to reach the options behind it.
                reader.Bool();
                Enter(name, RoomOptions.Read(ref reader), PlayerInfo.Read(ref reader));
                break;
            case ClientMessage.JoinRandomRoom:
                // The initialisers run in the order of the message's fields, so they can't be
                // swapped. A maximum of 0 becomes 1.
                var options = new RoomOptions
                {
                    MaxPlayers = Math.Max((byte)1, reader.Byte()),
                    Properties = reader.Properties(),
                };
                Enter("Offline", options, PlayerInfo.Read(ref reader));
                break;
            default:
                // Without a room, the message is ignored.
                if (room?.Receive(actor, message) is { } refusal)
                    log($"the room refused a message: {refusal}");
                break;
        }
    }

    /// <summary>
    /// There is one client, so the recipients don't matter. The message is copied because a span
    /// can't be kept in the queue.
    /// </summary>
    void IRoomOutput.Send(ReadOnlySpan<int> actors, ReadOnlySpan<byte> message, bool isReliable) =>
        inbox.Enqueue(message.ToArray());

    public void Flush() { }

    public void Dispose() => inbox.Clear();

    private void Enter(string name, RoomOptions options, PlayerInfo info)
    {
        room = new RoomState(name, options, limits, this, time);
        // Null means that the player is in; a failure is answered with two bytes, the message kind
        // and the cause.
        if (room.Enter(userId, info, out actor) is not { } failure)
            return;
        inbox.Enqueue([(byte)ServerMessage.JoinFailed, (byte)failure]);
    }
}
