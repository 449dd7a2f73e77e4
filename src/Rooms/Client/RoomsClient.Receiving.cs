/*
 * Takes each message that the connection delivers during Poll and passes it to the Read method for
 * its kind. OnReceived unpacks bundles, Receive drops, defers or forwards a single message, and
 * Handle picks the reader. Room messages that arrive during a level load wait in a queue, which
 * Poll drains through DeliverDeferred before it polls the connection, so that older messages are
 * handled before newer ones.
 */
namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    // room messages received during a level load, in order
    private readonly Queue<byte[]> deferredMessages = [];

    void IConnectionListener.OnReceived(ReadOnlySpan<byte> message)
    {
        if (message is [(byte)ServerMessage.Bundle, .. var bundle])
            ReceiveBundle(bundle);
        else if (!message.IsEmpty)
            Receive(message);
    }

    private void ReceiveBundle(ReadOnlySpan<byte> bundle)
    {
        // it was still in transit when this client left
        if (!IsInRoom)
            return;
        // Receipt is confirmed before the content is read, so a bundle with unreadable entries is
        // confirmed too.
        Send(writer.Start(ClientMessage.ConfirmBundle));
        var reader = new MessageReader(bundle);
        while (reader.Remaining > 0)
        {
            // An entry is a ushort length and that many bytes. Empty ones are skipped because
            // Receive takes the kind from byte 0. If a handler leaves the room midway, Receive
            // drops the room messages that remain.
            if (reader.Take(reader.UShort()) is { IsEmpty: false } message)
                Receive(message);
        }
        if (reader.Failed)
            log($"a bundle of {bundle.Length} bytes cannot be read to its end");
    }

    private void Receive(ReadOnlySpan<byte> message)
    {
        var kind = (ServerMessage)message[0];
        // This relies on the numeric order of ServerMessage: values strictly between Left and
        // Clock need a room and can be deferred. A new kind must be placed on the right side of
        // both.
        bool isRoomMessage = kind is > ServerMessage.Left and < ServerMessage.Clock;
        // it was still in transit when this client left
        if (isRoomMessage && !IsInRoom)
            return;
        // This comes before the deferral, so that calls and streams count as the master's activity
        // even while this client loads a level.
        if (kind is ServerMessage.Called or ServerMessage.Streamed)
            RecordMasterActivity(message[1..]);
        // A queue that is not yet empty defers too, even after the load has ended; otherwise a new
        // message would overtake the waiting ones. Streams are dropped instead of queued. The copy
        // is needed because the span points into a packet that UdpConnection recycles once
        // OnReceived returns.
        if (!isRoomMessage || (!IsLoadingLevel && deferredMessages.Count == 0))
            Handle(kind, message);
        else if (kind != ServerMessage.Streamed)
            deferredMessages.Enqueue(message.ToArray());
    }

    /// <summary>A deferred message may start another level load, which defers the rest again.</summary>
    private void DeliverDeferred()
    {
        FinishEntering();
        while (!IsLoadingLevel && deferredMessages.TryDequeue(out var message))
            Handle((ServerMessage)message[0], message);
    }

    /// <summary>
    /// A handler that runs inside DeliverDeferred can get here through LeaveRoom; the emptied queue
    /// then ends that loop.
    /// </summary>
    private void ClearDeferred()
    {
        deferredMessages.Clear();
        IsLoadingLevel = false;
        isEntering = false;
    }

    private void Handle(ServerMessage kind, ReadOnlySpan<byte> message)
    {
        // The reader starts after the kind byte and is passed on by reference, so that a failure
        // inside a Read method is visible to the check at the end.
        var reader = new MessageReader(message[1..]);
        switch (kind)
        {
            case ServerMessage.Called:
                ReadCall(ref reader);
                break;
            case ServerMessage.Streamed:
                ReadStreams(ref reader);
                break;
            case ServerMessage.Clock:
                clock.AddSample(reader.Int(), reader.Int());
                break;
            case ServerMessage.ObjectCreated:
                ReadCreation(ref reader);
                break;
            case ServerMessage.ObjectDestroyed:
                ReadDestruction(ref reader);
                break;
            case ServerMessage.RoomPropertiesChanged:
                ReadRoomProperties(ref reader);
                break;
            case ServerMessage.PlayerChanged:
                ReadPlayer(ref reader);
                break;
            case ServerMessage.RoomAccessChanged:
                ReadAccess(ref reader);
                break;
            case ServerMessage.MasterChanged:
                ReadMaster(ref reader);
                break;
            case ServerMessage.PlayerJoined:
                ReadPlayerJoined(ref reader);
                break;
            case ServerMessage.PlayerLeft:
                ReadPlayerLeft(ref reader);
                break;
            case ServerMessage.LevelChanged:
                ReadLevel(ref reader);
                break;
            case ServerMessage.Joined:
                ReadSnapshot(ref reader);
                break;
            case ServerMessage.Left:
                ReadLeft();
                break;
            case ServerMessage.RoomList:
                ReadRoomList(ref reader);
                break;
            case ServerMessage.CreateFailed or ServerMessage.JoinFailed:
                ReadFailure(ref reader, JoinFailed);
                break;
            case ServerMessage.RandomJoinFailed:
                ReadFailure(ref reader, RandomJoinFailed);
                break;
            default:
                // Unknown kinds, and a bundle nested in a bundle, end here and are logged below.
                reader.Fail();
                break;
        }
        if (reader.Failed)
            log($"a message {kind} of {message.Length} bytes cannot be read and is ignored");
    }
}
