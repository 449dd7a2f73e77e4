/*
 * Tests the bytes that clients and server exchange. Values and records are written with a
 * MessageWriter, read back and compared, and random bytes are thrown at a room and a client to
 * show that neither breaks. CallMessage builds the bytes of a valid call, with which the room is
 * shown to work afterwards.
 */
namespace Marchwyn.Tests.Server;

using System.Numerics;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public class MessageTests
{
    public static TheoryData<object?> Values =>
        new(
            (object?[])
                [
                    null,
                    true,
                    false,
                    (byte)255,
                    int.MinValue,
                    -1.5f,
                    1e300,
                    "Häuptling 🛡",
                    "",
                    new byte[] { 0, 255 },
                    new[] { -1, int.MaxValue },
                    new Vector2(1, -2),
                    new Vector3(1, 2, 3),
                ]
        );

    [Theory]
    [MemberData(nameof(Values))]
    public void A_value_arrives_with_its_exact_type(object? value)
    {
        var writer = new MessageWriter();
        // Enums travel as their underlying numbers and come back as these: Friday as the int 5,
        // Others as the byte 2.
        writer.Values([value, DayOfWeek.Friday, CallTarget.Others]);

        var reader = new MessageReader(writer.Written);
        var read = reader.Values();

        Assert.True(reader.IsComplete);
        Assert.Equal([value, 5, (byte)2], read);
        // The type is compared by itself, and null, which has none, gives null on both sides.
        Assert.Equal(value?.GetType(), read[0]?.GetType());
        Assert.True(new MessageReader(writer.Written).IsValueList());
    }

    [Fact]
    public void Records_of_an_entering_player_arrive_whole()
    {
        var options = new RoomOptions
        {
            IsVisible = false,
            MaxPlayers = 4,
            Properties = new() { ["Host"] = "Ottvar", ["Tier"] = 2 },
            LobbyProperties = ["Host"],
        };
        var player = new PlayerInfo("Ottvar", new() { ["level"] = 12 });
        var writer = new MessageWriter();
        new RoomSnapshot("A1B2", true, 3, 2, -5, 1, "Island", options, [new(3, "id", player)]).Write(writer);
        // A copy is needed, since the writer is cleared and used again below.
        var message = writer.Written.ToArray();

        var reader = new MessageReader(message);
        var read = RoomSnapshot.Read(ref reader);
        writer.Clear();
        read.Write(writer);

        Assert.True(reader.IsComplete);
        Assert.Equal(message, writer.Written);
        // A field that Write left out would still give equal bytes, so some values are also
        // checked by name.
        Assert.Equal(
            (3, 2, -5, "Island", "Ottvar"),
            (read.Actor, read.Master, read.Time, read.Level, read.Players[0].Info.Nickname)
        );
    }

    [Fact]
    public void Random_and_cut_messages_are_refused_and_disturb_nobody()
    {
        // The fixed seed gives the same messages in each run, so a failure can be repeated.
        var random = new Random(7);
        using var player = new TestPlayer(offlineTime: new FakeTimeProvider());
        player.Client.PlayOffline(true);
        player.Client.CreateRoom("Hall", new RoomOptions());
        player.Client.Poll();
        IConnectionListener client = player.Client;
        var heard = new RecordingRoomOutput();
        var room = new RoomState("Hall", new RoomOptions(), new RoomLimits(), heard, new FakeTimeProvider());
        room.Enter("a", new PlayerInfo("A", []), out int first);
        room.Enter("b", new PlayerInfo("B", []), out int second);

        for (int round = 0; round < 200_000; round++)
        {
            // The upper bound is exclusive: messages have 1 to 59 bytes, and the kinds set below
            // go from 1 to 41.
            var message = new byte[random.Next(1, 60)];
            random.NextBytes(message);
            // half of them start with a valid message kind
            if (round % 2 == 0)
                message[0] = (byte)random.Next(1, 42);
            // A player may leave whenever he likes, and that would rightly lower the count of 2
            // checked below.
            if (message[0] is not ((byte)ClientMessage.LeaveRoom))
                room.Receive(second, message);
            if (message[0] is not ((byte)ServerMessage.Joined))
                client.OnReceived(message);
            // The result does not matter here; an exception would fail the test.
            ConnectRequest.Read(message);
        }

        Assert.Equal(2, room.PlayerCount);
        // Whatever the random messages caused is dropped, so the single message found below is the
        // call of the first player. Null from Receive means that the room had nothing against it.
        heard.Clear();
        Assert.Null(room.Receive(first, CallMessage(ObjectIds.FirstPersistent, "StillHere")));
        Assert.Single(heard.For(second));
    }

    [Fact]
    public void The_keyed_hash_gives_its_published_result()
    {
        byte[] bytes = [.. Enumerable.Range(0, 16).Select(number => (byte)number)];

        // The key is the 16 bytes 0 to 15. The message is the first 15 of them in two pieces, 8 as
        // a number and 7 as a span, and the number is read in the byte order of the machine.
        Assert.Equal(0xa129ca6149be45e5, new SipHash(bytes).Compute(BitConverter.ToUInt64(bytes), bytes.AsSpan(8, 7)));
    }

    /// <summary>
    /// Gives the bytes a client would send for a call without arguments. They are copied out, so
    /// they do not depend on the writer.
    /// </summary>
    internal static byte[] CallMessage(
        int objectId,
        string method,
        CallTarget target = CallTarget.Others,
        bool isBuffered = false
    )
    {
        var writer = new MessageWriter().Start(ClientMessage.Call);
        new CallRoute(target, 0, isBuffered).Write(writer);
        new RemoteCall(0, objectId, method, []).Write(writer);
        return writer.Written.ToArray();
    }
}
