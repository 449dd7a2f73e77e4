namespace Marchwyn.Server.Rooms;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Orleans.Placement;

/// <summary>The room lives on the server of the player who created it.</summary>
[PreferLocalPlacement]
internal sealed class RoomGrain(HostedRooms rooms, Sessions sessions, GateLinks links) : Grain, IRoomGrain
{
    private HostedRoom? room;

    public async Task<JoinFailure?> Enter(RoomEntry entry)
    {
        try
        {
            return await TryEnterAsync(entry);
        }
        finally
        {
            // messages bypass the grain, so Orleans would collect a busy room as idle; grains without a room must not pile up
            if (room is { IsOver: false })
                DelayDeactivation(Timeout.InfiniteTimeSpan);
            else
                DeactivateOnIdle();
        }
    }

    public Task<Reception> Receive(Guid session, byte[] parcel)
    {
        if (room?.Find(session) is not DistantLine line)
        {
            DeactivateIfEmpty();
            return Task.FromResult(new Reception(false, null));
        }

        string? refusal = null;
        Parcel.Unpack(parcel, (_, message, _) => refusal = line.Receive(message) ?? refusal);
        return Task.FromResult(new Reception(true, refusal));
    }

    public Task Leave(Guid session)
    {
        if (room?.Find(session) is { } line)
            room.Leave(line);
        DeactivateIfEmpty();
        return Task.CompletedTask;
    }

    public Task Close()
    {
        DeactivateIfEmpty();
        return Task.CompletedTask;
    }

    private void DeactivateIfEmpty()
    {
        if (room is null or { IsOver: true })
            DeactivateOnIdle();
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

        return failure;
    }
}
