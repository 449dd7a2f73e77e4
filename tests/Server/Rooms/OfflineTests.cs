namespace Marchwyn.Tests.Server;

using System.Numerics;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>The guarantees of any room, tested in an offline one.</summary>
public sealed class OfflineTests : IDisposable
{
    private readonly FakeTimeProvider time = new();
    private readonly TestPlayer player;
    private readonly RoomsClient client;

    public OfflineTests()
    {
        player = new TestPlayer(offlineTime: time);
        client = player.Client;
    }

    public void Dispose() => player.Dispose();

    [Fact]
    public void It_is_ready_at_once_alone_and_master()
    {
        client.PlayOffline(true);
        Assert.True(client.IsReady && client.IsConnected);
        Assert.NotEqual(0, client.Time);

        client.JoinRandomRoom(4, new() { ["Tier"] = 1 });
        client.Poll();

        Assert.Equal("connected, created, joined", player.EventText);
        Assert.True(client.IsMaster);
        Assert.Equal(
            (1, 4, 1),
            (client.LocalPlayer.Actor, client.Room.MaxPlayers, client.Room.Properties.Get<int>("Tier"))
        );
        Assert.NotEmpty(client.LocalPlayer.UserId);
        time.Advance(TimeSpan.FromMilliseconds(1500));
        Assert.Equal(1501, client.Time);
    }

    [Fact]
    public void A_call_to_all_runs_inside_the_send_and_one_through_the_server_later()
    {
        Enter();
        player.Methods["Fight"] = _ => client.Call(1000, "Death", CallTarget.All);

        client.Call(1000, "Start", CallTarget.AllThroughServer, DayOfWeek.Friday);
        client.Call(1000, "Fight", CallTarget.All, 3, 0.5f);
        client.Call(1000, "Others", CallTarget.Others);
        client.Call(1000, "Master", CallTarget.Master);
        player.Events.Add("sent");
        client.Poll();

        Assert.Equal("1:Fight(3 0.5), 1:Death(), 1:Master(), sent, 1:Start(5)", player.EventText);
    }

    [Fact]
    public void An_object_exists_within_its_creation_and_goes_once()
    {
        Enter();
        player.CreationHook = id => client.Call(id, "Hello", CallTarget.All);

        int army = client.CreateObject("SwarmGroup", Vector3.One, Quaternion.Identity, new byte[] { 1 });
        int bots = client.CreateRoomObject("SwarmGroup", Vector3.One, Quaternion.Identity, 5);

        Assert.Equal(
            "make SwarmGroup(System.Byte[]), 1:Hello(), make SwarmGroup(5), 1:Hello()",
            player.TakeEventText()
        );
        Assert.True(army >= 1000 && bots > army);
        Assert.True(client.DestroyObject(army) && client.DestroyObject(bots));
        Assert.False(client.DestroyObject(army));
        client.Call(army, "Hello", CallTarget.All);
        client.ReleaseId(army);
        client.ReleaseId(army);
        Assert.Empty(player.Events);
        Assert.NotEqual(army, client.AllocateId());
    }

    [Fact]
    public void Messages_wait_until_the_level_exists()
    {
        Enter();
        player.AreLevelsSlow = true;

        client.LoadLevel("Island");
        client.Call(1000, "Begin", CallTarget.AllThroughServer);
        client.Poll();
        Assert.Equal("level Island", player.TakeEventText());

        client.LevelLoaded("Island");
        client.Poll();
        Assert.Equal("1:Begin()", player.EventText);
    }

    [Fact]
    public void A_room_is_announced_when_the_level_that_was_prepared_for_it_exists()
    {
        player.AreLevelsSlow = true;
        client.PlayOffline(true);
        client.LoadLevel("Tutorial");
        client.CreateRoom("Hall", new RoomOptions());
        client.Poll();
        Assert.Equal("level Tutorial, connected", player.TakeEventText());

        client.LevelLoaded("Tutorial");
        client.Poll();
        Assert.Equal("created, joined", player.EventText);
    }

    [Fact]
    public void After_leaving_the_game_may_go_on_asking()
    {
        Enter();
        var room = client.Room;

        client.LeaveRoom();
        client.Call(1000, "Late", CallTarget.All);
        client.SetRoomProperties(new() { ["Late"] = true });
        client.Poll();

        Assert.Equal("left, connected", player.EventText);
        Assert.Equal(2, player.Log.Count);
        Assert.Same(room, client.Room);
        Assert.Equal((client.LocalPlayer, true), (client.Room.Master, client.IsReady));
        Assert.NotEqual(0, client.Time);
    }

    private void Enter()
    {
        client.PlayOffline(true);
        client.CreateRoom("Hall", new RoomOptions());
        client.Poll();
        player.Events.Clear();
    }
}
