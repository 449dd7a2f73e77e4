namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Orleans.Placement;

/// <summary>Placed on the server of the room's creator.</summary>
[PreferLocalPlacement]
internal sealed class RoomGrain(HostedRooms rooms, SessionRegistry sessions, GatewayLinks links)
    : TransientGrain,
        IRoomGrain
{
    // rooms that go on without this name; players of other servers still reach them through this grain
    private readonly List<HostedRoom> nameless = [];
    private HostedRoom? room;

    private bool HasRoom => room is { IsEnded: false };

    protected override bool IsNeeded => HasRoom || nameless.Exists(room => !room.IsEnded);

    public Task<bool> Exists() => Task.FromResult(HasRoom);

    public async Task<JoinFailure?> Enter(EnterRequest request)
    {
        var failure = await TryEnterAsync(request);
        // messages bypass the grain, so Orleans would collect a busy room as idle
        if (IsNeeded)
            DelayDeactivation(Timeout.InfiniteTimeSpan);
        return failure;
    }

    public Task<ReceiveResult> Receive(Guid session, byte[] batch)
    {
        if (Find(session) is not RemoteConnection connection)
            return Task.FromResult(new ReceiveResult(false, null));

        string? refusal = null;
        MessageBatch.ForEach(batch, (_, message, _) => refusal = connection.Receive(message) ?? refusal);
        return Task.FromResult(new ReceiveResult(true, refusal));
    }

    public Task Leave(Guid session)
    {
        if (Find(session) is { } connection)
        {
            room?.Leave(connection);
            nameless.ForEach(other => other.Leave(connection));
        }
        return Task.CompletedTask;
    }

    private async Task<JoinFailure?> TryEnterAsync(EnterRequest request)
    {
        // a local client may have disconnected in the meantime
        Connection? connection =
            request.ServerId == sessions.ServerId ? sessions.Find(request.SessionId) : links.Connect(request);
        if (connection is null)
            return JoinFailure.Unknown;
        if (room is { IsEnded: false } && request.MayCreate && MakesWay(room, request))
            SetNameFree(room);
        if (room is { IsEnded: false } && !request.MayJoin && !IsExpecting(room, request))
            return JoinFailure.NameTaken;

        if (room != null && TryEnter(room, request, connection, out var failure))
            return failure;
        return request.MayCreate ? await CreateAsync(request, connection) : JoinFailure.NoSuchRoom;
    }

    /// <summary>
    /// Strangers can be first in a friends' room and close or fill it, and friends can linger in one whose match is over,
    /// but its owner always gets one of this name. So does who opens a room again after a crash, while the server still
    /// waits for him in the old one, and anybody when the match is over.
    /// </summary>
    private bool MakesWay(HostedRoom taken, EnterRequest request) =>
        (!request.MayJoin && taken.HoldsNobodyBut(request.UserId))
        || (FriendsCode.IsCode(request.Name) && taken.IsOver)
        || (request.OwnsCode && !request.MayJoin && request.IsOwnerTold && !IsExpecting(taken, request))
        || (request.OwnsCode && taken.IsShutTo(request.UserId, seats: request.ReadOptions().MaxPlayers));

    /// <summary>A friend may have typed the code before its owner opens the room.</summary>
    private static bool IsExpecting(HostedRoom room, EnterRequest request) =>
        FriendsCode.IsCode(request.Name)
        && (
            request.OwnsCode
                ? room.IsWaitingForOwner && !room.IsCrowdedFor(request.UserId, request.Address)
                : room.IsGathering
        );

    private void SetNameFree(HostedRoom taken)
    {
        taken.IsNameless = true;
        nameless.RemoveAll(room => room.IsEnded);
        nameless.Add(taken);
        room = null;
    }

    private async Task<JoinFailure?> CreateAsync(EnterRequest request, Connection connection)
    {
        room = await rooms.CreateAsync(request);
        if (room is null)
            return JoinFailure.ServerFull;
        TryEnter(room, request, connection, out var failure);
        return failure;
    }

    private static bool TryEnter(
        HostedRoom room,
        EnterRequest request,
        Connection connection,
        out JoinFailure? failure
    ) =>
        room.TryEnter(
            connection,
            request.UserId,
            request.ReadPlayer(),
            out failure,
            request.OwnsCode ? request.ReadOptions() : null
        );

    private Connection? Find(Guid session)
    {
        var connection = room?.Find(session);
        for (int i = 0; i < nameless.Count && connection is null; i++)
            connection = nameless[i].Find(session);
        return connection;
    }
}
