namespace Marchwyn.Server.Lobby;

using System.Security.Cryptography;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Rooms;

/// <summary>Keeps nothing that the rooms don't tell anew now and then, so it may move to another server at any time.</summary>
internal sealed class LobbyGrain(ServerSettings settings, TimeProvider time) : Grain, ILobbyGrain
{
    /// <summary>The list ends here, so that with its last entry it is still below the 63 KB that the transport can send.</summary>
    private const int MaxListBytes = 40 * 1024;

    private static readonly long OpeningTicks = TimeSpan.FromSeconds(1).Ticks;

    private readonly Dictionary<string, LobbyRoom> rooms = [];

    // what was just looked for in vain: whoever did so is opening such a room now
    private readonly Dictionary<string, long> openings = [];

    // a lobby that begins anew must not seem to be the state that a client knows already
    private long number = time.GetUtcNow().UtcTicks;

    public Task Report(RoomReport report)
    {
        var known = rooms.GetValueOrDefault(report.Name);
        if (known != null && known.Stamp > report.Stamp)
            return Task.CompletedTask;

        if (report.PlayerCount == 0)
            rooms.Remove(report.Name);
        else
            rooms[report.Name] = new LobbyRoom(report);
        if (known is null || !known.IsSame(report))
            number++;
        return Task.CompletedTask;
    }

    public Task<string?> Find(byte maxPlayers, byte[] expected)
    {
        ForgetLostRooms();
        var reader = new MessageReader(expected);
        var properties = reader.Properties();
        string? best = null;
        foreach (var (name, room) in rooms)
        {
            if (room.Suits(maxPlayers, properties) && (best is null || room.PlayerCount > rooms[best].PlayerCount))
                best = name;
        }

        if (best != null)
            rooms[best].SendOnePlayer();
        return Task.FromResult(
            best ?? WaitForOpening($"{maxPlayers} {Convert.ToBase64String(SHA256.HashData(expected))}")
        );
    }

    public Task<RoomListState?> List(long known)
    {
        ForgetLostRooms();
        if (known == number)
            return Task.FromResult<RoomListState?>(null);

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
        return Task.FromResult<RoomListState?>(new RoomListState(number, writer.Written.ToArray()));
    }

    /// <summary>Of several who look at the same moment one is to open a room, and the others are to find it: an empty name tells them to wait.</summary>
    private string? WaitForOpening(string wish)
    {
        long now = time.GetUtcNow().UtcTicks;
        foreach (var (old, since) in openings)
        {
            if (now - since > OpeningTicks)
                openings.Remove(old);
        }
        return openings.TryAdd(wish, now) ? null : "";
    }

    /// <summary>Rooms of a server that has fallen don't say goodbye.</summary>
    private void ForgetLostRooms()
    {
        long oldest = time.GetUtcNow().UtcTicks - (3 * HostedRooms.ReportInterval.Ticks);
        foreach (var (name, room) in rooms)
        {
            if (room.Stamp < oldest && rooms.Remove(name))
                number++;
        }
    }
}
