namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Profile;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>Whole games of friends who meet by a code on a real server.</summary>
public sealed class FriendsMatchTests : IAsyncLifetime
{
    private GameClients clients;

    public async ValueTask InitializeAsync() => clients = await GameClients.OpenAsync();

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    [Fact]
    public void Friends_meet_by_a_code_and_nobody_else_does()
    {
        var (ann, ben, cleo) = (clients.Start(), clients.Start(), clients.Start());
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        clients.Play(ann, code);
        ann.Run(static () => Advance(1));
        // it would cover the start button
        Assert.False(ann.Get(static () => MenuWorld.Find<MissionOverviewLoading>().UITweenFrame.IsVisible));
        // who reads a code aloud may say O for 0
        clients.Play(ben, $" {code.ToLowerInvariant().Replace('0', 'o')}\n");
        clients.Play(cleo, "");

        Assert.Equal((2, 2, 1), (ann.Get(CountPlayers), ben.Get(CountPlayers), cleo.Get(CountPlayers)));
        Assert.Equal((code, 2), (ben.Get(static () => Multiplayer.Client.Room.Name), ben.Get(CountArmies)));
        Assert.False(ben.Get(static () => GameController.Instance.IsRoundStarted));
        Assert.False(ben.Get(static () => MenuWorld.Find<PointsWidget>().PointObjects.IsActive));
        // the master waits on a slow machine
        ann.Run(static () => World.Current.Advance(40, 0.1));
        Assert.True(ann.Get(IsMaster));
        // nobody can defend himself yet
        ann.Run(static () =>
        {
            var armies = SwarmsController.Instance.GetAllSwarmGroups();
            var other = armies.Single(static army => army != SwarmGroupController.Instance).GetSwarms()[0];
            var own = SwarmGroupController.Instance.GetSwarms()[0];
            own.AddBoids(90, LeaderboardController.PointIncreaseSource.Mercenary);
            own.SetPosition(other.GetSwarmPosition());
            Advance(3);
        });
        clients.Until(() => ben.Get(CountArmies) == 2);
        Assert.Equal(2, ann.Get(CountLivingArmies));
        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        clients.Until(() => ben.Get(static () => GameController.Instance.IsRoundStarted));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_host_whose_friends_play_on_without_him_is_told_so_and_can_go_back(bool closesPopup)
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        ann.Run(static () => MainUIController.Instance.OpenFriendsRoom());
        clients.Until(() => ann.Get(IsInBattle));
        clients.Play(ben, ann.Get(static () => Multiplayer.Client.Room.Name));
        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        clients.LeaveMatch(ann);
        ann.Run(static () =>
        {
            SkillCardController.Instance.GetCurrentSelectedSkillCards()[0].Health = 1;
            Preferences.Set(UINotFullyEquiped.AskKey, true);
        });

        ann.Run(static () => MainUIController.Instance.OpenFriendsRoom());

        clients.Until(() => ann.Get(static () => Scenes.Find<UIAskForRepair>().Exists()));
        ann.Run(static () => MenuWorld.Find<UIAskForRepair>().ActionCancel());
        clients.Until(() => ann.Get(static () => Scenes.Find<UINotFullyEquiped>().Exists()));
        ann.Run(static () => MenuWorld.Find<UINotFullyEquiped>().ActionPlay());
        clients.Until(() => ann.Get(static () => Scenes.Find<UIFeedbackFriendMatch>().Exists()));
        ann.Run(
            static closesPopup =>
            {
                var popup = MenuWorld.Find<UIFeedbackFriendMatch>();
                var field = popup.JoinRoomCode;
                if (closesPopup)
                {
                    popup.ActionClose();
                    Advance(1);
                    MainUIController.Instance.SetMainMenuPanel(false, false);
                    var panel = MenuWorld.Find<UIGlobalAndFriendsPanel>();
                    Assert.False(panel.CreateGameButton.IsInteractable);
                    field = panel.JoinRoomCode;
                }
                var join = field.Object.GetRequired<UIRoomCode>().OkButton;
                Assert.True(join.IsInteractable);
                join.Press();
            },
            closesPopup
        );
        clients.Until(() => ann.Get(IsInBattle));
        Assert.Equal(2, ben.Get(CountPlayers));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_host_who_enters_after_his_friend_leads_the_room_and_both_see_each_other(bool wasFirst)
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        if (wasFirst)
            clients.Play(ann, ann.Get(static () => NetworkController.Instance.JoinRoomCode));
        clients.Play(ben, ann.Get(static () => NetworkController.Instance.JoinRoomCode));
        if (wasFirst)
            clients.LeaveMatch(ann);

        ann.Run(static () => MainUIController.Instance.OpenFriendsRoom());

        clients.Until(() => ann.Get(IsInBattle) && ann.Get(IsMaster));
        clients.UntilAll(static () => (CountPlayers(), CountLivingArmies()) == (2, 2));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_was_first_stays_when_the_host_who_came_at_the_same_moment_hangs_or_crashes(bool crashes)
    {
        var (ben, ann, cleo) = (clients.Start(), clients.Start(), clients.Start());
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        foreach (var game in new[] { ben, ann })
            game.Run(static code => NetworkController.Instance.StartBattle(code), code);
        clients.Until(() =>
            ann.Get(static () => Multiplayer.Client.State is ClientState.Joining or ClientState.InRoom)
        );
        clients.Freeze(ann);
        clients.Until(() => ben.Get(IsInBattle));

        if (crashes)
            clients.Close(ann);
        else
            clients.Thaw(ann);
        var other = crashes ? cleo : ann;
        if (crashes)
            clients.Play(cleo, code);

        clients.Until(() => other.Get(IsInBattle) && other.Get(CountArmies) == 2 && ben.Get(CountArmies) == 2);
        Assert.True(ben.Get(IsInBattle));
    }

    /// <summary>As by a weak WLAN, just when he has filled the island with bots.</summary>
    [Fact]
    public void A_host_who_was_cut_off_for_some_seconds_sees_the_same_armies_as_his_friend()
    {
        var (ann, ben) = (clients.Start(canSimulateNetwork: true), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "FRIENDS");
        clients.Play(ben, "FRIENDS");
        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        clients.Until(() => ben.Get(static () => GameController.Instance.IsRoundStarted));
        ann.Run(static () =>
        {
            var line = Multiplayer.Client.Conditions;
            (line.IsEnabled, line.LossPercent) = (true, 100);
        });
        var watch = Stopwatch.StartNew();
        clients.Until(() => watch.Elapsed.TotalSeconds > 8);

        ann.Run(static () => Multiplayer.Client.Conditions.LossPercent = 0);

        clients.Until(() =>
            !ann.Get(IsMaster) && ben.Get(CountArmies) == 8 && ben.Get(ListArmies) == ann.Get(ListArmies)
        );

        static string ListArmies() =>
            string.Join(
                ' ',
                SwarmsController.Instance.GetAllSwarmGroups().Select(static army => army.GetGroupID()).Order()
            );
    }

    [Theory]
    [InlineData("")]
    [InlineData("FRIENDS")]
    public void Levels_that_are_reached_in_a_match_are_celebrated_together_after_it(string code)
    {
        var ann = clients.Start();
        clients.ReachMenus();
        ann.Run(static () => Preferences.Set("PlayerLevel", 2));
        clients.Play(ann, code);
        ann.Run(static () =>
        {
            Level.LevelUp();
            Level.LevelUp();
            Advance(1);
        });
        Assert.False(ann.Get(static () => UIFeedbackController.Instance.IsBusy));

        ann.Run(static () => GameController.Instance.CancelGame(true, false));
        if (code == "")
            clients.Until(() => ann.Get(static () => Scenes.Find<UIMatchResultScreen>().Exists()));
        ann.Run(static () => Scenes.Find<UIMatchResultScreen>()?.ActionOnContinue());

        clients.Until(() =>
            ann.Get(static () => Scenes.Find<UIFeedbackLevelUpUnlocks>()?.ContinueButton.IsActive == true)
        );
        Assert.Equal(
            "Young Dragon, Nurgrim, Mjoelnar, Bjoern, Arrow Shower",
            ann.Get(static () =>
                string.Join(
                    ", ",
                    MenuWorld
                        .Find<UIFeedbackLevelUpUnlocks>()
                        .Unlocks.GetAllInChildren<UnlockTile>()
                        .Select(static tile => tile.Title.Value)
                )
            )
        );
    }

    [Fact]
    public void Who_hears_late_of_the_start_counts_down_to_the_same_first_mission()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "FRIENDS");
        clients.Play(ben, "FRIENDS");
        clients.Freeze(ben);
        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        int start = ann.Get(static () => Multiplayer.Client.Time);
        clients.Until(() => ann.Get(static () => Multiplayer.Client.Time) - start > 4000);

