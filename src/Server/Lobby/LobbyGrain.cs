namespace Marchwyn.Server.Lobby;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Rooms;

/// <summary>Keeps nothing that the rooms don't tell anew now and then, so it may move to another server at any time.</summary>
internal sealed class LobbyGrain(ServerSettings settings) : Grain, ILobbyGrain
{
    private static readonly long OpeningTicks = TimeSpan.FromSeconds(1).Ticks;

    private readonly Dictionary<string, LobbyRoom> rooms = [];

    // what was just looked for in vain: whoever did so is opening such a room now
    private readonly Dictionary<string, long> openings = [];

    // a lobby that begins anew must not seem to be the state that a client knows already
    private long number = DateTime.UtcNow.Ticks;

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
        return Task.FromResult(best ?? WaitForOpening($"{maxPlayers} {Convert.ToBase64String(expected)}"));
    }

    public Task<RoomListState?> List(long known)
    {
        ForgetLostRooms();
        if (known == number)
            return Task.FromResult<RoomListState?>(null);

        var shown = rooms.Values.Where(room => room.IsVisible).Take(settings.Limits.ListedRooms).ToList();
        var writer = new MessageWriter();
        writer.Start(ServerMessage.RoomList);
        writer.UShort(shown.Count);
        foreach (var room in shown)
            room.Listing.Write(writer);
        return Task.FromResult<RoomListState?>(new RoomListState(number, writer.Written.ToArray()));
    }

    /// <summary>Of several who look at the same moment one is to open a room, and the others are to find it: an empty name tells them to wait.</summary>
    private string? WaitForOpening(string wish)
    {
        long now = DateTime.UtcNow.Ticks;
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
        long oldest = DateTime.UtcNow.Ticks - (3 * HostedRooms.ReportInterval.Ticks);
        foreach (var (name, room) in rooms)
        {
            if (room.Stamp < oldest && rooms.Remove(name))
                number++;
        }
    }
}
