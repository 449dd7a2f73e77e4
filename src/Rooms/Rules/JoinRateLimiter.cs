namespace Marchwyn.Rooms.Rules;

/// <summary>
/// Limits how fast players enter a room. The master sends every newcomer the state of the match, so visitors who come
/// and go without limit would make it exceed its own message limit. One player has a small share of the entries: to
/// lock the others out he would need as many connections as the room has seats.
/// </summary>
internal sealed class JoinRateLimiter(TimeProvider time)
{
    private const int MaxEntries = 40;
    private const int MaxEntriesOfPlayer = 5;

    private static readonly TimeSpan Period = TimeSpan.FromSeconds(10);

    private readonly Queue<(long Time, string UserId)> entries = [];

    public bool TryAcquire(string userId)
    {
        while (entries.TryPeek(out var oldest) && time.GetElapsedTime(oldest.Time) >= Period)
            entries.Dequeue();
        if (entries.Count >= MaxEntries || entries.Count(entry => entry.UserId == userId) >= MaxEntriesOfPlayer)
            return false;
        entries.Enqueue((time.GetTimestamp(), userId));
        return true;
    }
}
