namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>
/// Whole games that meet a stranger who was first in a room. He says something all the time, so he stays its master, and
/// does nothing of what he owes the others.
/// </summary>
public sealed class IdleMasterTests : IAsyncLifetime
{
    private const string Island = "Level_02_MagicForest";

    private readonly Stopwatch silence = Stopwatch.StartNew();
    private readonly List<HostilePlayer> strangers = [];
    private GameClients clients;
    private IsolatedGame ann;
    private HostilePlayer stranger;

    public async ValueTask InitializeAsync()
    {
        clients = await GameClients.OpenAsync();
        ann = clients.Start();
        clients.ReachMenus();
        stranger = Connect();
    }

    public ValueTask DisposeAsync()
    {
        strangers.ForEach(static player => player.Dispose());
        return clients.DisposeAsync();
    }

    [Theory]
    [InlineData(Island, 0)]
    [InlineData("Nowhere", 1)]
    [InlineData(Island, 50)] // one after the other, as long as he likes
    public void Who_waits_for_an_island_in_vain_gets_a_match_of_his_own(string level, int orders)
    {
        OpenRoom("Room_1", isVisible: true);
        ann.Run(static () => NetworkController.Instance.StartBattle(""));
        Until(() => ann.Get(static () => Multiplayer.Client.IsInRoom));

        long expected = ann.Get(Receive) + orders;
        for (int i = 0; i < orders; i++)
            stranger.Client.LoadLevel(level);
        // before the game acts on the first of them
        Assert.True(SpinWait.SpinUntil(() => ann.Get(Receive) >= expected, TimeSpan.FromSeconds(30)));
        if (orders < 50)
            ann.Run(static () => Advance(19));

        Until(() => ann.Get(IsInBattle));
        Assert.Equal((true, 8), (ann.Get(IsMaster), ann.Get(CountArmies)));
        Assert.NotEqual("Room_1", ann.Get(static () => Multiplayer.Client.Room.Name));
        Assert.Single(stranger.Client.Room.Players);
    }

    [Fact]
    public void Who_waits_for_friends_in_vain_is_told_so()
    {
        OpenRoom("FRIENDS", isVisible: false);
        ann.Run(static () => NetworkController.Instance.StartBattle("FRIENDS"));
        Until(() => ann.Get(static () => Multiplayer.Client.IsInRoom));
        ann.Run(static () => Advance(19));

        Until(() =>
            ann.Get(static () => Scenes.Find<UIFeedbackFriendMatch>()?.TitleText.Value) == "That match didn't start"
        );

        Assert.Equal(GameScreen.MainScreen, ann.Get(static () => MainUIController.Instance.CurrentGameScreen));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("Nowhere", false)]
    [InlineData(Island, false)]
    [InlineData(Island, true)]
    [InlineData("Tutorial", false)]
    public void A_host_finds_a_stranger_in_his_friends_room_and_begins_all_the_same(string level, bool isVisible)
    {
        var ben = clients.Start();
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        OpenRoom(code, isVisible);
        if (level.Length > 0)
            stranger.Client.LoadLevel(level);
        // he has been waiting for hours, and all is over
        stranger.Client.SetRoomProperties(
            new() { [GameController.RoomOpenKey] = int.MinValue, [FriendsMissionCount.Key] = 3 }
        );
        ben.Run(static code => NetworkController.Instance.StartBattle(code), code);
        Until(() => ben.Get(static () => Multiplayer.Client.IsInRoom));

        ann.Run(static () => MainUIController.Instance.OpenFriendsRoom());

        Until(() => ann.Get(IsInBattle) && ben.Get(IsInBattle) && ann.Get(IsMaster));
        Until(() => ben.Get(CountArmies) == 2 && !stranger.Client.Room.IsVisible);
        ann.Run(static () => Advance(3));
        Assert.False(ann.Get(static () => GameController.Instance.IsRoundStarted));
        ann.Run(static () => Scenes.Find<UIInGameWaitingForFriendsPanel>()!.ActionOnStartMatch());
        Until(() => ben.Get(static () => GameController.Instance.IsRoundStarted));
        ben.Run(static () => Advance(10));
        Assert.Equal((true, true), (ann.Get(IsInBattle), ben.Get(IsInBattle)));
    }

    [Fact]
    public void A_host_who_starts_the_match_before_he_hears_that_he_was_replaced_starts_it_all_the_same()
    {
        var ben = clients.Start();
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        clients.Play(ann, code);
        clients.Play(ben, code);
        clients.Freeze(ann);
        clients.Until(() => ben.Get(IsMaster));
        // what a former master does counts for three seconds
        int replacedAt = ben.Get(static () => Multiplayer.Client.Time);
        clients.Until(() => ben.Get(static () => Multiplayer.Client.Time) - replacedAt > 4000);

        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        clients.Thaw(ann);

        clients.Until(() => ben.Get(static () => GameController.Instance.IsRoundStarted));
    }

