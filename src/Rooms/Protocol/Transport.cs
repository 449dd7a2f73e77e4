namespace Marchwyn.Rooms.Protocol;

using LiteNetLib;

/// <summary>The transport settings shared by client and server.</summary>
public static class Transport
{
    public const int DefaultPort = 27100;

    /// <summary>A connection times out after this long without a packet.</summary>
    public const int TimeoutMilliseconds = 10_000;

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
    }

    /// <summary>
    /// A lost reliable packet holds up all that follow. The library waits two round trips before each resend, which on a
    /// lossy link adds up to seconds. Half a round trip costs one spare copy of each reliable packet on slow links, and
    /// nothing below about 50 ms.
    /// </summary>
    public static void Configure(NetPeer peer) => peer.ResendRttMultiplier = 0.5f;
}
