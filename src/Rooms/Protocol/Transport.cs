namespace Marchwyn.Rooms.Protocol;

using LiteNetLib;

/// <summary>The transport settings shared by client and server.</summary>
public static class Transport
{
    public const int DefaultPort = 27100;

    /// <summary>A connection times out after this long without a packet.</summary>
    public const int TimeoutMilliseconds = 10_000;

    /// <summary>
    /// A peer can fake a round trip of zero; this limits how often it can have the same packets resent.
    /// </summary>
    public const int MinResendMilliseconds = 100;

    private const int InitialResendMilliseconds = 250;

    /// <summary>Applies the shared settings; the channel is always 0.</summary>
    public static void Configure(NetManager manager)
    {
        manager.DisconnectTimeout = TimeoutMilliseconds;
        manager.PingInterval = 1000;
        manager.UpdateTime = 10;
        manager.UnconnectedMessagesEnabled = true;
        manager.EnableStatistics = true;
        // a phone or laptop that changes its network keeps its seat
        manager.AllowPeerAddressChange = true;
        manager.MaxFragmentsCount = 64;
        // what the packet layer adds comes on top, and still fits through any network
        manager.MtuOverride = NetConstants.InitialMtu;
    }

    /// <summary>The kind of a packet, from its first byte.</summary>
    public static PacketKind KindOf(byte header) => (PacketKind)(header & 0x1F);

    /// <summary>
    /// A lost reliable packet holds up all that follow. The library resends it after two average round trips, and
    /// counts a lost ping as a round trip of a second, so on a lossy link the waits add up to seconds. Here its average
    /// only adds a margin to the round trip of the answered pings (<see cref="AdjustResendDelay"/>).
    /// </summary>
    public static void Configure(NetPeer peer)
    {
        peer.ResendFixedDelay = InitialResendMilliseconds;
        peer.ResendRttMultiplier = 0.25f;
    }

    /// <summary>
    /// Called for every answered ping, with half its round trip in milliseconds. The delay follows the fastest recent
    /// round trip: a steady link carries nothing twice, however slow it is, and an unsteady one gets early spare
    /// copies.
    /// </summary>
    public static void AdjustResendDelay(NetPeer peer, int latency)
    {
        float roundTrip = Math.Max(MinResendMilliseconds, 2 * latency);
        peer.ResendFixedDelay = Math.Min(roundTrip, float.Lerp(peer.ResendFixedDelay, roundTrip, 0.1f));
    }
}
