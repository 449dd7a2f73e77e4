namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Lobby;

internal sealed partial class Session
{
    /// <summary>
    /// A client waits for each reply, but its next request can arrive before the previous one's task has ended.
    /// </summary>
    private const int MaxPendingRequests = 2;

    private Task lastRequest = Task.CompletedTask;
    private int pendingRequests;

    /// <summary>
    /// Parses a room request and queues it behind the previous one. Returns the reason if it is refused.
    /// </summary>
    private string? QueueRequest(ReadOnlySpan<byte> message)
    {
        var reader = new MessageReader(message);
        var kind = (ClientMessage)reader.Byte();
        if (kind == ClientMessage.RequestRoomList)
        {
            WantsRoomList = true;
            return null;
        }
        if (Volatile.Read(ref pendingRequests) >= MaxPendingRequests)
            return $"{kind}: earlier requests are still unanswered";

        var request = kind switch
        {
            ClientMessage.CreateRoom => RoomRequest.ReadCreate(ref reader),
            ClientMessage.JoinRoom => RoomRequest.ReadJoin(ref reader),
            ClientMessage.JoinRandomRoom => RoomRequest.ReadRandom(ref reader),
            _ => null,
        };
        if (request is null || !reader.IsComplete)
            return $"{kind}: malformed message";

        Interlocked.Increment(ref pendingRequests);
        lastRequest = HandleRequestAsync(lastRequest, request);
        return null;
    }

    private async Task HandleRequestAsync(Task previous, RoomRequest request)
    {
        // Orleans pools a call's objects on the thread that completes it; calls started on the network threads would
        // grow those pools
        await previous.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        await limits.WaitForRequestAsync();
        var failure = IsInLobby ? await EnterAsync(request) : JoinFailure.BadRequest;
        Interlocked.Decrement(ref pendingRequests);
        if (failure is not { } reason)
            return;

        var writer = new MessageWriter();
        writer.Start(request.FailureMessage);
        writer.Byte((byte)reason);
        Send(writer.Written, isReliable: true);
    }

    private async Task<JoinFailure?> EnterAsync(RoomRequest request)
    {
        try
        {
            return await matchmaker.EnterAsync(this, request);
        }
        catch (Exception exception)
        {
            // a server of the cluster may have failed; the client retries
            log.Write($"{this}: room request failed: {exception.Message}");
            return JoinFailure.Unknown;
        }
    }
}
