namespace Marchwyn.Rooms.Client;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>Finds the region whose server is nearest, by the shortest of a few round trips.</summary>
internal static class RegionFinder
{
    private const int Rounds = 4;
    private const int RoundMilliseconds = 250;

    /// <summary>None when no server has answered.</summary>
    public static async Task<Region?> NearestAsync(IReadOnlyList<Region> regions)
    {
        var shortest = new long[regions.Count];
        Array.Fill(shortest, long.MaxValue);
        var sent = new long[Rounds * regions.Count];
        var listener = new EventBasedNetListener();
        listener.NetworkReceiveUnconnectedEvent += (_, reader, _) =>
        {
            if (!Probe.TryReadReply(reader.GetRemainingBytes(), out int number) || number < 0 || number >= sent.Length)
                return;
            ref long best = ref shortest[number % regions.Count];
            best = Math.Min(best, TimeProvider.System.GetTimestamp() - sent[number]);
        };
        // times are taken where packets arrive: the main thread would add its frames to them
        var manager = new NetManager(listener) { UnconnectedMessagesEnabled = true, UnsyncedEvents = true };
        if (!manager.Start())
            return null;

        var addresses = await Task.WhenAll(regions.Select(FindAddressAsync)).ConfigureAwait(false);
        for (int number = 0; number < sent.Length; number++)
        {
            sent[number] = TimeProvider.System.GetTimestamp();
            if (addresses[number % regions.Count] is { } address)
                manager.SendUnconnectedMessage(Probe.Create(number), address);
            if ((number + 1) % regions.Count == 0)
                await Task.Delay(RoundMilliseconds).ConfigureAwait(false);
        }
        manager.Stop();
        int nearest = Array.IndexOf(shortest, shortest.Min());
        return shortest[nearest] == long.MaxValue ? null : regions[nearest];
    }

    private static async Task<IPEndPoint?> FindAddressAsync(Region region)
    {
        try
        {
            return await NetworkLink.ResolveAsync(region).ConfigureAwait(false);
        }
        catch (SocketException)
        {
            return null;
        }
    }
}
