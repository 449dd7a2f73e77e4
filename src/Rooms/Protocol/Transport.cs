namespace Marchwyn.Rooms.Protocol;

using LiteNetLib;

/// <summary>How both sides set up the transport.</summary>
public static class Transport
{
    public const int DefaultPort = 27100;

    /// <summary>A side that has been silent for so long has left.</summary>
    public const int SilenceMilliseconds = 10_000;

    /// <summary>Settings that client and server share; the channel is always 0.</summary>
    public static void Configure(NetManager manager)
    {
        manager.DisconnectTimeout = SilenceMilliseconds;
        manager.PingInterval = 1000;
        manager.UpdateTime = 10;
        manager.UnconnectedMessagesEnabled = true;
        manager.EnableStatistics = true;
        // a phone or laptop that changes its network keeps its seat
        manager.AllowPeerAddressChange = true;
        manager.MaxFragmentsCount = 64;
    }
}
