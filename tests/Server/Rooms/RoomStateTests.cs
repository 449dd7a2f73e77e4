namespace Marchwyn.Tests.Server;

using System.Numerics;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Rooms.Rules;
using Marchwyn.Server;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public class RoomStateTests
{
    private const int LevelObject = ObjectIds.FirstOfLevel;

    private readonly FakeTimeProvider time = new();
    private readonly RecordingRoomOutput heard = new();
    private readonly RoomState room;
    private int playerCount;

    public RoomStateTests() => room = CreateRoom(new RoomLimits { BytesPerSecond = int.MaxValue });

    [Fact]
    public void A_late_joiner_gets_what_still_counts_in_order()
    {
        int ann = Enter();
        int ben = Enter();
        Assert.Null(room.Receive(ann, Creation(ann, 1)));
        Assert.Null(room.Receive(ann, Creation(ann, 2)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(Id(ann, 1), "Gone", isBuffered: true)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(Id(ann, 2), "Stays", isBuffered: true)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(Id(ann, 2), "Unkept")));
        Assert.Null(room.Receive(ann, Creation(ann, 3)));
        Assert.Null(room.Receive(ann, Destruction(Id(ann, 1))));
        room.Leave(ben);

        int cat = Enter();

        Assert.Equal(
            [ServerMessage.Joined, ServerMessage.ObjectCreated, ServerMessage.Called, ServerMessage.ObjectCreated],
            heard.KindsFor(cat)
        );
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_newcomer_gets_a_long_history_as_he_receives_it_and_then_what_happened_meanwhile(bool isReceiving)
    {
        const int Limit = 100_000;
        int ann = Enter();
        int ben = Enter();
        foreach (int player in (int[])[ann, ben])
        {
            for (int number = 0; number < 20; number++)
                Assert.Null(room.Receive(player, BufferedCall($"Kept {number}", 4_000)));
        }

        int cat = Enter();
        room.Receive(ben, MessageTests.CallMessage(LevelObject, "Meanwhile"));
        room.Leave(ann);
        Assert.InRange(SizeFor(cat), Limit / 2, Limit);
        if (isReceiving)
            ReceiveAll(cat);
        else
        {
            // whoever hosts the room is told how much waits, and ends his connection
            int waiting = heard.WaitingFor(cat);
            room.Receive(ben, MessageTests.CallMessage(LevelObject, "Noise"));
            Assert.InRange(heard.WaitingFor(cat), waiting + 1, 2 * Limit);
            Assert.InRange(SizeFor(cat), Limit / 2, Limit);
            return;
        }

        Assert.Equal(
            [
                ServerMessage.Joined,
                .. Enumerable.Repeat(ServerMessage.Called, 41),
                ServerMessage.MasterChanged,
                ServerMessage.PlayerLeft,
            ],
            heard.KindsFor(cat).Take(44)
        );
        heard.Clear();
        room.Receive(ben, MessageTests.CallMessage(LevelObject, "Now"));
        Assert.Equal([ServerMessage.Called], heard.KindsFor(cat));

        int SizeFor(int player) => heard.For(player).Sum(message => message.Length);
    }

    [Fact]
    public void A_leaving_master_takes_its_objects_and_leaves_those_of_the_room()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Creation(ann, 1));
        room.Receive(ann, Creation(ann, 2, owner: 0));
        heard.Clear();

        room.Leave(ann);
        Assert.Equal(ben, room.Master);
        Assert.Equal([ServerMessage.MasterChanged, ServerMessage.PlayerLeft], heard.KindsFor(ben));
        int cat = Enter();
        Assert.Equal([ServerMessage.Joined, ServerMessage.ObjectCreated], heard.KindsFor(cat));
        Assert.Null(room.Receive(ben, Destruction(Id(ann, 2))));
    }

    [Fact]
    public void What_a_player_may_not_do_is_refused()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Creation(ann, 1));
        heard.Clear();
        byte[][] forbidden =
        [
            Creation(ann, 2),
            Creation(ben, 1, owner: ann),
            Creation(ben, 1, owner: 0),
            Destruction(Id(ann, 1)),
            new MessageWriter().Start(ClientMessage.LoadLevel).Named("Island"),
            Properties(new() { ["Start"] = 1 }),
            Access(isOpen: true, isVisible: true),
            Appointment(ann + 2),
            MessageTests.CallMessage(5, "Call"),
            MessageTests.CallMessage(LevelObject, "Call", CallTarget.Master, isBuffered: true),
            new byte[Limits.Message + 1],
        ];

        Assert.All(forbidden, message => Assert.NotNull(room.Receive(ben, message)));
        Assert.Empty(heard.For(ann));
    }

    [Fact]
    public void One_player_cannot_fill_the_room()
    {
        int ann = Enter();
        int ben = Enter();
        int number = 0;
        while (room.Receive(ann, Creation(ann, number)) is null)
            number++;

        Assert.InRange(number, 100, new RoomLimits().Objects / 2);
        Assert.Null(room.Receive(ben, Creation(ben, 1)));
        Assert.Null(room.Receive(ben, MessageTests.CallMessage(LevelObject, "Call", isBuffered: true)));
    }

    [Theory]
    [InlineData(ClientMessage.Call)]
    [InlineData(ClientMessage.Stream)]
    public void Loud_players_neither_fill_anothers_line_nor_silence_a_quiet_one(ClientMessage kind)
    {
        const int Seconds = 20;
        var hall = CreateRoom(new RoomLimits());
        List<int> players = [.. Enumerable.Range(0, 8).Select(_ => Enter(hall))];
        players.ForEach(player => hall.Receive(player, Creation(player, 1)));
        heard.Clear();

        for (int step = 0; step < Seconds * 10; step++)
        {
            time.Advance(TimeSpan.FromMilliseconds(100));
            foreach (int loud in players[2..])
            {
                for (int i = 0; i < 4; i++)
                    hall.Receive(loud, Noise(kind, Id(loud, 1)));
            }
            Assert.Null(hall.Receive(players[1], MessageTests.CallMessage(LevelObject, "Quiet")));
        }

        var line = heard.For(players[0]);
        Assert.Equal(Seconds * 10, line.Count(message => message.AsSpan().IndexOf("Quiet"u8) >= 0));
        Assert.InRange(line.Sum(message => message.Length) / Seconds, 50_000, 70_000);
    }

    [Fact]
    public void Whoever_makes_the_master_answer_cannot_use_up_his_share()
    {
        var hall = CreateRoom(new RoomLimits());
        List<int> players = [.. Enumerable.Range(0, 8).Select(_ => Enter(hall))];

        for (int step = 0; step < 200; step++)
        {
            time.Advance(TimeSpan.FromMilliseconds(100));
            foreach (int loud in players[1..])
            {
                for (int i = 0; i < 4; i++)
                    hall.Receive(loud, Noise(ClientMessage.Call, LevelObject));
            }
            // 16 KB a second
            Assert.Null(hall.Receive(players[0], Noise(ClientMessage.Call, LevelObject)));
            Assert.Null(hall.Receive(players[0], Noise(ClientMessage.Call, LevelObject)));
        }
    }

    [Fact]
    public void Who_sent_much_while_nobody_minded_is_not_silenced_when_others_get_loud()
    {
        var hall = CreateRoom(new RoomLimits());
        List<int> players = [.. Enumerable.Range(0, 8).Select(_ => Enter(hall))];
        for (int step = 0; step < 1200; step++)
        {
            time.Advance(TimeSpan.FromMilliseconds(100));
            Assert.Null(hall.Receive(players[1], Noise(ClientMessage.Call, LevelObject)));
        }

        int refused = 0;
        for (int step = 0; step < 100; step++)
        {
            time.Advance(TimeSpan.FromMilliseconds(100));
            for (int i = 0; i < 24; i++)
                hall.Receive(players[2 + (i % 6)], Noise(ClientMessage.Call, LevelObject));
            refused += hall.Receive(players[1], MessageTests.CallMessage(LevelObject, "Quiet")) is null ? 0 : 1;
        }

        Assert.Equal(0, refused);
    }

    [Theory]
    [InlineData("stays silent", 2999, false)]
    [InlineData("stays silent", 3000, true)]
    [InlineData("calls", 2999, false)]
    [InlineData("calls", 3000, true)]
    [InlineData("streams", 2999, false)]
    [InlineData("hands over", 2999, false)]
    [InlineData("leaves", 2999, false)]
    public void A_claim_is_granted_only_after_three_silent_seconds(string master, int milliseconds, bool isGranted)
    {
        int ann = Enter();
        // a master who is alone has nobody to talk to
        time.Advance(TimeSpan.FromMilliseconds(60_000));
        Enter();
        int cat = Enter();
        if (master != "stays silent")
            time.Advance(TimeSpan.FromMilliseconds(60_000));
        if (master == "calls")
            room.Receive(ann, MessageTests.CallMessage(LevelObject, "Decide"));
        else if (master == "streams")
            room.Receive(ann, [(byte)ClientMessage.Stream, 0, 0, 0, 0]);
        else if (master == "hands over")
            room.Receive(ann, Appointment(ann + 1));
        else if (master == "leaves")
            room.Leave(ann);
        time.Advance(TimeSpan.FromMilliseconds(milliseconds));

        // honest players claim too early as well, so it doesn't count as a refusal
        Assert.Null(room.Receive(cat, Appointment(cat)));

        Assert.Equal(isGranted, room.Master == cat);
    }

    [Theory]
    [InlineData(7900, false)]
    [InlineData(8000, true)]
    public void Until_the_match_begins_the_owner_of_a_code_may_hang_for_longer(int milliseconds, bool isGranted)
    {
        int stranger = Enter();
        Assert.Null(room.Enter("owner", new PlayerInfo("", []), out int ann, ownRoom: new RoomOptions()));
        time.Advance(TimeSpan.FromMilliseconds(milliseconds));

        Assert.Null(room.Receive(stranger, Appointment(stranger)));

        Assert.Equal(isGranted ? stranger : ann, room.Master);
        Assert.Null(room.Receive(ann, Appointment(ann)));
        Assert.Equal(ann, room.Master);
    }

    [Fact]
    public void Who_hands_over_the_room_of_his_own_code_cannot_take_it_back_again_and_again()
    {
        int ben = Enter();
        Assert.Null(room.Enter("owner", new PlayerInfo("", []), out int ann, ownRoom: new RoomOptions()));
        room.Receive(ann, Appointment(ben));

        room.Receive(ann, Appointment(ann));

        Assert.Equal(ben, room.Master);
    }

    [Fact]
    public void Who_hands_over_the_role_and_leaves_in_a_wrong_way_is_told_that_he_has_not_left()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Appointment(ben));

        Assert.NotNull(room.Receive(ann, [(byte)ClientMessage.LeaveRoom, 1]));
        Assert.Equal(2, room.PlayerCount);
        Assert.Null(room.Receive(ann, [(byte)ClientMessage.LeaveRoom]));
        Assert.Equal(1, room.PlayerCount);
    }

    [Fact]
    public void The_first_who_is_there_replaces_a_silent_master_whoever_waited_for_that()
    {
        Enter();
        Enter(); // he hangs, too
        int cat = Enter();
        int stranger = Enter();
        time.Advance(TimeSpan.FromSeconds(3));
        room.Receive(cat, MessageTests.CallMessage(LevelObject, "March"));
        room.Receive(stranger, MessageTests.CallMessage(LevelObject, "March"));

        room.Receive(stranger, Appointment(stranger));

        Assert.Equal(cat, room.Master);
    }

    [Fact]
    public void A_master_whom_the_owner_of_the_code_replaces_does_nothing_wrong_with_what_was_on_its_way()
    {
        int ben = Enter();
        Assert.Null(room.Enter("owner", new PlayerInfo("", []), out _, ownRoom: new RoomOptions()));

        Assert.Null(room.Receive(ben, Creation(ben, 1, owner: 0)));
        time.Advance(TimeSpan.FromSeconds(3));
        Assert.NotNull(room.Receive(ben, Creation(ben, 1, owner: 0)));
    }

    [Fact]
    public void What_a_stranger_lets_the_lobby_show_takes_no_space_from_the_owner_of_a_code()
    {
        var limits = new RoomLimits();
        var options = new RoomOptions
        {
            LobbyProperties = [.. Enumerable.Repeat(new string('x', 1000), limits.PropertyBytes / 1010)],
        };
        var hall = new RoomState("0F00D", options, limits, heard, time);
        Enter(hall);
        Assert.Null(hall.Enter("owner", new PlayerInfo("", []), out int ann, ownRoom: new RoomOptions()));

        Assert.Null(hall.Receive(ann, Properties(new() { ["Stage"] = new string('x', 1000) })));
    }

    [Fact]
    public void Nobody_else_closes_the_room_of_a_silent_master()
    {
        Enter();
        int ben = Enter();
        time.Advance(TimeSpan.FromSeconds(60));

        Assert.NotNull(room.Receive(ben, Access(isOpen: false, isVisible: false)));

        Assert.True(room.Options.IsOpen);
    }

    [Theory]
    [InlineData(7, false, 0)]
    [InlineData(7, false, 4000)]
    [InlineData(30, true, 0)]
    [InlineData(30, true, 4000)]
    public void Visitors_cannot_use_up_the_history(int visitors, bool isLeaving, int bytesPerCall)
    {
        int founder = Enter();
        int ann = Enter();
        room.Receive(founder, BufferedCall("Start", 0));
        room.Leave(founder);
        int visitor = 0;
        for (int i = 0; i < visitors; i++)
        {
            time.Advance(TimeSpan.FromMilliseconds(1000));
            heard.Clear();
            visitor = Enter();
            for (int number = 0; room.Receive(visitor, Creation(visitor, number)) is null; number++) { }
            while (room.Receive(visitor, BufferedCall("Junk", bytesPerCall)) is null) { }
            while (room.Receive(visitor, BufferedCall("Junk", 0)) is null) { }
            if (isLeaving)
                room.Leave(visitor);
        }

        Assert.Null(room.Receive(ann, BufferedCall("Later", 1000)));
        Assert.Null(room.Receive(ann, Creation(ann, 1)));
        Assert.Null(room.Receive(ann, Creation(ann, 2, owner: 0)));

        room.Leave(visitor);
        int newcomer = Enter();
        ReceiveAll(newcomer);
        var history = heard.For(newcomer);
        Assert.Single(history, message => message.AsSpan().IndexOf("Start"u8) >= 0);
        Assert.Single(history, message => message.AsSpan().IndexOf("Later"u8) >= 0);
        Assert.InRange(history.Sum(message => message.Length), 0, new RoomLimits().BufferedBytes);
    }

    [Theory]
    [InlineData(1, 20, true)]
    [InlineData(2, 39, true)]
    [InlineData(100, 39, false)]
    public void Visitors_who_come_and_go_neither_overwhelm_the_master_nor_does_one_lock_the_others_out(
        int visitors,
        int expected,
        bool canOthersEnter
    )
    {
        Enter();
        int entries = 0;
        for (int i = 0; i < 1000; i++)
        {
            if (room.Enter($"key {i}", new PlayerInfo("", []), out int visitor, $"visitor {i % visitors}") is null)
                entries++;
            room.Leave(visitor);
        }

        Assert.Equal(expected, entries);
        Assert.Equal(canOthersEnter, room.Enter("friend", new PlayerInfo("", []), out _) is null);
        time.Advance(TimeSpan.FromSeconds(10));
        Assert.Null(room.Enter("key", new PlayerInfo("", []), out _, "visitor 0"));
    }

    [Theory]
    [InlineData(1, 50)]
    [InlineData(7, 21)]
    public void A_visitor_who_comes_and_goes_does_not_get_a_long_history_each_time(int players, int expected)
    {
        for (int number = 0; number < players; number++)
        {
            int player = Enter();
            while (room.Receive(player, BufferedCall("Count", 8_000)) is null)
                time.Advance(TimeSpan.FromSeconds(1));
        }

        int entries = 0;
        for (int second = 0; second < 50; second++)
        {
            time.Advance(TimeSpan.FromSeconds(1));
            if (room.Enter($"key {second}", new PlayerInfo("", []), out int visitor, "visitor") is null)
                entries++;
            room.Leave(visitor);
        }

        Assert.Equal(expected, entries);
    }

    [Theory]
    [InlineData("school", false)]
    [InlineData("home", true)]
    public void Neighbours_of_a_codes_owner_are_no_strangers_who_keep_seats_from_his_friends(
        string address,
        bool isCrowded
    )
    {
        var hall = new RoomState("0F00D", new RoomOptions { MaxPlayers = 8 }, new RoomLimits(), heard, time);
        for (int i = 0; i < 7; i++)
            Assert.Null(hall.Enter($"player {i}", new PlayerInfo("", []), out _, "school"));

        Assert.Equal(isCrowded, hall.IsCrowdedFor("owner", address));
    }

    [Theory]
    [InlineData(7, true)] // his friends would find no seat
    [InlineData(8, false)]
    [InlineData(255, true)] // more bots would fill it than a match can bear
    public void A_room_that_has_not_the_size_of_his_own_is_shut_to_a_codes_owner(byte size, bool isShut)
    {
        var hall = new RoomState("0F00D", new RoomOptions { MaxPlayers = size }, new RoomLimits(), heard, time);
        Enter(hall);

        Assert.Equal(isShut, hall.IsShutTo("owner", seats: 8));
    }

    [Fact]
    public void Even_the_largest_room_can_be_described_to_a_newcomer()
    {
        const int LongestMessage = 64 * 1_014;
        string name = new('n', Limits.Name);
        var limits = new ServerLimits().Room;
        RoomState? hall = null;
        // as much as is let in
        for (int size = limits.PropertyBytes; hall is not { PlayerCount: 1 }; size--)
        {
            var options = new RoomOptions { MaxPlayers = 255, LobbyProperties = [new('x', size)] };
            hall = new RoomState(name, options, limits, heard, time);
            hall.Enter($"{0:x32}", new PlayerInfo("", []), out _);
        }
        hall.Receive(1, new MessageWriter().Start(ClientMessage.LoadLevel).Named(name));
        int newcomer = 0;
        for (int size = limits.PropertyBytes; hall.PlayerCount < limits.Players; size -= newcomer == 0 ? 1 : 0)
        {
            time.Advance(TimeSpan.FromSeconds(10));
            var info = new PlayerInfo(name, new() { ["a"] = new byte[size] });
            hall.Enter($"{hall.PlayerCount:x32}", info, out newcomer);
        }

        Assert.InRange(heard.For(newcomer)[0].Length, LongestMessage * 9 / 10, LongestMessage);
    }

    [Fact]
    public void Nobody_has_created_anything_before_he_came()
    {
        int ann = Enter();
        time.Advance(TimeSpan.FromSeconds(20));
        int ben = Enter();
        heard.Clear();

        Assert.Null(room.Receive(ben, Creation(ben, 1, sentAt: 15_000)));

        const int Header = 3;
        Assert.Equal(20_001, BitConverter.ToInt32(Assert.Single(heard.For(ann)), Header));
    }

    [Fact]
    public void A_match_that_was_closed_stays_so_whoever_is_left()
    {
        int ann = Enter();
        int stranger = Enter();
        room.Receive(ann, MessageTests.CallMessage(ObjectIds.FirstPersistent, "Start", isBuffered: true));
        room.Receive(ann, Access(isOpen: false, isVisible: false));
        room.Leave(ann);

        Assert.Null(room.Receive(stranger, Access(isOpen: true, isVisible: false)));

        Assert.False(room.Options.IsOpen);
    }

    [Fact]
    public void A_master_who_was_cut_off_does_not_keep_what_only_he_has()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Appointment(ben));
        time.Advance(TimeSpan.FromSeconds(5));
        heard.Clear();

        Assert.NotNull(room.Receive(ann, Creation(ann, 1, owner: 0)));
        Assert.NotNull(room.Receive(ann, Properties(new() { ["Stage"] = 5 })));

        Assert.Equal([ServerMessage.ObjectDestroyed, ServerMessage.RoomPropertiesChanged], heard.KindsFor(ann));
        Assert.Empty(heard.KindsFor(ben));
    }

    [Fact]
    public void A_master_who_filled_the_room_with_his_objects_leaves_space_for_the_next_ones()
    {
        int stranger = Enter();
        int ann = Enter();
        for (int number = 0; number < 300; number++)
            Assert.Null(room.Receive(stranger, Creation(stranger, number, owner: 0)));
        room.Leave(stranger);
        heard.Clear();

        Assert.Null(room.Receive(ann, Creation(ann, 1, owner: 0)));
        Assert.Null(room.Receive(ann, Creation(ann, 2, owner: 0)));

        Assert.Equal([Id(stranger, 0), Id(stranger, 1)], heard.For(ann).Select(ReadDestroyedId));

        static int ReadDestroyedId(byte[] message) => new MessageReader(message.AsSpan(1)).Int();
    }

    [Fact]
    public void A_former_master_counts_as_master_for_what_was_on_its_way()
    {
        int ann = Enter();
        int ben = Enter();
        room.Receive(ann, Appointment(ben));
        heard.Clear();

        room.Receive(ann, MessageTests.CallMessage(LevelObject, "Decide"));
        time.Advance(TimeSpan.FromMilliseconds(5000));
        room.Receive(ann, MessageTests.CallMessage(LevelObject, "Decide"));

        Assert.Equal([true, false], heard.For(ben).Select(message => message[3] == 1));
    }

    [Fact]
    public void A_new_level_drops_the_old_ones_objects_and_calls()
    {
        int ann = Enter();
        room.Receive(ann, Creation(ann, 1));
        room.Receive(ann, MessageTests.CallMessage(LevelObject, "Old", isBuffered: true));
        room.Receive(ann, MessageTests.CallMessage(ObjectIds.FirstPersistent, "Lasting", isBuffered: true));
        room.Receive(ann, new MessageWriter().Start(ClientMessage.LoadLevel).Named("Island"));
        Assert.Null(room.Receive(ann, Creation(ann, 2)));

        int ben = Enter();

        Assert.Equal([ServerMessage.Joined, ServerMessage.Called], heard.KindsFor(ben));
    }

    [Fact]
    public void Actor_numbers_start_again_and_leave_out_those_in_use()
    {
        int ann = Enter();
        for (int i = 2; i <= ObjectIds.MaxActor; i++)
        {
            room.Leave(Enter());
            time.Advance(TimeSpan.FromMilliseconds(1000));
        }

        Assert.Equal((1, 2), (ann, Enter()));
    }

    private RoomState CreateRoom(RoomLimits limits) => new("Hall", new RoomOptions(), limits, heard, time);

    private int Enter(RoomState? other = null)
    {
        Assert.Null((other ?? room).Enter($"player {++playerCount}", new PlayerInfo("", []), out int actor));
        return actor;
    }

    /// <summary>The player confirms what he is sent until nothing more comes.</summary>
    private void ReceiveAll(int actor)
    {
        int received;
        do
        {
            received = heard.For(actor).Count;
            Assert.Null(room.Receive(actor, [(byte)ClientMessage.ConfirmBundle]));
        } while (heard.For(actor).Count > received);
    }

    private static int Id(int actor, int number) => ObjectIds.FirstOf(actor) + number;

    private static byte[] Creation(int actor, int number, int? owner = null, int sentAt = 0)
    {
        var writer = new MessageWriter().Start(ClientMessage.CreateObject);
        new ObjectRecord(
            sentAt,
            Id(actor, number),
            owner ?? actor,
            0,
            "Swarm",
            Vector3.Zero,
            Quaternion.Identity,
            []
        ).Write(writer);
        return writer.Written.ToArray();
    }

    private static byte[] Appointment(int actor)
    {
        var writer = new MessageWriter().Start(ClientMessage.AppointMaster);
        writer.UShort(actor);
        return writer.Written.ToArray();
    }

    private static byte[] Access(bool isOpen, bool isVisible) =>
        [(byte)ClientMessage.SetRoomAccess, Convert.ToByte(isOpen), Convert.ToByte(isVisible)];

    private static byte[] Properties(PropertyTable changes)
    {
        var writer = new MessageWriter().Start(ClientMessage.SetRoomProperties);
        writer.Properties(changes);
        return writer.Written.ToArray();
    }

    private static byte[] BufferedCall(string method, int bytes)
    {
        var writer = new MessageWriter().Start(ClientMessage.Call);
        new CallRoute(CallTarget.All, 0, IsBuffered: true).Write(writer);
        new RemoteCall(0, LevelObject, method, [new byte[bytes]]).Write(writer);
        return writer.Written.ToArray();
    }

    private static byte[] Noise(ClientMessage kind, int id)
    {
        var values = new MessageWriter();
        values.Values([new byte[800]]);
        var writer = new MessageWriter().Start(kind);
        if (kind == ClientMessage.Call)
        {
            new CallRoute(CallTarget.Others, 0, IsBuffered: false).Write(writer);
            new RemoteCall(0, id, "Noise", [new byte[800]]).Write(writer);
            return writer.Written.ToArray();
        }
        writer.Int(0);
        writer.Int(id);
        writer.UShort(values.Length);
        writer.Raw(values.Written);
        return writer.Written.ToArray();
    }

    private static byte[] Destruction(int id)
    {
        var writer = new MessageWriter().Start(ClientMessage.DestroyObject);
        writer.Int(id);
        return writer.Written.ToArray();
    }
}

internal static class WriterExtensions
{
    public static byte[] Named(this MessageWriter writer, string name)
    {
        writer.Name(name);
        return writer.Written.ToArray();
    }
}
