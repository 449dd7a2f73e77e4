namespace Marchwyn.Tests.Server;

using LiteNetLib;
using Marchwyn.Rooms.Protocol;
using Xunit;

public sealed class TransportTests
{
    [Theory]
    [InlineData(0, 100)] // a faked round trip
    [InlineData(100, 125)]
    [InlineData(300, 375)]
    public void A_packet_is_resent_soon_after_its_round_trip_but_never_in_quick_succession(int roundTrip, int expected)
    {
        var network = new NetManager(new EventBasedNetListener());
        network.StartInManualMode(0);
        var peer = network.Connect("127.0.0.1", network.LocalPort, "");
        network.Stop();
        Transport.Configure(peer);

        for (int ping = 0; ping < 60; ping++)
            Transport.AdjustResendDelay(peer, roundTrip / 2);

        Assert.Equal(expected, peer.ResendFixedDelay + (peer.ResendRttMultiplier * roundTrip), tolerance: 1f);
    }
}