    [Fact]
    public void A_match_whose_master_leads_nowhere_ends()
    {
        OpenRoom("Room_1", isVisible: true);
        stranger.Client.LoadLevel(Island);
        Play(ann, "");

        stranger.Client.LoadLevel("Nowhere");

        Until(() => ann.Get(static () => MainUIController.Instance.CurrentGameScreen) == GameScreen.MatchResult);
    }

    [Fact]
    public void Who_waits_for_a_mission_in_vain_goes_on_in_another_room()
    {
        // in this match the pause is over before it begins
        ann.Run(static () => Balancing.Instance.LiveMissionDelayBetweenMissions = -15);
        OpenRoom("Room_1", isVisible: true);
        stranger.Client.LoadLevel(Island);
        Play(ann, "");
        ann.Run(static () => Balancing.Instance.LiveMissionDelayBetweenMissions = 40);

        Until(() => ann.Get(IsInBattle) && ann.Get(IsMaster));

        Assert.True(ann.Get(static () => GuiGame.Instance.Object.IsActive));
        Assert.Single(stranger.Client.Room.Players);
    }

    [Fact]
    public void A_mission_that_its_master_replaces_instead_of_ending_it_ends_by_itself_and_pays()
    {
        OpenRoom("Room_1", isVisible: true);
        stranger.Client.LoadLevel(Island);
        Play(ann, "");
        ann.Run(static () => LiveMissionController.Instance.GetData(LiveMissionType.GoldRush).DurationInSeconds = -18);
        var accomplice = Connect();
        accomplice.Client.JoinRoom("Room_1");
        Until(() => accomplice.Client.IsInRoom);

        int missions = ann.Get(static () => LiveMissionController.Instance.Object.GetRequired<NetworkView>().ViewId);

        stranger.Call(missions, "ReceiveOnLiveMissionStarted", (byte)LiveMissionType.GoldRush);
        stranger.Call(missions, "ReceiveOnLiveMissionStarted", (byte)LiveMissionType.KillerKing);
        stranger.Call(missions, "ReceiveOnLiveMissionUpdate", (byte)LiveMissionType.None, 0, new byte[12]);

        Until(() => ann.Get(static () => LiveMissionController.Instance.IsMissionRunning));
        // nor does it help them to take turns
        stranger.Client.AppointMaster(stranger.Client.Room.Players[^1]);
        Until(() => accomplice.Client.IsMaster);
        accomplice.Call(missions, "ReceiveOnLiveMissionUpdate", (byte)LiveMissionType.None, 0, new byte[12]);
        Until(() => ann.Get(static () => LiveMissionController.Instance.GetLiveMissionResults().Count) == 1);
        Assert.Equal(
            ann.Get(static () => (uint)Balancing.Instance.LeaguePointsForMatchParticipation),
            ann.Get(static () => GameController.Instance.LeaguePointsToAddToUser)
        );
    }

    [Fact]
    public void A_master_who_repeats_a_missions_state_all_the_time_does_not_keep_it_from_ending()
    {
        OpenRoom("Room_1", isVisible: true);
        stranger.Client.LoadLevel(Island);
        Play(ann, "");
        ann.Run(static () => LiveMissionController.Instance.GetData(LiveMissionType.GoldRush).DurationInSeconds = -18);
        int missions = ann.Get(static () => LiveMissionController.Instance.Object.GetRequired<NetworkView>().ViewId);
        stranger.Call(missions, "ReceiveOnLiveMissionStarted", (byte)LiveMissionType.GoldRush);
        Until(() => ann.Get(static () => LiveMissionController.Instance.IsMissionRunning));
        byte[] endAndEmptyTable = new byte[3 * sizeof(int)];
        BitConverter.TryWriteBytes(endAndEmptyTable, stranger.Client.Time);
        endAndEmptyTable[sizeof(int)] = sizeof(int);

        var watch = Stopwatch.StartNew();
        int sent = 0;
        Until(() =>
        {
            for (; sent < watch.Elapsed.TotalSeconds * 90; sent++)
                stranger.Call(
                    missions,
                    "ReceiveOnLiveMissionUpdate",
                    (byte)LiveMissionType.GoldRush,
                    0,
                    endAndEmptyTable
                );
            return ann.Get(static () => LiveMissionController.Instance.GetLiveMissionResults().Count) == 1;
        });
    }

