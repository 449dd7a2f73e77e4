namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Orleans.Placement;

/// <summary>The room lives on the server of the player who created it.</summary>
[PreferLocalPlacement]
internal sealed class RoomGrain(HostedRooms rooms, Sessions sessions, GateLinks links) : Grain, IRoomGrain
{
    private readonly Dictionary<Guid, DistantLine> distant = [];
    private HostedRoom? room;

    public async Task<JoinFailure?> Enter(RoomEntry entry)
    {
        var failure = await TryEnterAsync(entry);
        // Orleans doesn't hear what is said in a room and would take it for forgotten; rooms that don't exist must not pile up
        if (room is { IsOver: false })
            DelayDeactivation(Timeout.InfiniteTimeSpan);
        else
            DeactivateOnIdle();
        return failure;
    }

    public Task<Reception> Receive(Guid session, byte[] parcel)
    {
        if (!distant.TryGetValue(session, out var line))
            return Task.FromResult(new Reception(false, null));

        string? refusal = null;
        Parcel.Unpack(parcel, (_, message, _) => refusal = line.Receive(message) ?? refusal);
        if (!line.IsIn)
            distant.Remove(session);
        return Task.FromResult(new Reception(true, refusal));
    }

    public Task Leave(Guid session)
    {
        if (distant.Remove(session, out var line))
            line.Leave();
        return Task.CompletedTask;
    }

    public Task Close()
    {
        if (room is null or { IsOver: true })
            DeactivateOnIdle();
        return Task.CompletedTask;
    }

    private async Task<JoinFailure?> TryEnterAsync(RoomEntry entry)
    {
        // a client of this server may have gone meanwhile
        Line? line =
            entry.Server == sessions.Server
                ? sessions.Find(entry.Session)
                : new DistantLine(links.Get(entry.Server, entry.Gate), entry.Session);
        if (line is null)
            return JoinFailure.Unknown;
        if (room is { IsOver: false } && !entry.MayJoin)
            return JoinFailure.NameTaken;

        var card = entry.ReadCard();
        if (room is null || !room.TryEnter(line, entry.UserId, card, out var failure))
        {
            if (!entry.MayCreate)
                return JoinFailure.NoSuchRoom;
            room = await rooms.CreateAsync(entry);
            if (room is null)
                return JoinFailure.ServerFull;
            room.TryEnter(line, entry.UserId, card, out failure);
        }

        if (line is DistantLine { IsIn: true } distantLine)
            distant[entry.Session] = distantLine;
        return failure;
    }
}
