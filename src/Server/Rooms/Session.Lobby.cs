namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Lobby;

internal sealed partial class Session
{
    /// <summary>A client waits for each answer, but its next request can arrive before the last one's task has ended.</summary>
    private const int MaxPendingRequests = 2;

    private Task lastRequest = Task.CompletedTask;
    private int pendingRequests;

    /// <summary>Reads a request for a room and has it answered, after the one before.</summary>
    private string? Ask(ReadOnlySpan<byte> message)
    {
        var reader = new MessageReader(message);
        var kind = (ClientMessage)reader.Byte();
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
            return $"{kind}: it cannot be read";

        Interlocked.Increment(ref pendingRequests);
        lastRequest = AnswerAsync(lastRequest, request);
        return null;
    }

    private async Task AnswerAsync(Task before, RoomRequest request)
    {
        // Orleans keeps what a call needs on the thread that ends it: calls that begin on the network's threads would pile that up
        await before.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        var failure = IsInLobby ? await EnterAsync(request) : JoinFailure.BadRequest;
        Interlocked.Decrement(ref pendingRequests);
        if (failure is not { } reason)
            return;

        var writer = new MessageWriter();
        writer.Start(request.Refusal);
        writer.Byte((byte)reason);
        Send(writer.Written, isReliable: true);
    }

    private async Task<JoinFailure?> EnterAsync(RoomRequest request)
    {
        try
        {
            return await matchmaker.EnterAsync(this, request);
        }
        catch (Exception fault)
        {
            // a server of the cluster may be gone; the client tries again
            log.Write($"{this}: no room, {fault.Message}");
            return JoinFailure.Unknown;
        }
    }
}
