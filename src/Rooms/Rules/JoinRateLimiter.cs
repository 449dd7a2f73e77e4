namespace Marchwyn.Rooms.Rules;

/// <summary>
/// Limits how fast players enter a room. The master sends every newcomer the state of the match, so visitors who come
/// and go without limit would make it exceed its own message limit. One address, from which somebody can come back under
/// ever new user ids, gets at most half of the entries. Two or more can use them up, as somebody's IPv4 and IPv6 address
/// do, but each newcomer's address still has an equal share. A long history counts as several entries for the address: it
/// is sent again each time, and would fill the server's line.
/// </summary>
internal sealed class JoinRateLimiter(TimeProvider time)
{
    private const double PerSecond = 4;
    private const double Burst = 40;

    // twenty times what a match needs
    private const double BytesPerEntry = 128 * 1024;

    private readonly RateLimiter all = new(PerSecond, Burst, time);
    private readonly Dictionary<string, (RateLimiter Limit, RecentUse Use)> addresses = [];

    public bool TryAcquire(string address, int historyBytes)
    {
        double entries = Math.Clamp(historyBytes / BytesPerEntry, 1, Burst / 2);
        foreach (var (idle, _) in addresses.Where(other => other.Value.Limit.IsIdle))
            addresses.Remove(idle);
        if (!addresses.TryGetValue(address, out var own))
            addresses[address] = own = (new(PerSecond / 2, Burst / 2, time), new());
        if (!own.Limit.TryTake(entries))
            return false;
        bool isAdmitted = all.TryTake(1, own.Use, share: 1.0 / addresses.Count);
        if (!isAdmitted)
            own.Limit.GiveBack(entries);
        return isAdmitted;
    }
}
