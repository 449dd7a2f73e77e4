namespace Marchwyn.Server;

using System.Collections.Concurrent;
using System.Net;

/// <summary>Counts the connections from each address, as the limits see it (<see cref="LimitedAddress"/>).</summary>
internal sealed class AddressCounts
{
    private readonly ConcurrentDictionary<IPAddress, int> counts = [];

    public int this[IPAddress address] => counts.GetValueOrDefault(LimitedAddress.Of(address));

    /// <summary>Returns the new count.</summary>
    public int Add(IPAddress address) =>
        counts.AddOrUpdate(LimitedAddress.Of(address), 1, static (_, count) => count + 1);

    public void Remove(IPAddress address)
    {
        address = LimitedAddress.Of(address);
        // removes the entry only if it is still 0: a connection may have been added in between
        if (counts.AddOrUpdate(address, 0, static (_, count) => count - 1) == 0)
            counts.TryRemove(new(address, 0));
    }
}
