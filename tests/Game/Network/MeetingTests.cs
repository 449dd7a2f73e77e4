/*
 * Plays full matches with two or three separate game clients on one server and compares what each
 * of them sees. xUnit makes a new instance of the class for each test and awaits InitializeAsync
 * first, so clients and server are not shared between tests. A test starts its clients, brings
 * them to the menus with ReachMenus, and then lets them play, leave, pause or lose their
 * connection. Code given to Get or Run works on that game's own singletons, so one lambda can
 * answer differently for two clients. As the games need time to agree, most results are awaited
 * with Until before anything is asserted.
 */
namespace Marchwyn.Tests.Game;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>Whole games that meet on a real server, from the play button on.</summary>
public sealed class MeetingTests : IAsyncLifetime
{
    private GameClients clients;

    public async ValueTask InitializeAsync() => clients = await GameClients.OpenAsync();

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    [Fact]
    public void Who_comes_late_finds_the_match_as_it_is_and_keeps_it_going_alone()
    {
        // Ann plays first and so owns the room as its master; the assertions on IsMaster below
        // rest on this order.
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");
        int armies = ann.Get(CountArmies);
        clients.Play(ben, "");

        Assert.Equal(
            ann.Get(static () => Multiplayer.Client.Room.Name),
            ben.Get(static () => Multiplayer.Client.Room.Name)
        );
        // Equal counts alone could also occur while armies are still missing in both games. If Ann
        // had 8 before, 7 and 7 goes on waiting, and 8 and 8 ends it.
        clients.Until(() => ann.Get(CountArmies) == ben.Get(CountArmies) && ann.Get(CountArmies) >= armies);
        Assert.Equal(
            (true, false, true),
            (ann.Get(IsMaster), ben.Get(IsMaster), ben.Get(static () => GameController.Instance.IsRoundStarted))
        );
        // Only two players are in the room, so the first one who is not local in Ben's game is
        // Ann. Her portrait there has to be the one she sees as her own.
        Assert.Equal(
            ann.Get(static () => PlayerPortraits.Own),
            ben.Get(static () =>
                PlayerPortraits.Choose(Multiplayer.Client.Room.Players.First(static player => !player.IsLocal))
            )
        );
        // Comparing the joined text instead of a count puts the stray swarms into the failure
        // message.
        Assert.Equal("", ben.Get(FindStrays));
        // Counted again, because the number may have changed since Ben came. From 8 armies, the
        // wait after Ann's departure expects 7: hers goes, the others stay.
        armies = ben.Get(CountArmies);

        clients.Close(ann);

        clients.Until(() => ben.Get(IsMaster) && ben.Get(CountArmies) == armies - 1);
        Assert.True(ben.Get(static () => TimeController.Instance.IsGameRunning));
        // The armies that Ann's game controlled as master must have passed to Ben, or nobody would
        // move them.
        Assert.True(
            ben.Get(static () =>
                SwarmsController
                    .Instance.GetAllSwarmGroups()
                    .TrueForAll(static army => army.Object.GetRequired<NetworkView>().IsMine)
            )
        );
    }

    [Fact]
    public void Who_presses_play_at_the_same_moment_meets_too()
    {
        IsolatedGame[] both = [clients.Start(), clients.Start()];
        clients.ReachMenus();

        // Both games get the order before the test waits for anything, so neither can count on
        // finding a room that is already running.
        foreach (var game in both)
            game.Run(static () => NetworkController.Instance.StartBattle(""));

        clients.Until(() => both.All(static game => game.Get(IsInBattle)));
        // Two games that each opened a room of their own would be in battle as well, but with a
        // count that stays at 1.
        clients.Until(() => both.All(static game => game.Get(CountPlayers) == 2));
    }

    [Fact]
    public void Who_leaves_two_matches_in_a_row_before_they_gave_him_anything_gets_one_of_his_own()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");

        // Ann's room stays open throughout, so 2 means that Ben met her and 1 that he got a room
        // for himself. Two matches left without a finished mission lead to the 1; the mission
        // finished in that third match lets him meet her again in the fourth.
        PlayAndLeave(2);
        // as after a change of cards
        PlayAndLeave(2);
        PlayAndLeave(1, hasMission: true);
        PlayAndLeave(2);

