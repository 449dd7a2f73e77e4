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

    private static readonly long CreationWaitTicks = TimeSpan.FromSeconds(1).Ticks;

    private readonly Dictionary<string, LobbyRoom> rooms = [];

    // searches that just failed, with their time: the client that searched is now creating such a room
    private readonly Dictionary<string, long> pendingCreations = [];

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
            rooms[report.Name] = new LobbyRoom(report);
        return Task.CompletedTask;
    }

    public Task<string?> FindRoom(byte maxPlayers, byte[] expected, string[] refused)
    {
        RemoveStaleRooms();
        var reader = new MessageReader(expected);
        var properties = reader.Properties();
        string? best = null;
        foreach (var (name, room) in rooms)
        {
            if (
                room.Matches(maxPlayers, properties)
                && (best is null || room.PlayerCount > rooms[best].PlayerCount)
                && !refused.Contains(name)
            )
                best = name;
        }

        if (best != null)
            rooms[best].ReserveSeat();
        return Task.FromResult(
            best ?? ReserveCreation($"{maxPlayers} {Convert.ToBase64String(SHA256.HashData(expected))}")
        );
    }

    public Task<byte[]> GetRoomList()
    {
        RemoveStaleRooms();
        var listings = new MessageWriter();
        int count = 0;
        foreach (var room in rooms.Values.Where(room => room.IsVisible))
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

    public Task ReleaseSeat(string room)
    {
        rooms.GetValueOrDefault(room)?.ReleaseSeat();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Of several simultaneous searches the first gets null and creates the room; the others get an empty name and
    /// retry.
    /// </summary>
    private string? ReserveCreation(string filterKey)
    {
        long now = time.GetUtcNow().UtcTicks;
        foreach (var (old, since) in pendingCreations)
        {
            if (Math.Abs(now - since) > CreationWaitTicks)
                pendingCreations.Remove(old);
        }
        return pendingCreations.TryAdd(filterKey, now) ? null : "";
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
