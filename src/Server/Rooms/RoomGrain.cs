namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Orleans.Placement;

/// <summary>Placed on the server of the room's creator.</summary>
[PreferLocalPlacement]
internal sealed class RoomGrain(HostedRooms rooms, SessionRegistry sessions, GatewayLinks links) : Grain, IRoomGrain
{
    private static readonly TimeSpan DeactivationDelay = TimeSpan.FromSeconds(1);

    private HostedRoom? room;
    private IGrainTimer? deactivationTimer;

    private bool HasRoom => room is { IsEnded: false };

    public async Task<JoinFailure?> Enter(EnterRequest request)
    {
        try
        {
            return await TryEnterAsync(request);
        }
        finally
        {
            // messages bypass the grain, so Orleans would collect a busy room as idle; grains without a room must not
            // pile up
            if (HasRoom)
                DelayDeactivation(Timeout.InfiniteTimeSpan);
            else
                DeactivateIfEmpty();
        }
    }

    public Task<ReceiveResult> Receive(Guid session, byte[] batch)
    {
        if (room?.Find(session) is not RemoteConnection connection)
        {
            DeactivateIfEmpty();
            return Task.FromResult(new ReceiveResult(false, null));
        }

        string? refusal = null;
        MessageBatch.ForEach(batch, (_, message, _) => refusal = connection.Receive(message) ?? refusal);
        return Task.FromResult(new ReceiveResult(true, refusal));
    }

    public Task Leave(Guid session)
    {
        if (room?.Find(session) is { } connection)
            room.Leave(connection);
        DeactivateIfEmpty();
        return Task.CompletedTask;
    }

    public Task Close()
    {
        DeactivateIfEmpty();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Waits a moment first. Orleans passes the queued calls on to a new activation only twice and then fails them, so
    /// deactivating after every call would fail players who ask for a missing room at the same time.
    /// </summary>
    private void DeactivateIfEmpty()
    {
        if (!HasRoom)
            deactivationTimer ??= this.RegisterGrainTimer(
                OnDeactivationDue,
                DeactivationDelay,
                Timeout.InfiniteTimeSpan
            );
    }

    private Task OnDeactivationDue()
    {
        deactivationTimer?.Dispose();
        deactivationTimer = null;
        if (!HasRoom)
            DeactivateOnIdle();
        return Task.CompletedTask;
    }

    private async Task<JoinFailure?> TryEnterAsync(EnterRequest request)
    {
        // a local client may have disconnected in the meantime
        Connection? connection =
            request.ServerId == sessions.ServerId
                ? sessions.Find(request.SessionId)
                : new RemoteConnection(links.Get(request.ServerId, request.Gateway), request.SessionId);
        if (connection is null)
            return JoinFailure.Unknown;
        if (HasRoom && !request.MayJoin)
            return JoinFailure.NameTaken;

        var player = request.ReadPlayer();
        if (room is null || !room.TryEnter(connection, request.UserId, player, out var failure))
        {
            if (!request.MayCreate)
                return JoinFailure.NoSuchRoom;
            room = await rooms.CreateAsync(request);
            if (room is null)
                return JoinFailure.ServerFull;
            room.TryEnter(connection, request.UserId, player, out failure);
        }

        return failure;
    }
}
