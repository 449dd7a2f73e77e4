/*
 * Runs whole room scenarios between TestPlayer clients and a LiveServer, and judges them by the
 * notes each client has gathered in Events. A test connects its players, usually brings them into
 * one room with Enter, makes calls on their clients and then waits with Until. Clients hear from
 * the server while they are polled, so each wait names the players that have to go on running;
 * leaving one out is how a test makes a client hang. The tests share the server of the class
 * fixture, except the one that needs a clock it can move and starts a server for itself.
 */
namespace Marchwyn.Tests.Server;

using System.Numerics;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Microsoft.Extensions.Time.Testing;
using Xunit;
using static LiveServer;

/// <summary>Real clients in the rooms of a real server.</summary>
public sealed class LiveRoomTests(LiveServer server) : IClassFixture<LiveServer>
{
    /// <summary>
    /// Has to be even and well above zero: the first test lets Cat join at exactly half of it,
    /// after call 30 of 60.
    /// </summary>
    private const int Calls = 60;

    [Fact]
    public void Over_a_bad_network_every_call_arrives_once_and_in_order_for_late_joiners_too()
    {
        using var ann = server.Connect(isNetworkBad: true);
        using var ben = server.Connect(isNetworkBad: true);
        using var cat = server.Connect(isNetworkBad: true);
        Enter("Storm", ann, ben);
        ann.Client.LoadLevel("Island");
        int army = ann.Client.CreateObject("Army", Vector3.Zero, Quaternion.Identity);
        // Ben has the army before the first call is made, so only Cat has to get it together with
        // the earlier calls.
        Until(() => ben.Events.Contains("make Army()"), ann, ben);

        for (int number = 1; number <= Calls; number++)
        {
            ann.Client.CallBuffered(army, "Count", CallTarget.All, number);
            ann.Client.Call(army, "Unkept", CallTarget.Others, number);
            // Cat asks to join while calls are under way, so her list is made up of kept calls and
            // live ones. A gap or a double where the two meet would break the comparison with 1 to
            // 60.
            if (number == Calls / 2)
                cat.Client.JoinRoom("Storm");
            Poll(ann, ben, cat);
        }

        // The calls keep their order, so once the last one is there nothing is still to come, and
        // a missing number shows up in the lists below.
        string last = $"1:Count({Calls})";
        Until(() => ben.Events.Contains(last) && cat.Events.Contains(last), ann, ben, cat);
        var expected = Enumerable.Range(1, Calls).Select(number => $"1:Count({number})").ToList();
        Assert.Equal(expected, ann.Events.Where(IsCount));
        Assert.Equal(expected, ben.Events.Where(IsCount));
        Assert.Equal(expected, cat.Events.Where(IsCount));
        // The level comes before the join and the army before the calls on it; the lobby notes
        // that came earlier are skipped.
        Assert.Equal(
            ["level Island", "joined", "make Army()"],
            cat.Events.SkipWhile(note => note != "level Island").Take(3)
        );
    }

    [Fact]
    public void A_late_joiner_on_a_bad_network_gets_a_long_history_before_what_comes_after_it()
    {
        const int Kept = 700;
        using var ann = server.Connect();
        using var ben = server.Connect(isNetworkBad: true);
        ann.Client.CreateRoom("Saga", new RoomOptions { MaxPlayers = 2 });
        Until(() => ann.Client.IsInRoom, ann);
        // with a level she says something all the time, and keeps the role on a slow machine
        ann.Client.LoadLevel("Island");
        // The history is 700 calls of 90 bytes, 63,000 bytes before names and headers, so it takes
        // many packets, some of which get lost.
        for (int number = 0; number < Kept; number++)
            ann.Client.CallBuffered(1000, $"Kept {number}", CallTarget.Others, new byte[90]);

        ben.Client.JoinRoom("Saga");
        // Ann must know of Ben before she goes on, as these calls are not kept and reach only
        // those who are in the room. He may still be receiving the history then.
        Until(() => ann.Events.Contains("+2"), ann, ben);
        for (int number = 0; number < Calls; number++)
            ann.Client.Call(1000, $"Later {number}", CallTarget.Others);
        // Leaving at once puts a change of master and a departure behind the calls, and these may
        // not overtake them either.
        ann.Client.LeaveRoom();

        Until(() => ben.Events.Contains("-1"), ann, ben);
        // The whole list is compared, so an extra, missing or early note fails too. A byte array
        // is noted as its type name, which is why its content does not appear.
        Assert.Equal(
            [
                "joined",
                .. Enumerable.Range(0, Kept).Select(number => $"1:Kept {number}(System.Byte[])"),
                .. Enumerable.Range(0, Calls).Select(number => $"1:Later {number}()"),
                "master 2",
                "-1",
            ],
            ben.Events.SkipWhile(note => note != "joined")
        );
    }

