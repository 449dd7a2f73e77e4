namespace Marchwyn.Server.Lobby;

using System.Security.Cryptography;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Server.Rooms;

/// <summary>Holds only what the rooms report periodically, so it can move to another server at any time.</summary>
internal sealed class LobbyGrain(ServerSettings settings, TimeProvider time) : TransientGrain, ILobbyGrain
{
    /// <summary>
    /// The list is cut here, so that with its last entry it stays below the 63 KB that the transport can send.
    /// </summary>
    private const int MaxListBytes = 40 * 1024;

    /// <summary>Whoever waits counts again each time he asks, and should not give up before the room is there.</summary>
    private const int WaitersPerSeat = 2;

    private static readonly long CreationWaitTicks = TimeSpan.FromSeconds(1).Ticks;
    private static readonly long RefusalTicks = TimeSpan.FromSeconds(10).Ticks;

    private readonly Dictionary<string, LobbyRoom> rooms = [];

    // by what was searched for: when a client last found nothing and went to create a room, and how many may wait for it
    private readonly Dictionary<string, (long Since, int Waiters)> pendingCreations = [];

    protected override bool IsNeeded => rooms.Count > 0;

    public Task Report(RoomReport report)
    {
        var known = rooms.GetValueOrDefault(report.Name);
        // a state from the future is the older one: the clock was set back after it
        if (known != null && known.Timestamp > report.Timestamp && known.Timestamp <= time.GetUtcNow().UtcTicks)
            return Task.CompletedTask;

        if (report.PlayerCount == 0)
            rooms.Remove(report.Name);
        else
            rooms[report.Name] = new LobbyRoom(report, known?.RefusedAt ?? 0);
        return Task.CompletedTask;
    }

    public Task<string?> FindRoom(byte maxPlayers, byte[] expected, string[] refused)
    {
        RemoveStaleRooms();
        var reader = new MessageReader(expected);
        var properties = reader.Properties();
        long now = time.GetUtcNow().UtcTicks;
        string? best = null;
        foreach (var (name, room) in rooms)
        {
            if (
                room.Matches(maxPlayers, properties)
                && (best is null || room.PlayerCount > rooms[best].PlayerCount)
                && Math.Abs(now - room.RefusedAt) > RefusalTicks
                && !refused.Contains(name)
            )
                best = name;
        }

        if (best != null)
            rooms[best].ReserveSeat();
        return Task.FromResult(
            best
                ?? ReserveCreation(
                    $"{maxPlayers} {Convert.ToBase64String(SHA256.HashData(expected))}",
                    WaitersPerSeat * (maxPlayers > 0 ? maxPlayers : byte.MaxValue)
                )
        );
    }

    public Task<byte[]> GetRoomList()
    {
        RemoveStaleRooms();
        var listings = new MessageWriter();
        int count = 0;
        // who knew a friends' code could come into its waiting rooms, too
        foreach (var (_, room) in rooms.Where(room => room.Value.IsVisible && !FriendsCode.IsCode(room.Key)))
        {
            if (count == settings.Limits.ListedRooms || listings.Length > MaxListBytes)
                break;
            room.Listing.Write(listings);
            count++;
        }

        var writer = new MessageWriter().Start(ServerMessage.RoomList);
        writer.UShort(count);
        writer.Raw(listings.Written);
        return Task.FromResult(writer.Written.ToArray());
    }

    public Task ReleaseSeat(string room, bool wasShut)
    {
        if (!rooms.TryGetValue(room, out var known))
            return Task.CompletedTask;
        known.ReleaseSeat();
        if (wasShut)
            known.RefusedAt = time.GetUtcNow().UtcTicks;
        return Task.CompletedTask;
    }

    /// <summary>
    /// Of several simultaneous searches the first gets null and creates the room; the others get an empty name and retry.
    /// When they are too many for it, another one creates the next.
    /// </summary>
    private string? ReserveCreation(string filterKey, int maxWaiters)
    {
        long now = time.GetUtcNow().UtcTicks;
        foreach (var (old, room) in pendingCreations)
        {
            if (Math.Abs(now - room.Since) > CreationWaitTicks)
                pendingCreations.Remove(old);
        }
        bool mayWait = pendingCreations.TryGetValue(filterKey, out var pending) && pending.Waiters > 0;
        pendingCreations[filterKey] = mayWait ? (pending.Since, pending.Waiters - 1) : (now, maxWaiters);
        return mayWait ? "" : null;
    }

    /// <summary>Rooms on a failed server never report their end.</summary>
    private void RemoveStaleRooms()
    {
        long now = time.GetUtcNow().UtcTicks;
        foreach (var (name, room) in rooms)
        {
            if (Math.Abs(now - room.Timestamp) > 3 * HostedRooms.ReportInterval.Ticks)
                rooms.Remove(name);
        }
    }
}