        clients.Thaw(ben);

        clients.Until(() => ben.Get(static () => GameController.Instance.IsRoundStarted));
        Assert.Equal(ann.Get(GetSecondsToMission), ben.Get(GetSecondsToMission), tolerance: 1);
    }

    [Fact]
    public void Who_has_lost_his_friends_returns_without_typing_their_code_again()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, ann.Get(static () => NetworkController.Instance.JoinRoomCode));
        clients.Play(ben, ann.Get(static () => Multiplayer.Client.Room.Name));
        clients.LeaveMatch(ben);

        ben.Run(static () =>
        {
            var panel = MenuWorld.Find<UIGlobalAndFriendsPanel>();
            panel.ActionOnJoinFriendsMatch();
            panel.JoinRoomCode.Object.GetRequired<UIRoomCode>().OkButton.Press();
        });

        clients.Until(() => ben.Get(IsInBattle));
        Assert.Equal(2, ann.Get(CountPlayers));
    }

    [Fact]
    public void A_host_sees_the_prestige_that_his_friend_has_reached_since_their_last_match()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "FRIENDS");
        ben.Run(static () => Level.IncreasePrestigeLevel());

        clients.Play(ben, "FRIENDS");

        Assert.Equal(
            "interface/Prestige_01",
            ann.Get(static () => MenuWorld.Find<UIInGameFriendsItem>().PlayerAvatar.ImagePrestigeFrame.Sprite!.Name)
        );
    }

    [Fact]
    public void A_friends_level_and_colour_change_during_the_match()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "FRIENDS");
        clients.Play(ben, "FRIENDS");

        ann.Run(static () =>
        {
            Level.LevelUp();
            SwarmGroupController
                .Instance.GetSwarms()[0]
                .AddBoids(100, LeaderboardController.PointIncreaseSource.Mercenary);
        });

        int level = ann.Get(static () => Level.PlayerLevel);
        clients.Until(() =>
            ben.Get(static () => Multiplayer.Client.Room.Players[0].Properties.Get<int>("NationLevel")) == level
        );
        clients.Until(() =>
            ben.Get(static () =>
                LeaderboardUI.Instance.Content.GetAllInChildren<LeaderboardItemData>()[0].NameText.Color
                == ArmyColors.OnUnits(Color.Red)
            )
        );
    }

    [Fact]
    public void A_start_that_the_host_of_the_room_forestalls_leaves_the_friend_waiting_until_he_decides()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        clients.Play(ben, code);
        clients.Freeze(ben);
        ann.Run(static () => MainUIController.Instance.OpenFriendsRoom());
        clients.Until(() => ann.Get(static () => Multiplayer.Client.IsInRoom));
        ben.Run(static () => GameController.Instance.StartFriendsMatch());
        clients.Thaw(ben);
        clients.Until(() => ann.Get(IsInBattle) && !ben.Get(IsMaster));
        Assert.True(ben.Get(static () => NetworkController.Instance.IsWaitingForFriends));

        ann.Run(static () => GameController.Instance.StartFriendsMatch());

        clients.UntilAll(static () => GameController.Instance.IsRoundStartReceived);
        Assert.Equal(ann.Get(GetSecondsToMission), ben.Get(GetSecondsToMission), 2.0);
    }

    [Theory]
    [InlineData(8, 2, 7)]
    [InlineData(2, 8, 3)]
    public void A_host_who_comes_later_reads_the_name_of_an_island_like_the_one_he_gets_to(
        int friend,
        int host,
        int expected
    )
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        ben.Run(static stage => EntryScene.SetStage(stage), friend);
        clients.Play(ben, code);
        ann.Run(static stage => EntryScene.SetStage(stage), host);

        clients.Play(ann, code);

        ann.Run(
            static stage =>
                Assert.Equal(
                    LeagueDisplay.GetIslandName(stage),
                    Scenes.Find<MatchPreview>(includeInactive: true)!.IslandName.Value
                ),
            expected
        );
    }

    [Theory]
    [InlineData(JoinFailure.Full, "That room is full")]
    [InlineData(JoinFailure.Closed, "That room is closed")]
    public void Who_is_not_let_in_to_his_friends_is_told_so_and_lands_in_no_other_match(JoinFailure cause, string title)
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        if (cause == JoinFailure.Full)
            ann.Run(static () => Balancing.Instance.MaxPlayersPerRoomCount = 1);
        clients.Play(ann, "FRIENDS");
        if (cause == JoinFailure.Closed)
            ann.Run(static () => NetworkController.Instance.CloseRoom());

        ben.Run(static () => NetworkController.Instance.StartBattle("FRIENDS"));

        clients.Until(() => ben.Get(static () => Scenes.Find<UIFeedbackFriendMatch>()?.TitleText.Value) == title);
        Assert.Equal(GameScreen.MainScreen, ben.Get(static () => MainUIController.Instance.CurrentGameScreen));
        Assert.False(ben.Get(static () => Multiplayer.Client.IsInRoom));
        Assert.False(ben.Get(static () => NetworkController.Instance.IsMatchAgainstFriends));
    }

    [Fact]
    public void Who_accepts_an_invitation_joins_the_room_that_it_names()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");
        ben.Run(static () => Multiplayer.Client.RequestRoomList());
        clients.Until(() => ben.Get(static () => Multiplayer.Client.RoomList.Count) == 1);

        ben.Run(static () =>
        {
            var network = NetworkController.Instance;
            network.InvitedToRoom = network.GetRoomInfoByName(Multiplayer.Client.RoomList[0].Name);
            Assert.True(network.CanEnterRoom(network.InvitedToRoom!));
            network.AcceptInvitation();
        });

        clients.Until(() => ben.Get(IsInBattle));
        Assert.Equal(2, ann.Get(CountPlayers));
    }

    private static double GetSecondsToMission() =>
        LiveMissionController.Instance.GetTimeTillNextLiveMission().TotalSeconds;
}
