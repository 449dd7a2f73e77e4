namespace Marchwyn.Rooms.Rules;

/// <summary>
/// Limits how fast players enter a room. The master sends every newcomer the state of the match, so visitors who come
/// and go without limit would make it exceed its own message limit. One address, from which somebody can come back under
/// ever new user ids, leaves half of the entries to the others.
/// </summary>
internal sealed class JoinRateLimiter(TimeProvider time)
{
    private const double PerSecond = 4;
    private const double Burst = 40;

    private readonly RateLimiter all = new(PerSecond, Burst, time);
    private readonly Dictionary<string, RateLimiter> ofAddresses = [];

    public bool TryAcquire(string address)
    {
        foreach (var (idle, _) in ofAddresses.Where(other => other.Value.IsIdle))
            ofAddresses.Remove(idle);
        if (!ofAddresses.TryGetValue(address, out var own))
            ofAddresses[address] = own = new(PerSecond / 2, Burst / 2, time);
        if (!own.TryTake())
            return false;
        bool isAdmitted = all.TryTake();
        if (!isAdmitted)
            own.GiveBack();
        return isAdmitted;
    }
}
