namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

public sealed partial class RoomsClient
{
    // the room's messages that came while a level loads, in order
    private readonly Queue<byte[]> waiting = [];

    void ILinkListener.Received(ReadOnlySpan<byte> message)
    {
        if (message.IsEmpty)
            return;
        var kind = (ServerMessage)message[0];
        bool isOfRoom = kind is > ServerMessage.Left and < ServerMessage.Clock;
        // what was still on its way when this client left
        if (isOfRoom && !IsInRoom)
            return;
        if (!isOfRoom || (!IsLoadingLevel && waiting.Count == 0))
            Handle(kind, message);
        else if (kind != ServerMessage.Streamed)
            waiting.Enqueue(message.ToArray());
    }

    /// <summary>A message may begin the next level load, and then the rest waits for that one.</summary>
    private void DeliverWaiting()
    {
        FinishEntering();
        while (!IsLoadingLevel && waiting.TryDequeue(out var message))
            Handle((ServerMessage)message[0], message);
    }

    private void ForgetWaiting()
    {
        waiting.Clear();
        IsLoadingLevel = false;
        isEntering = false;
    }

    private void Handle(ServerMessage kind, ReadOnlySpan<byte> message)
    {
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
                clock.Learn(reader.Int(), reader.Int());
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
                ReadWelcome(ref reader);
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
                reader.Fail();
                break;
        }
        if (reader.Failed)
            log($"a message {kind} of {message.Length} bytes cannot be read and is ignored");
    }
}