        void PlayAndLeave(int players, bool hasMission = false)
        {
            clients.Play(ben, "");
            Assert.Equal(players, ben.Get(CountPlayers));
            if (hasMission)
                ben.Run(static () =>
                {
                    LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.GoldRush);
                    LiveMissionController.Instance.FinishLiveMission(LiveMission.Nobody);
                });
            clients.LeaveMatch(ben);
        }
    }

    /// <summary>
    /// A public match hands its 60 points on to the league, while one among friends leaves the
    /// score at 0. Both cases continue into a public room, so the last assertion is the same for
    /// them.
    /// </summary>
    [Theory]
    [InlineData("", 60)]
    [InlineData("FRIENDS", 0)] // the next match is a public one
    public void Who_goes_on_fights_in_another_room_and_is_not_thrown_out_with_the_old_one(string code, int points)
    {
        var ann = clients.Start();
        clients.ReachMenus();
        clients.Play(ann, code);
        string room = ann.Get(static () => Multiplayer.Client.Room.Name);

        ann.Run(static () =>
        {
            // Set by hand, since no fight takes place that could earn the points.
            GameController.Instance.LeaguePointsToAddToUser = 60;
            GUIController.Instance.ActionContinueBattle();
        });

        clients.Until(() => ann.Get(static () => Multiplayer.Client.Room.Name) != room && ann.Get(IsInBattle));
        // Gives a late effect of leaving the old room ten seconds to show. Without them the test
        // could end before the player is thrown out of the new one.
        ann.Run(static () => Advance(10));
        Assert.Equal((true, 1), (ann.Get(IsInBattle), ann.Get(CountPlayers)));
        clients.Until(() => ann.Get(static () => LeagueDataController.Instance.GetPlayerScoreEntry().Score) == points);
        Assert.False(ann.Get(static () => NetworkController.Instance.IsMatchAgainstFriends));
    }

    [Fact]
    public void Who_joins_during_a_mission_has_its_buttons_until_it_ends()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");
        ann.Run(static () => LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.MineMarathon));
        // Ben waits until his list shows the one room there is, and then passes its name where a
        // friend's code would go. This takes him to Ann's room while her mission runs.
        ben.Run(static () => Multiplayer.Client.RequestRoomList());
        clients.Until(() => ben.Get(static () => Multiplayer.Client.RoomList.Count) == 1);

        clients.Play(ben, ann.Get(static () => Multiplayer.Client.Room.Name));

        clients.UntilAll(HasBombButton);
        ann.Run(static () => LiveMissionController.Instance.FinishLiveMission(-1));
        clients.UntilAll(static () => !HasBombButton());

        ann.Run(static () => LiveMissionController.Instance.TriggerLiveMission(LiveMissionType.ArrowFestival));
        clients.UntilAll(static () => SkillButtonTests.Layout == "w:RangeAttack");
        // the festival takes its card back while he aims
        ben.Run(static () =>
            Assert.True(SwarmGroupController.Instance.UseActiveSkill(ActiveSkillType.RangeAttack, null))
        );
        ann.Run(static () => LiveMissionController.Instance.FinishLiveMission(-1));
        // Both games must show the usual two cards again, also Ben's, which was still aiming with
        // the third.
        clients.UntilAll(static () => SkillButtonTests.Layout == "w:Dragon e:Sword");
    }

    /// <summary>
    /// With Ben still in the room the match goes on and Ann returns to it. Once he is closed as
    /// well, nobody is left there and she gets the result of the match instead.
    /// </summary>
    [Theory]
    [InlineData(true, GameScreen.Battle)]
    [InlineData(false, GameScreen.MatchResult)]
    public void Who_lost_his_connection_returns_to_the_match_if_it_still_runs(bool isRunning, GameScreen expected)
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");
        clients.Play(ben, "");
        string room = ann.Get(static () => Multiplayer.Client.Room.Name);
        ann.Run(static () => NetworkController.Instance.DisconnectFromServer());
        if (!isRunning)
            clients.Close(ben);

        ann.Run(static () => NetworkController.Instance.TryToReconnect());

        // The loading screen is awaited first because the battle may still be on screen after the
        // disconnect. Waiting for Battle directly could then succeed before the return has even
        // begun.
        clients.Until(() => ann.Get(static () => MainUIController.Instance.CurrentGameScreen) == GameScreen.Loading);
        clients.Until(() => ann.Get(static () => MainUIController.Instance.CurrentGameScreen) == expected);
        Assert.Equal(isRunning, ann.Get(static () => Multiplayer.Client.IsInRoom));
        if (isRunning)
            Assert.Equal((room, 2), (ann.Get(static () => Multiplayer.Client.Room.Name), ann.Get(CountPlayers)));
    }

    [Fact]
    public void Who_minimises_the_game_on_the_way_back_to_a_match_finds_the_menus()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        clients.Play(ann, "");
        clients.Play(ben, "");
        // One Run holds all the steps, so the pause falls 0.3 seconds into the reconnection,
        // before it can be complete.
        ann.Run(static () =>
        {
            NetworkController.Instance.DisconnectFromServer();
            NetworkController.Instance.TryToReconnect();
            Advance(0.3);
            World.Current.Pause(true);
            World.Current.Pause(false);
        });

        clients.Until(() => ann.Get(static () => MainUIController.Instance.CurrentGameScreen) == GameScreen.MainScreen);
        clients.Until(() => ann.Get(GoOnline));
        clients.Play(ann, "");

        // Ben must see exactly two players: 1 would mean that Ann landed elsewhere, 3 that her
        // lost connection still counts.
        Assert.Equal(2, ben.Get(CountPlayers));
    }

    [Fact]
    public void Who_pauses_leaves_the_decisions_to_somebody_who_plays()
    {
        IsolatedGame[] all = [clients.Start(), clients.Start(), clients.Start()];
        clients.ReachMenus();
        foreach (var game in all)
            clients.Play(game, "");
        // Only the property is set and the world runs on, so this player stays in the room and is
        // merely marked as pausing. The games joined in the order of the array, which makes him
        // Players[1].
        all[1].Run(static () => Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["inPause"] = true }));
        clients.Until(() =>
            all[0].Get(static () => NetworkController.Instance.IsPlayerInPause(Multiplayer.Client.Room.Players[1]))
        );

        all[0].Run(static () => World.Current.Pause(true));

        // By order of joining, the second game would follow as master. It is passed over for its
        // mark, and the count of 2 shows that the first one has left the room.
        clients.Until(() => all[2].Get(IsMaster) && all[2].Get(CountPlayers) == 2);
        all[0].Run(static () => World.Current.Pause(false));
        // GoOnline is not called until the level is "Empty", because && stops at the first false.
        clients.Until(() => all[0].Get(static () => Scenes.LevelName == "Empty" && GoOnline()));
    }

    [Fact]
    public void A_master_that_brings_nobody_to_an_island_is_replaced()
    {
        var (ann, ben) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        // Ann opens the room through the client and not with StartBattle, so she is its master but
        // never loads an arena. Ben's search must end in this room, as the last assertion checks
        // by its name.
        ann.Run(static () =>
            Multiplayer.Client.CreateRoom(
                "Nowhere",
                new RoomOptions
                {
                    Properties = new()
                    {
                        ["MatchMakingTier"] = 0,
                        ["EndlessMode"] = false,
                        ["IsLiveMissionCooldownActive"] = true,
                    },
                }
            )
        );
        clients.Until(() => ann.Get(static () => Multiplayer.Client.IsInRoom));
        ben.Run(static () => NetworkController.Instance.StartBattle(""));
        clients.Until(() => ben.Get(static () => Multiplayer.Client.IsInRoom));

        // Lets Ben wait in vain for fifteen seconds. Afterwards he must be master of the same
        // room, not a player in a new one.
        ben.Run(static () => Advance(15));

        clients.Until(() => ben.Get(IsInBattle));
        Assert.Equal(("Nowhere", true), (ben.Get(static () => Multiplayer.Client.Room.Name), ben.Get(IsMaster)));
    }

    [Fact]
    public void Of_several_changes_in_one_moment_the_last_one_counts()
    {
        IsolatedGame[] both = [clients.Start(), clients.Start()];
        clients.ReachMenus();
        foreach (var game in both)
            clients.Play(game, "");
        // Ben has to know the first army before it changes, or his count could be right merely
        // because he received it late.
        clients.Until(() => both[1].Get(CountSoldiers) > 0);

        both[0]
            .Run(static () =>
            {
                var army = SwarmGroupController.Instance;
                // Five updates leave within one Run, each with one boid more. From 10 soldiers Ben
                // must arrive at 15, and not stop at one of the values between.
                for (int i = 0; i < 5; i++)
                {
                    army.GetSwarms()[0].BoidCount++;
                    army.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
                }
                // arrives after them
                Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["sent"] = true });
            });
        int soldiers = both[0].Get(CountSoldiers);

        // The property is sent last and serves as a marker: once Ben sees it, the updates before
        // it have been delivered and his count can be compared without further waiting.
        clients.Until(() =>
            both[1].Get(static () => Multiplayer.Client.Room.Players[0].Properties.ContainsKey("sent"))
        );
        Assert.Equal(soldiers, both[1].Get(CountSoldiers));
    }

    /// <summary>The armies off screen that have boids on the field.</summary>
    private static string FindStrays() =>
        string.Join(
            ", ",
            SwarmsController
                .Instance.GetAllSwarmGroups()
                .SelectMany(static army => army.GetSwarms())
                .Where(static swarm => !swarm.IsVisible && swarm.GetBoids().Exists(static boid => boid.Object.IsActive))
        );

    /// <summary>
    /// Without a GuiGame the pattern meets null and the answer is false, so waiting for the button
    /// to vanish also succeeds in a game that has no such screen.
    /// </summary>
    private static bool HasBombButton() => GuiGame.Instance.OrNull()?.LiveMissionBombButtonObject is { IsActive: true };

    /// <summary>The first player's soldiers.</summary>
    private static int CountSoldiers() =>
        SwarmsController.Instance.GetSwarmGroupByID(1)?.GetSwarms().Sum(static swarm => swarm.GetCurrentBoidCount())
        ?? 0;
}
