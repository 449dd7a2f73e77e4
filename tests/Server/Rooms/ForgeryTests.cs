namespace Marchwyn.Tests.Server;

using System.Buffers.Binary;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Xunit;
using static LiveServer;

/// <summary>
/// Somebody who has overheard a whole connection and sends in the name of one end can neither act for it nor end it.
/// </summary>
public sealed class ForgeryTests(LiveServer server) : IClassFixture<LiveServer>
{
    private const byte ConnectRequestKind = 6;

    /// <summary>Packets made of the accepted request and the packets that either end has sent so far.</summary>
    private static readonly Dictionary<string, Func<byte[], List<byte[]>, IEnumerable<byte[]>>> Forgeries = new()
    {
        ["a goodbye"] = (request, _) =>
            [
                [Header(request, 8), .. request[5..13], (byte)ConnectionFailure.ServerClosed],
            ],
        ["a newer request"] = (request, _) =>
        {
            byte[] newer = [.. request];
            BinaryPrimitives.WriteInt64LittleEndian(newer.AsSpan(5), BitConverter.ToInt64(request, 5) + 1);
            return [newer];
        },
        ["an unknown peer"] = (_, _) =>
            [
                [15, 1],
            ],
        ["a change of address"] = (request, _) =>
            [
                [15, .. request[5..13], (byte)(request[0] >> 5), 1, 0, 0, 0, 0],
            ],
        ["leaving the room"] = (request, _) => Messages(request, (byte)ClientMessage.LeaveRoom),
        ["having left the room"] = (request, _) => Messages(request, (byte)ServerMessage.Left),
        ["everything once more"] = (_, sent) => sent,
    };

    public static TheoryData<string> Names => [.. Forgeries.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_forged_packet_changes_nothing_at_either_end(string forgery)
    {
        using var tap = new RawSocket();
        using var upstream = new RawSocket(server.Port);
        using var ann = new TestPlayer(new RoomsSettings { Port = tap.Port });
        ann.Client.Connect();
        RelayUntil(() => ann.Client.IsReady);
        ann.Client.CreateRoom(forgery, new RoomOptions());
        RelayUntil(() => ann.Client.IsInRoom);
        byte[] request = tap.Received.Last(packet => (packet[0] & 0x1F) == ConnectRequestKind);

        Forgeries[forgery](request, [.. upstream.Sent]).ToList().ForEach(upstream.Send);
        Forgeries[forgery](request, [.. tap.Sent]).ToList().ForEach(tap.Send);
        ann.Events.Clear();
        for (int i = 0; i < 3; i++)
        {
            ann.Client.Call(ObjectIds.FirstPersistent, "Echo", CallTarget.AllThroughServer, i);
            RelayUntil(() => ann.Events.Count > i);
        }

        Assert.Equal("1:Echo(0), 1:Echo(1), 1:Echo(2)", ann.EventText);

        void RelayUntil(Func<bool> condition) =>
            Until(
                () =>
                {
                    tap.Relay(upstream);
                    return condition();
                },
                ann
            );
    }

    private static byte Header(byte[] request, int kind) => (byte)((request[0] & 0x60) | kind);

    /// <summary>A reliable message under each number that could be the next.</summary>
    private static IEnumerable<byte[]> Messages(byte[] request, byte message) =>
        Enumerable.Range(0, 8).Select(number => (byte[])[Header(request, 1), (byte)number, 0, 2, message]);
}