    [Theory]
    [InlineData(LiveMissionType.None)]
    [InlineData(LiveMissionType.GoldRush)]
    public void No_master_makes_a_pause_or_a_mission_last_for_days(LiveMissionType type)
    {
        OpenRoom("Room_1", isVisible: true);
        stranger.Client.LoadLevel(Island);
        Play(ann, "");
        byte[] endAndEmptyTable = new byte[3 * sizeof(int)];
        BitConverter.TryWriteBytes(endAndEmptyTable, stranger.Client.Time + int.MaxValue / 2);
        endAndEmptyTable[sizeof(int)] = sizeof(int);

        for (int i = 0; i < 2; i++)
            stranger.Call(
                ann.Get(static () => LiveMissionController.Instance.Object.GetRequired<NetworkView>().ViewId),
                "ReceiveOnLiveMissionUpdate",
                (byte)type,
                0,
                endAndEmptyTable
            );
        stranger.Client.SetNickname("Done");
        Until(() => ann.Get(static () => Multiplayer.Client.Room.Master.Nickname) == "Done");

        Assert.Equal(type, ann.Get(static () => LiveMissionController.Instance.GetCurrentLiveMissionType()));
        Assert.InRange(ann.Get(GetSecondsLeft), 20, type == LiveMissionType.None ? 40 : 90);

        static double GetSecondsLeft() =>
            LiveMissionController.Instance is { IsMissionRunning: true } missions
                ? missions.GetTimeLeftInMission().TotalSeconds
                : LiveMissionController.Instance.GetTimeTillNextLiveMission().TotalSeconds;
    }

    [Theory]
    [InlineData(0, new[] { 21, 0, 0 })] // one lasts for a while, as if it were a real one
    [InlineData(40, new[] { 1, 1, 1 })] // with honest pauses
    public void Who_meets_a_master_who_ends_the_missions_at_once_gets_a_match_of_his_own(int pause, int[] seconds)
    {
        // not the name of a public room
        OpenRoom("TRAP", isVisible: true);
        stranger.Client.LoadLevel(Island);
        for (int match = 0; match < 2; match++)
        {
            Play(ann, "");
            Assert.Equal("TRAP", ann.Get(static () => Multiplayer.Client.Room.Name));
            FinishMissions(ann, pause, seconds);
            Until(() => ann.Get(static () => MainUIController.Instance.CurrentGameScreen) == GameScreen.MatchResult);
            clients.LeaveMatch(ann);
        }

        Play(ann, "");

        Assert.NotEqual("TRAP", ann.Get(static () => Multiplayer.Client.Room.Name));
    }

    [Fact]
    public void Who_waited_for_his_friends_with_a_stranger_counts_the_missions_as_they_do()
    {
        var ben = clients.Start();
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        OpenRoom(code, isVisible: false);
        stranger.Client.LoadLevel(Island);
        Play(ben, code);
        FinishMissions(ben, pause: 0, 0, 0);
        Until(() => ben.Get(static () => LiveMissionController.Instance.CurrentLiveMissionIndex.Value) == 2);

        Play(ann, code);
        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        ann.Run(static () => LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.GoldRush));

        Until(() => ben.Get(static () => LiveMissionController.Instance.IsMissionRunning));
        Assert.Equal(0, ben.Get(static () => LiveMissionController.Instance.CurrentLiveMissionIndex.Value));
    }

    private void FinishMissions(IsolatedGame game, int pause, params int[] lengths)
    {
        int missions = game.Get(static () => LiveMissionController.Instance.Object.GetRequired<NetworkView>().ViewId);
        foreach (int length in lengths)
        {
            game.Run(static seconds => Advance(seconds), pause);
            stranger.Call(missions, "ReceiveOnLiveMissionStarted", (byte)LiveMissionType.GoldRush);
            if (length > 0)
            {
                Until(() => game.Get(static () => LiveMissionController.Instance.IsMissionRunning));
                game.Run(static seconds => Advance(seconds), length);
            }
            stranger.Call(missions, "ReceiveOnMissionFinished", stranger.Actor);
        }
    }

    private HostilePlayer Connect()
    {
        var player = new HostilePlayer(
            new RoomsSettings
            {
                Port = clients.Port,
                Application = ann.Get(static () => Multiplayer.Settings.Application),
                GameVersion = ann.Get(static () => Multiplayer.Settings.GameVersion),
            }
        );
        strangers.Add(player);
        player.Client.Connect();
        Until(() => player.Client.IsReady);
        return player;
    }

    private void Play(IsolatedGame game, string code)
    {
        game.Run(static code => NetworkController.Instance.StartBattle(code), code);
        Until(() => game.Get(IsInBattle));
    }

    private void OpenRoom(string name, bool isVisible)
    {
        var options = new RoomOptions
        {
            IsVisible = isVisible,
            Properties = new()
            {
                ["MatchMakingTier"] = 0,
                ["EndlessMode"] = false,
                ["IsLiveMissionCooldownActive"] = true,
            },
        };
        stranger.Client.CreateRoom(name, options);
        Until(() => stranger.Client.IsInRoom);
    }

    private static long Receive()
    {
        Multiplayer.Client.Poll();
        return Multiplayer.Client.Statistics.MessagesIn;
    }

    private void Until(Func<bool> condition) =>
        clients.Until(() =>
        {
            bool speaks = silence.Elapsed.TotalSeconds > 0.5;
            if (speaks)
                silence.Restart();
            foreach (var player in strangers)
            {
                if (speaks && player.Client.IsInRoom)
                    player.Call(ObjectIds.FirstPersistent, "Hello");
                player.Client.Poll();
            }
            return condition();
        });
}
