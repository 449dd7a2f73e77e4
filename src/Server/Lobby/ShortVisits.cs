namespace Marchwyn.Server.Lobby;

/// <summary>
/// The rooms that a search has found for a client, and that he was out of again before a first live mission could end.
/// His next searches pass them by, or a stranger who spoils his room would meet the same players again and again. Who has
/// had several of them gets a room of his own for a while, because the stranger can open new ones.
/// </summary>
internal sealed class ShortVisits(TimeProvider time)
{
    private const int MaxRooms = 3;
    private static readonly TimeSpan ShortTime = TimeSpan.FromMinutes(2);
    private static readonly TimeSpan MemoryTime = TimeSpan.FromMinutes(10);

    private readonly List<(string Name, long EndedAt)> rooms = [];
    private string? current;
    private long begunAt;

    public bool AreTooMany => Rooms.Length >= MaxRooms;

    public string[] Rooms
    {
        get
        {
            rooms.RemoveAll(room => time.GetElapsedTime(room.EndedAt) > MemoryTime);
            return [.. rooms.Select(room => room.Name)];
        }
    }

    public void Begin(string room) => (current, begunAt) = (room, time.GetTimestamp());

    /// <summary>The room has not let him in.</summary>
    public void Cancel() => current = null;

    public void End()
    {
        if (current is { } name && time.GetElapsedTime(begunAt) < ShortTime)
            rooms.Add((name, time.GetTimestamp()));
        current = null;
    }
}