    [Fact]
    public void Calls_through_the_server_run_in_one_order_for_all()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        Enter("Order", ann, ben);
        // Taking the text also empties Events, so the counts below start from zero.
        ann.TakeEventText();
        ben.TakeEventText();

        for (int number = 0; number < Calls; number++)
        {
            ann.Client.Call(1000, "Call", CallTarget.AllThroughServer, number);
            ben.Client.Call(1000, "Call", CallTarget.AllThroughServer, number);
            ann.Client.Poll();
        }

        // Each client hears its own calls as well as the other's: 2 * 60 = 120 notes. The notes
        // name the sender, so equal lists mean that both saw the calls of the two mixed in the
        // same way.
        Until(() => ann.Events.Count == 2 * Calls && ben.Events.Count == 2 * Calls, ann, ben);
        Assert.Equal(ann.Events, ben.Events);
    }

    [Fact]
    public void Two_who_create_a_room_at_once_meet_in_it_and_one_is_master()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();

        // Neither client is polled between the two requests, so both ask before either can learn
        // of a room.
        ann.Client.JoinOrCreateRoom("0F00D", new RoomOptions { IsVisible = false });
        ben.Client.JoinOrCreateRoom("0F00D", new RoomOptions { IsVisible = false });

        Until(() => ann.Client.Room.Players.Count == 2 && ben.Client.Room.Players.Count == 2, ann, ben);
        // Two unequal booleans mean exactly one master.
        Assert.NotEqual(ann.Client.IsMaster, ben.Client.IsMaster);
        Assert.Single((string[])[ann.EventText, ben.EventText], story => story.Contains("created"));
    }

    [Theory]
    [InlineData(false, "created, joined")]
    [InlineData(true, "no join NameTaken")]
    public void Who_opens_his_room_again_after_a_crash_is_kept_out_only_by_others(bool hasFriend, string outcome)
    {
        byte[] secret = UserSecret.Create();
        using var crashed = server.Connect(secret: secret);
        using var ben = server.Connect();
        crashed.Client.CreateRoom("0F00D", new RoomOptions());
        // From here on the crashed client is not polled and never says that it leaves, so the
        // server still has it in the room when its user comes back.
        Until(() => crashed.Client.IsInRoom, crashed);
        if (hasFriend)
            ben.Client.JoinRoom("0F00D");
        // Without a friend this holds at once, since Ben never asked to join.
        Until(() => ben.Client.IsInRoom == hasFriend, ben);
        // The same secret makes this the same user on a new connection. If he was alone in the
        // room, he may create it anew; with Ben in it the name stays taken.
        using var ann = server.Connect(secret: secret);
        ann.TakeEventText();

        ann.Client.CreateRoom("0F00D", new RoomOptions());

        Until(() => ann.EventText == outcome, ann, ben);
    }

    [Fact]
    public void When_the_master_is_gone_the_next_one_acts_for_the_room()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        Enter("Heirs", ann, ben);
        int own = ann.Client.CreateObject("Army", Vector3.Zero, Quaternion.Identity);
        int bots = ann.Client.CreateRoomObject("Army", Vector3.Zero, Quaternion.Identity);
        Until(() => ben.EventText.EndsWith("make Army(), make Army()"), ann, ben);
        ben.TakeEventText();

        // The using declaration disposes Ann again at the end, so TestPlayer.Dispose has to bear a
        // second call.
        ann.Dispose();

        Until(() => ben.Events.Count == 3, ben);
        // Ann's own army goes with her, but the room object stays: there is no note of its end,
        // and Ben can destroy it as the new master.
        Assert.Equal($"master 2, destroy {own}, -1", ben.EventText);
        Assert.True(ben.Client.IsMaster && ben.Client.DestroyObject(bots));
    }

    [Fact]
    public void Random_joins_find_rooms_whose_properties_match_and_properties_reach_all()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        ann.Client.CreateRoom(
            "Tier",
            new RoomOptions
            {
                MaxPlayers = 4,
                Properties = new() { ["Tier"] = 2 },
            }
        );
        Until(() => ann.Client.IsInRoom, ann);
        ben.Client.SetNickname("Ben");

        // The only difference between the two searches is the value of Tier: 1 finds nothing, 2
        // finds Ann's room.
        ben.Client.JoinRandomRoom(4, new() { ["Tier"] = 1 });
        Until(() => ben.EventText.EndsWith("no random join NoSuchRoom"), ann, ben);
        ben.Client.JoinRandomRoom(4, new() { ["Tier"] = 2 });
        Until(() => ann.EventText.EndsWith("+2"), ann, ben);
        // A null value removes the key. Start is set in the same call, so its arrival tells when
        // to look for the missing Tier.
        ann.Client.SetRoomProperties(new() { ["Tier"] = null, ["Start"] = ann.Client.Time });
        ben.Client.SetPlayerProperties(new() { ["level"] = 9 });

        Until(
            () =>
                ben.Client.Room.Properties.ContainsKey("Start")
                && ann.Client.Room.Players[1].Properties.ContainsKey("level"),
            ann,
            ben
        );
        Assert.False(ben.Client.Room.Properties.ContainsKey("Tier"));
        Assert.Equal("Ben", ann.Client.Room.Players[1].Nickname);

        // a wall of text above his army would hide the others
        ben.Client.SetNickname("Wall\n" + new string('#', 100));
        // The line break is dropped and does not count towards the length: 4 letters and 28 signs
        // make 32 characters.
        Until(() => ann.Client.Room.Players[1].Nickname == "Wall" + new string('#', 28), ann, ben);
    }

    [Fact]
    public void Clocks_agree_and_streams_flow_from_the_owner()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        Enter("Flow", ann, ben);
        int army = ann.Client.CreateObject("Army", Vector3.Zero, Quaternion.Identity);
        ann.Streamed.Add(army);

        string note = $"stream {army}: 2 {army} 7 0";
        // Two equal notes are needed, so that a stream sent just once does not pass.
        Until(() => ben.Events.Count(heard => heard == note) == 2, ann, ben);

        // each learns the time from its fastest answers
        Until(() => Math.Abs(ann.Client.Time - ben.Client.Time) <= 50, ann, ben);
        Assert.True(ben.Client.Statistics is { MessagesIn: > 2, BytesIn: > 100, BytesOut: > 0 });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_master_with_nothing_to_say_keeps_the_role_until_its_game_hangs(bool isLoadingLevel)
    {
        // Server rooms and clients both run on this clock, while Until measures its patience in
        // real time and can still time out.
        var time = new FakeTimeProvider();
        await using var quiet = new LiveServer { RoomTime = time };
        await quiet.InitializeAsync();
        using var ann = quiet.Connect();
        using var ben = quiet.Connect();
        Enter("Quiet", ann);
        ann.AreLevelsSlow = isLoadingLevel;
        ann.Client.LoadLevel("Island");
        ben.Client.JoinOrCreateRoom(ann.Client.Room.Name, new RoomOptions());
        Until(() => ben.Client.IsInRoom, ann, ben);

        // Ben claims the role for 80 steps of 0.1 seconds, 8 seconds on the fake clock, while Ann
        // is polled and has nothing to send. His call follows each claim through the server, so
        // when it comes back the claim has been dealt with.
        for (int claim = 0; claim < 80; claim++)
        {
            time.Advance(TimeSpan.FromSeconds(0.1));
            ben.Client.AppointMaster(ben.Client.LocalPlayer);
            ben.Client.Call(1000, "Claimed", CallTarget.AllThroughServer, claim);
            Until(() => ben.Events.Contains($"2:Claimed({claim})"), ann, ben);
        }

        Assert.False(ben.Client.IsMaster);
        // Ann is no longer polled, as if her game hung. The condition runs before each poll and
        // moves the clock by 0.1 seconds, so time passes until Ben gets the role without a new
        // claim.
        Until(
            () =>
            {
                time.Advance(TimeSpan.FromSeconds(0.1));
                return ben.Client.IsMaster;
            },
            ben
        );
    }

    /// <summary>The server throws out who sends too much.</summary>
    [Fact]
    public void Nobody_makes_a_client_answer_without_end()
    {
        using var ann = server.Connect();
        using var ben = server.Connect();
        Enter("Asked", ann, ben);
        ben.Methods["Ask"] = _ => ben.Client.Call(ObjectIds.FirstPersistent, "Answer", CallTarget.Others);

        for (int i = 0; i < 400; i++)
            ann.Client.Call(ObjectIds.FirstPersistent, "Ask", CallTarget.Others);
        Until(() => ben.Events.Count(static happened => happened == "1:Ask()") == 400, ann, ben);
        // Done is sent after the answers, so when Ann hears it, every answer that was let through
        // has arrived, and Ben is still connected.
        ben.Client.Call(ObjectIds.FirstPersistent, "Done", CallTarget.Others);
        Until(() => ann.Events.Contains("2:Done()"), ann, ben);

        // Some of the 400 answers must get through, but no more than half, and the bounds leave
        // room for differences in timing.
        Assert.InRange(ann.Events.Count(static happened => happened == "2:Answer()"), 50, 200);
    }

    [Fact]
    public void Leaving_leads_back_to_the_lobby_and_a_lost_server_is_told()
    {
        using var ann = server.Connect();
        Enter("Exit", ann);
        ann.TakeEventText();

        ann.Client.LeaveRoom();
        // Waiting for all three notes of the way back keeps the disconnect from cutting it short.
        Until(() => ann.Events.Count == 3, ann);
        ann.Client.Disconnect();
        Until(() => ann.Events.Count == 4, ann);

        Assert.Equal("left, connected, lobby, disconnected", ann.TakeEventText());
        using var lost = new TestPlayer(new RoomsSettings { Port = 9 });
        lost.Client.Connect();
        Until(() => lost.Events.Count == 1, lost);
        Assert.Equal("failed Unreachable", lost.EventText);
    }

    [Fact]
    public void The_nearest_region_is_one_that_answers()
    {
        // Only the region with code 2 leads to the running server: the first points to another
        // port and the last has no address.
        var settings = new RoomsSettings
        {
            Port = 9,
            Regions = [new(0, "eu", "127.0.0.1", 9), new(2, "asia", "localhost", server.Port), new(5, "au")],
        };
        using var ann = new TestPlayer(settings);

        // The player starts out disconnected, so the first check of the condition also makes the
        // first attempt.
        Until(
            () =>
            {
                // a search listens for a second, and a busy server may answer later
                if (ann.Client.State == ClientState.Disconnected)
                    ann.Client.Connect();
                return ann.Client.IsReady;
            },
            ann
        );

        Assert.Equal(2, ann.Client.RegionCode);
    }

    private static bool IsCount(string note) => note.Contains("Count");

    /// <summary>The first one creates the room and is its master.</summary>
    private static void Enter(string room, params TestPlayer[] players)
    {
        // One enters after the other, so the player numbers follow the order of the arguments:
        // with Ann first, her notes start with "1:" and Ben's with "2:".
        foreach (var player in players)
        {
            player.Client.JoinOrCreateRoom(room, new RoomOptions());
            Until(() => player.Events.Contains("joined"), players);
        }
        // A player's own "joined" does not tell that the earlier ones have seen him. The count
        // must match exactly, so the room has to be new.
        Until(() => players.All(player => player.Client.Room.Players.Count == players.Length), players);
    }
}
