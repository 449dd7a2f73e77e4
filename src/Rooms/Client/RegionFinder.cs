/*
 * Sends numbered UDP probes to the regions in rounds and picks the region whose fastest reply took
 * the least time. Host names are resolved first, then the send loop and the receive callback share
 * two arrays: send times by probe number and best times by region index. The manager is stopped
 * before the best times are compared.
 */
namespace Marchwyn.Rooms.Client;

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>Finds the nearest region by the shortest of a few round trips to each.</summary>
internal static class RegionFinder
{
    private const int Rounds = 4;
    private const int RoundMilliseconds = 250;

    /// <summary>Null when no server replied.</summary>
    public static async Task<Region?> FindNearestAsync(IReadOnlyList<Region> regions)
    {
        var shortest = new long[regions.Count];
        Array.Fill(shortest, long.MaxValue);
        // A probe's number is round * region count + region index: with 3 regions, number 7 is
        // round 2, region 1.
        var sentAt = new long[Rounds * regions.Count];
        var listener = new EventBasedNetListener();
        listener.NetworkReceiveUnconnectedEvent += (_, reader, _) =>
        {
            if (
                !Probe.TryReadReply(reader.GetRemainingBytes(), out int number)
                || number < 0
                || number >= sentAt.Length
            )
                return;
            ref long best = ref shortest[number % regions.Count];
            best = Math.Min(best, TimeProvider.System.GetTimestamp() - sentAt[number]);
        };
        // replies are timed on the receive thread; the main thread would add its frame time
        var manager = new NetManager(listener) { UnconnectedMessagesEnabled = true, UnsyncedEvents = true };
        if (!manager.Start())
            return null;

        var addresses = await Task.WhenAll(regions.Select(TryResolveAsync)).ConfigureAwait(false);
        for (int number = 0; number < sentAt.Length; number++)
        {
            // Stored before sending, because the reply may arrive on another thread at once.
            sentAt[number] = TimeProvider.System.GetTimestamp();
            if (addresses[number % regions.Count] is { } address)
                manager.SendUnconnectedMessage(Probe.Create(number), address);
            // Pauses after each full round; the last pause also leaves time for the final replies.
            if ((number + 1) % regions.Count == 0)
                await Task.Delay(RoundMilliseconds).ConfigureAwait(false);
        }
        manager.Stop();
        int nearest = Array.IndexOf(shortest, shortest.Min());
        return shortest[nearest] == long.MaxValue ? null : regions[nearest];
    }

    private static async Task<IPEndPoint?> TryResolveAsync(Region region)
    {
        try
        {
            return await UdpConnection.ResolveAsync(region).ConfigureAwait(false);
        }
        catch (SocketException)
        {
            // The region is then not probed and keeps long.MaxValue, while the others are still
            // measured.
            return null;
        }
    }
}
