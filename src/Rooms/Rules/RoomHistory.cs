namespace Marchwyn.Rooms.Rules;

/// <summary>
/// The messages that late joiners get, in order: the creations and buffered calls that still apply. It is divided into
/// equal shares, so that nobody can use up another's: one for each seat, one for the room's objects, one for all
/// players who have left.
/// </summary>
internal sealed class RoomHistory(RoomLimits limits, int seats)
{
    private const int DepartedAccount = -1;

    /// <summary>A room for fewer keeps no more bytes for each of them.</summary>
    private const int MinSeats = 8;

    private readonly int maxObjects = limits.Objects / (seats + 2);
    private readonly int maxCalls = limits.BufferedCalls / (seats + 2);
    private readonly int maxBytes = limits.BufferedBytes / (Math.Max(seats, MinSeats) + 2);
    private readonly List<HistoryEntry> entries = [];

    public IReadOnlyList<HistoryEntry> Entries => entries;

    /// <summary>False when the owner's share is used up. Owner 0 is the room.</summary>
    public bool TryAddCreation(int owner, int objectId, ReadOnlySpan<byte> message) =>
        TryAdd(owner, isFromMaster: owner == 0, objectId, isCall: false, message);

    /// <summary>False when the sender's share is used up.</summary>
    public bool TryAddCall(int sender, bool isFromMaster, int objectId, ReadOnlySpan<byte> message) =>
        TryAdd(sender, isFromMaster, objectId, isCall: true, message);

    public void RemoveAll(Predicate<HistoryEntry> match) => entries.RemoveAll(match);

    /// <summary>
    /// Frees a leaving player's share for the next one. His calls stay, as far as the departed players' share holds
    /// them.
    /// </summary>
    public void ReleaseShare(int actor)
    {
        for (int i = 0; i < entries.Count; i++)
        {
            if (entries[i].Account == actor)
                entries[i] = entries[i] with { Account = DepartedAccount };
        }

        // a master's decisions matter most, and a flood must displace itself before it displaces a few honest calls
        var byImportance = entries
            .Where(entry => entry.Account == DepartedAccount)
            .GroupBy(entry => (entry.Sender, entry.IsFromMaster))
            .OrderByDescending(calls => calls.Key.IsFromMaster)
            .ThenBy(calls => calls.Sum(entry => entry.Message.Length))
            .SelectMany(calls => calls);
        int bytes = 0;
        var dropped = byImportance
            .SkipWhile((entry, index) => index < maxCalls && (bytes += entry.Message.Length) <= maxBytes)
            .ToHashSet();
        entries.RemoveAll(dropped.Contains);
    }

    private bool TryAdd(int account, bool isFromMaster, int objectId, bool isCall, ReadOnlySpan<byte> message)
    {
        int count = 0;
        int bytes = message.Length;
        foreach (var entry in entries)
        {
            if (entry.Account != account)
                continue;
            count += entry.IsCall == isCall ? 1 : 0;
            bytes += entry.Message.Length;
        }
        if (count >= (isCall ? maxCalls : maxObjects) || bytes > maxBytes)
            return false;
        entries.Add(new HistoryEntry(account, account, isFromMaster, objectId, isCall, message.ToArray()));
        return true;
    }
}
