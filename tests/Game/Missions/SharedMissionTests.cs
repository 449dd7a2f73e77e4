/*
 * Plays live missions between two or three whole games in one friends' match and checks that they
 * agree on mission, score, clock and winner. Each test starts with a master and a guest in the
 * pause before the first mission. Tests then freeze, thaw or close single clients, so that
 * messages come late or the role of the master moves on. Agreement is mostly checked by comparing
 * the texts of State and LastResult, taken inside each game. The fields for master and guest name
 * roles, and tests that outlive a hand-over may assign them anew.
 */
namespace Marchwyn.Tests.Game.Missions;

using System.Diagnostics;
using Marchwyn.ActiveSkills;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Hud;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.LiveMission.LiveMissionType;
using static Marchwyn.Tests.Game.GameClients;
using static Marchwyn.Tests.Game.Missions.MissionActions;

/// <summary>Live missions between whole games on a real server.</summary>
public sealed class SharedMissionTests : IAsyncLifetime
{
    private const string Code = "FRIENDS";

    private GameClients clients;
    private IsolatedGame master;
    private IsolatedGame guest;

    public async ValueTask InitializeAsync()
    {
        clients = await GameClients.OpenAsync();
        (master, guest) = (clients.Start(), clients.Start());
        clients.ReachMenus();
        // The order counts: who plays first becomes master with id 1, and the guest gets id 2.
        // Several tests rely on these ids.
        Play(master);
        Play(guest);
        master.Run(static () => GameController.Instance.StartFriendsMatch());
        // Both must see both armies and a running pause, as the tests start missions or measure
        // the pause right away.
        clients.UntilAll(static () => CountArmies() == 2 && Controller.IsCheckNextMissionStartTimerRunning);
    }

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    /// <summary>The master who leaves one mission is the late joiner of the next.</summary>
    [Fact]
    public void Every_mission_survives_a_late_joiner_and_a_master_who_leaves()
    {
        // The joiner goes online now but enters the match only in the middle of each mission, so
        // the wait for his start doesn't eat into it.
        var joiner = clients.Start();
        clients.Until(() => joiner.Get(static () => IsInMenus() && GoOnline()));
        foreach (var type in Enum.GetValues<LiveMissionType>().Skip(1))
        {
            // a friends' match has only three
            master.Run(static () => Multiplayer.Client.SetRoomProperties(new() { [FriendsMissionCount.Key] = 0 }));
            foreach (var game in (IsolatedGame[])[master, guest])
                game.Run(static () => Controller.CurrentLiveMissionIndex.SetValue(0));
            // The guest of this round wins it: he scores once as guest and once as master, after
            // the old master has left.
            int winner = guest.Get(OwnId);
            clients.Until(() => master.Get(static () => Armies.All(static army => army.IsAlive())));
            master.Run(static type => Controller.SendOnLiveMissionStarted((LiveMissionType)type), (int)type);
            clients.Until(() => guest.Get(static () => Controller.IsMissionRunning));
            Score(winner, 0);
            // Last man standing gives no points for this step, so there is no score to wait for.
            clients.Until(() => guest.Get(static () => ScoreOf(OwnId()) > 0 || IsLastManStanding()));

            Play(joiner);
            // He has not been in this match before, so he starts without results, even when he was
            // the master of an earlier round.
            Assert.Equal(0, joiner.Get(static () => Controller.GetLiveMissionResults().Count));
            clients.Until(() => joiner.Get(State) == master.Get(State) && guest.Get(State) == master.Get(State));
            // Who joins a last man standing is out until it ends. In the other missions he fights
            // at once.
            Assert.Equal(type != LastManStanding, joiner.Get(static () => Own.IsAlive()));

            master.Run(static () => GameController.Instance.CancelGame(true, true));
            clients.Until(() => guest.Get(static () => IsMaster() && CountArmies() == 2) && master.Get(IsInMenus));
            (master, guest, joiner) = (guest, joiner, master);
            clients.Until(() => guest.Get(static () => Own.IsAlive()));
            // without the army that has left
            clients.Until(() => master.Get(State) == guest.Get(State));
            // The rest of each mission differs. The goat's is stopped by hand, and last man
            // standing was decided when the old master's army left only the winner alive. The
            // others need the second of the two points that Play has set as target.
            if (type == GoldenGoat)
                master.Run(static () => Controller.CurrentLiveMission.StopLiveMission());
            else if (type != LastManStanding)
                Score(winner, 1);

            clients.Until(() => !master.Get(IsRunning) && !guest.Get(IsRunning));
            // The winner is the new master, so only his game calls the result a local win.
            Assert.Equal(
                ($"{type} {winner} True", $"{type} {winner} False"),
                (master.Get(LastResult), guest.Get(LastResult))
            );
            // The winner's second kill may have hit this army. The next round waits for all armies
            // to live, so it is brought back here.
            guest.Run(RespawnIfBeaten);
        }
    }

    [Fact]
    public void Friends_go_home_together_whenever_they_came_and_whoever_is_the_master()
    {
        PlayMission();
        var joiner = clients.Start();
        clients.Until(() => joiner.Get(static () => IsInMenus() && GoOnline()));
        Play(joiner);
        // One mission was played before he came, and his display must count it although he missed
        // it.
        Assert.Equal("Mission 2 of 3", joiner.Get(static () => HudMatch.Read("mission")));
        PlayMission();

        clients.Close(master);
        // PlayMission gives its orders through this field, so it must name the game that takes
        // over. Two players remain, the guest and the joiner.
        master = guest;
        clients.UntilAll(static () => CountPlayers() == 2);
        PlayMission();

        clients.UntilAll(static () => Controller.IsMatchOver && !Multiplayer.Client.Room.IsOpen);
        // a league's prize is not among friends
        Assert.False(joiner.Get(static () => Scenes.Find<UILiveMissionAnnouncer>()!.Prize.IsSelfActive));
        clients.UntilAll(IsInMenus);
    }

    [Fact]
    public void Who_hears_late_that_the_match_is_over_goes_home_with_the_others()
    {
        // Two missions are played, so the one started next is the third and its end is the end of
        // the match.
        PlayMission();
        PlayMission();
        master.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
        clients.UntilAll(IsRunning);
        clients.Freeze(guest);
        master.Run(static () => Controller.FinishLiveMission(LiveMission.Nobody));
        int end = master.Get(static () => Multiplayer.Client.Time);
        // The guest is kept deaf for more than five seconds of room time, counted in milliseconds,
        // after the match has ended.
        clients.Until(() => master.Get(static () => Multiplayer.Client.Time) - end > 5000);

        clients.Thaw(guest);
        clients.Until(() => !master.Get(static () => Multiplayer.Client.IsInRoom));
        var watch = Stopwatch.StartNew();
        clients.Until(() => !guest.Get(static () => Multiplayer.Client.IsInRoom));

        // A guest who began his own countdown only on hearing the news would leave over five
        // seconds after the master. At most 2.5 shows that he counts from the real end.
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 2.5);
    }

    [Fact]
    public void A_friend_who_joins_in_a_pause_hears_and_ticks_only_what_he_has_played()
    {
        PlayMission();
        var joiner = clients.Start();
        clients.Until(() => joiner.Get(static () => IsInMenus() && Multiplayer.Client.IsReady));
        Play(joiner);

        Assert.Equal("False False False NormalVisible", joiner.Get(VisitLeaveDialog));
        PlayMission();
        // The first 16 characters are the three ticks "False True False". The state of the bar
        // behind them is cut off, since it may differ so soon after a mission.
        Assert.Equal("False True False", joiner.Get(VisitLeaveDialog)[..16]);

        static string VisitLeaveDialog()
        {
            // The dialog is opened, given a moment, read and closed again. The bar's state is read
            // after closing, so it tells whether the normal bar has come back.
            GUIController.Instance.ShowLeaveGame();
            Advance(0.2);
            var ticks = Scenes.Find<UILeaveLiveGame>()!.CheckMissions.Select(static tick => tick.IsEnabled);
            string seen = string.Join(' ', ticks);
            GUIController.Instance.ActionContinueGame();
            Advance(0.2);
            return $"{seen} {Scenes.Find<UIInGameTopBarPanelHandler>()!.CurrentPanelAnimationState}";
        }
    }

    [Fact]
    public void A_new_master_announces_the_winner_that_his_predecessor_missed()
    {
        master.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
        clients.UntilAll(IsRunning);
        clients.Freeze(master);
        // Two points reach the target, but a guest doesn't end a mission himself. It goes on until
        // he becomes master and finds the target already met.
        guest.Run(static () => Controller.SendOnLiveMissionPlayerPickupEvent(GoldRush, OwnId(), 2));
        Assert.True(guest.Get(IsRunning));

        clients.Close(master);

        clients.UntilAll(static () => !IsRunning());
        Assert.Equal("GoldRush 2 True", guest.Get(LastResult));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guest_who_hears_of_a_mission_or_a_pause_late_still_has_the_masters_clock(bool isMission)
    {
        // A pause can be heard late only if a mission was running before, so that case starts one
        // while the guest still listens.
        if (!isMission)
        {
            master.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
            clients.UntilAll(IsRunning);
        }
        clients.Freeze(guest);
        if (isMission)
            master.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
        else
            master.Run(static () => Controller.FinishLiveMission(LiveMission.Nobody));
        int start = master.Get(static () => Multiplayer.Client.Time);
        clients.Until(() => master.Get(static () => Multiplayer.Client.Time) - start > 2000);

        clients.Thaw(guest);

        clients.Until(() => guest.Get(IsRunning) == isMission);
        // The guest hears the news more than two seconds late. Had he started his clock then, he
        // would be off by more than the one second allowed here.
        Assert.InRange(guest.Get(SecondsLeft) - master.Get(SecondsLeft), -1, 1);

        static double SecondsLeft() =>
            (IsRunning() ? Controller.GetTimeLeftInMission() : Controller.GetTimeTillNextLiveMission()).TotalSeconds;
    }

    [Fact]
    public void A_master_who_was_cut_off_takes_back_a_kill_that_only_he_saw()
    {
        ReplaceSilentMaster();

        // for three seconds the server still passes the former master's decisions on
        int claimedAt = guest.Get(static () => Multiplayer.Client.Time);
        // The wait is longer than those three seconds, so the kill that follows stays in the
        // master's own game.
        clients.Until(() => guest.Get(static () => Multiplayer.Client.Time) - claimedAt > 3200);

        master.Run(static () => Kill(Armies.Single(static army => army != Own), OwnId()));

        Assert.False(master.Get(static () => Armies.All(static army => army.IsAlive())));
        clients.Thaw(master);
        // Back on line, he must drop his own view for that of the new master, in which nobody has
        // died.
        clients.UntilAll(static () => Armies.All(static army => army.IsAlive()));
    }

    [Fact]
    public void When_both_masters_start_a_mission_the_new_ones_holds_and_nothing_of_the_other_stays()
    {
        ReplaceSilentMaster();

        master.Run(static () => Controller.SendOnLiveMissionStarted(ArrowFestival));
        guest.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
        // The arrow festival lends its players a card, so this proves that the losing mission has
        // really begun in the master's game.
        Assert.True(master.Get(HasLentCard));
        ThawFormerMaster();

        clients.UntilAll(static () => Controller.GetCurrentLiveMissionType() == GoldRush);
        Assert.False(master.Get(HasLentCard));
        // The mission that holds must also be playable to its end, in the former master's game
        // too.
        guest.Run(static () => Controller.SendOnLiveMissionPlayerPickupEvent(GoldRush, OwnId(), 2));
        clients.UntilAll(static () => !IsRunning());
        Assert.Equal(("GoldRush 2 False", "GoldRush 2 True"), (master.Get(LastResult), guest.Get(LastResult)));

        static bool HasLentCard() => Own.HasActiveSkill(ActiveSkillType.RangeAttack, true);
    }

    [Fact]
    public void A_former_masters_late_start_is_ignored_after_the_new_ones_mission()
    {
        ReplaceSilentMaster();

        master.Run(static () => Controller.SendOnLiveMissionStarted(ArrowFestival));
        guest.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
        // The guest is the master now, so two points end his mission at once. The former master's
        // start then arrives after a finished mission instead of during one.
        guest.Run(static () => Controller.SendOnLiveMissionPlayerPickupEvent(GoldRush, OwnId(), 2));
        Assert.False(guest.Get(IsRunning));
        ThawFormerMaster();

        // One result in each game shows that the late start neither runs nor leaves a second
        // entry.
        clients.UntilAll(static () => !IsRunning() && Controller.GetLiveMissionResults().Count == 1);
        Assert.Equal(("GoldRush 2 False", "GoldRush 2 True"), (master.Get(LastResult), guest.Get(LastResult)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_former_masters_late_decision_holds_while_the_new_one_has_made_none(bool isStart)
    {
        // To have an end announced late, the mission must be running in both games before the
        // master falls silent.
        if (!isStart)
        {
            master.Run(static () => Controller.SendOnLiveMissionStarted(ArrowFestival));
            clients.UntilAll(IsRunning);
        }
        ReplaceSilentMaster();
        if (isStart)
            master.Run(static () => Controller.SendOnLiveMissionStarted(ArrowFestival));
        else
            master.Run(static () => Controller.FinishLiveMission(1));
        ThawFormerMaster();

        clients.Until(() => master.Get(IsRunning) == isStart && guest.Get(IsRunning) == isStart);
        if (!isStart)
            Assert.Equal(
                ("ArrowFestival 1 True", "ArrowFestival 1 False"),
                (master.Get(LastResult), guest.Get(LastResult))
            );
    }

    [Fact]
    public void A_mission_whose_end_two_masters_announce_counts_once()
    {
        var third = clients.Start();
        clients.Until(() => third.Get(static () => IsInMenus() && GoOnline()));
        Play(third);
        master.Run(static () => Controller.SendOnLiveMissionStarted(ArrowFestival));
        clients.UntilAll(IsRunning);
        clients.Freeze(master);
        // With three players either of the other two may take over, so the field for the guest
        // isn't sure to name the new master here.
        clients.Until(() => guest.Get(IsMaster) || third.Get(IsMaster));
        master.Run(static () => Controller.FinishLiveMission(1));
        ThawFormerMaster();

        clients.UntilAll(static () => !IsRunning());
        // The index goes up with each finished mission. A 1 in each game means that the end was
        // counted neither twice nor not at all.
        Assert.All([master, guest, third], static game => Assert.Equal(1, game.Get(CountFinished)));

        static int CountFinished() => Controller.CurrentLiveMissionIndex.Value;
    }

    [Fact]
    public void A_catch_of_the_goat_that_crosses_a_hand_over_leaves_one_goat_for_all()
    {
        master.Run(static () => Controller.SendOnLiveMissionStarted(GoldenGoat));
        master.Run(static () => Controller.SendAnounceNewGoldenGoatPlayer(2));
        clients.Until(() => guest.Get(static () => Own.IsGoldenGoat));
        ReplaceSilentMaster();

        // Army 1 catches the goat from army 2, but at first only the silent master knows about it.
        master.Run(static () => Own.SendGoldenGoatCollision(2, OwnId()));
        Assert.True(master.Get(static () => Own.IsGoldenGoat));
        ThawFormerMaster();

        clients.Until(() => !master.Get(IsMaster) && master.Get(State) == guest.Get(State));
        // Either the catch counts or it doesn't, and both are accepted. What must hold is that one
        // army is the goat and that the same army has the single point.
        Assert.Matches("1:1 2:0 goat 1 |1:0 2:1 goat 2 ", guest.Get(State));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_master_who_hangs_is_replaced_when_a_mission_or_a_pause_is_overdue(bool isMission)
    {
        if (isMission)
        {
            master.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
            clients.UntilAll(IsRunning);
        }
        clients.Freeze(master);
        // The guest's clocks are brought forward instead of waiting: the pause is started anew
        // with a length of 1, and the mission's end is set to the present.
        guest.Run(static () =>
        {
            Balancing.Instance.LiveMissionDelayBetweenMissions = 1;
            if (!IsRunning())
                Controller.StartNewRoundTimer(true);
            Controller.CurrentLiveMission.EndTimeStamp = Multiplayer.Client.Time;
        });

        clients.Until(() => guest.Get(static () => IsMaster() && IsRunning()));

        // An overdue mission is ended by the new master and leaves one result before the next
        // begins. An overdue pause leaves none.
        Assert.Equal(isMission ? 1 : 0, guest.Get(static () => Controller.GetLiveMissionResults().Count));
    }

    [Fact]
    public void A_pause_that_ran_out_under_a_silent_master_begins_again_for_everybody()
    {
        var third = clients.Start();
        clients.Until(() => third.Get(static () => IsInMenus() && GoOnline()));
        Play(third);
        clients.Freeze(master);
        // With their timers stopped, the two remaining games are in the state after a pause that
        // has run out without a new mission.
        foreach (var game in (IsolatedGame[])[guest, third])
            game.Run(static () => Controller.StopNextMissionTimer());

        clients.Close(master);

        clients.UntilAll(static () => CountPlayers() == 2 && Controller.IsCheckNextMissionStartTimerRunning);
        // Read in the game that came last, the time left must be that of a pause which has only
        // just begun.
        Assert.InRange(third.Get(static () => Controller.GetTimeTillNextLiveMission().TotalSeconds), 30, 40);
    }

    [Theory]
    [InlineData(GoldRush)]
    [InlineData(CampRace)]
    public void A_guest_decides_nothing_and_reports_only_what_his_own_army_can_get(LiveMissionType type)
    {
        master.Run(static type => Controller.SendOnLiveMissionStarted((LiveMissionType)type), (int)type);
        clients.UntilAll(IsRunning);
        if (type == CampRace)
        {
            // In the camp race the guest first earns a real point, so the expected score is 1 for
            // both types: here by a camp, in the gold rush by the one valid report below.
            Conquer(guest.Get(OwnId), 0);
            clients.UntilAll(static () => ScoreOf(2) == 1);
        }

        guest.Run(static () =>
        {
            var view = Controller.Object.GetRequired<NetworkView>();
            void Send(string method, params object[] arguments) => view.Call(method, CallTarget.Others, arguments);
            Send("ReceiveOnMissionFinished", 2);
            Send("ReceiveOnLiveMissionStarted", (byte)KillerKing);
            Send("ReceiveOnLiveMissionUpdate", (byte)None, 50, new byte[12]);
            // In the gold rush only the last pair may count. The others name a foreign army, far
            // too many points or a negative number.
            foreach (var (army, amount) in new[] { (1, 1), (2, 300), (2, -5), (2, 1) })
                Send("ReceiveOnLiveMissionPlayerPickupEvent", (byte)GoldRush, army, amount);
            // In the camp race none may count: a foreign army, an object that is no camp, a camp
            // that has already scored, and one that the army has not conquered.
            foreach (var (army, camp) in new[] { (1, CampId(0)), (2, view.ViewId), (2, CampId(0)), (2, CampId(1)) })
                Send("RequestOnLiveMissionCampRaceConquerEvent", (byte)CampRace, army, camp);
            // This is sent last and serves as a marker: once it is seen, the calls before it have
            // arrived too.
            Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["Done"] = true });
        });

        clients.UntilAll(static () => Multiplayer.Client.Room.Find(2)!.Properties.ContainsKey("Done"));
        // The space at the end belongs to the check. It keeps a score such as "2:10" from passing
        // for "2:1".
        Assert.StartsWith($"{type} 1:0 2:1 ", master.Get(State), StringComparison.Ordinal);
    }

    /// <summary>
    /// Plays a mission without a winner. Both waits matter: without the first, a game could be
    /// asked about the end before it has heard of the start.
    /// </summary>
    private void PlayMission()
    {
        master.Run(static () => Controller.SendOnLiveMissionStarted(GoldRush));
        clients.UntilAll(IsRunning);
        master.Run(static () => Controller.FinishLiveMission(LiveMission.Nobody));
        clients.UntilAll(static () => !IsRunning());
    }

    private static bool IsRunning() => Controller.IsMissionRunning;

    private static bool IsLastManStanding() => Controller.GetCurrentLiveMissionType() == LastManStanding;

    private static bool IsInMenus() => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen;

    private static void RespawnIfBeaten()
    {
        if (!Own.IsAlive())
            Own.Respawn(false, false);
    }

    /// <summary>
    /// All that must be equal in each game, as one text, such as "GoldRush 1:0 2:1 goat  0". Scores
    /// are sorted by army so that the table's order doesn't matter. Without a goat its id stays
    /// empty, and more than one goat throws.
    /// </summary>
    private static string State() =>
        $"{Controller.GetCurrentLiveMissionType()} "
        + string.Concat(
            Controller.GetCurrentLiveMissionScore().OrderBy(static s => s.Key).Select(static s => $"{s.Key}:{s.Value} ")
        )
        + $"goat {Armies.SingleOrDefault(static army => army.IsGoldenGoat)?.GetGroupID()} "
        + (Controller.CurrentLiveMission is LiveMissionGoldenGoat ? Controller.PreGoldenGoatBoidCount : 0);

    /// <summary>
    /// Needs at least one finished mission, as the last entry is read directly. The final word
    /// differs between games, since it tells whether the game's own army has won.
    /// </summary>
    private static string LastResult() =>
        Controller.GetLiveMissionResults()[^1] is var r ? $"{r.LiveMissionType} {r.WinnerId} {r.IsLocalWinner}" : "";

    /// <summary>The former master stays frozen, and does not know yet.</summary>
    private void ReplaceSilentMaster()
    {
        // A frozen game still runs what a test orders, so the former master can go on deciding
        // while the others don't hear him.
        clients.Freeze(master);
        clients.Until(() => guest.Get(IsMaster));
    }

    /// <summary>Waits until all that he has sent meanwhile has arrived.</summary>
    private void ThawFormerMaster()
    {
        // The marker is set while he is still frozen, so it follows his decisions. When each game
        // sees it on player 1, they have heard the rest as well.
        master.Run(static () => Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["Done"] = true }));
        clients.Thaw(master);
        clients.UntilAll(static () => Multiplayer.Client.Room.Find(1)!.Properties.ContainsKey("Done"));
    }

    /// <summary>A room without bots, in which two points win.</summary>
    private void Play(IsolatedGame game)
    {
        // Each game has its own balancing values, so they are set in each one, and before it
        // enters the match.
        game.Run(static () =>
        {
            Balancing.Instance.LiveMissionData.ForEach(static data => data.TargetValue = 2);
            Balancing.Instance.ConquerTimeMercenaryCamp = 1;
        });
        clients.Play(game, Code);
        game.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
    }

    /// <summary>The army scores a point: the first as a guest's, the second as the master's.</summary>
    private void Score(int armyId, int point)
    {
        (point == 0 ? guest : master).Run(
            static point =>
            {
                // Covers missions whose points are simply reported, such as the gold rush. Kills
                // and conquests are left out because they must really happen, and do so below on
                // the master.
                if (Controller.CurrentLiveMission is TargetMission and not (KillMission or LiveMissionCampRace))
                    Controller.SendOnLiveMissionPlayerPickupEvent(Controller.GetCurrentLiveMissionType(), OwnId(), 1);
            },
            point
        );
        // The number of the point also serves as the index of the camp, so the second point comes
        // from a camp that hasn't scored yet.
        if (master.Get(static () => Controller.CurrentLiveMission is LiveMissionCampRace))
            Conquer(armyId, point);
        master.Run(
            static armyId =>
            {
                // The first army that isn't the scorer serves as victim or as the goat that is
                // touched.
                var other = Armies.First(army => army.GetGroupID() != armyId);
                if (Controller.CurrentLiveMission is KillMission mission)
                    Kill(other, armyId, WeaponOf(mission.LiveMissionType));
                else if (Controller.CurrentLiveMission is LiveMissionGoldenGoat)
                    other.SendGoldenGoatCollision(other.GetGroupID(), armyId);
            },
            armyId
        );
        // The second point meets the target. The guest hears of it later than the master, so the
        // end is awaited in his game.
        if (point == 1)
            clients.Until(() => !guest.Get(IsRunning));
    }

    /// <summary>The army enters the camp, and has conquered it after a second.</summary>
    private void Conquer(int armyId, int camp)
    {
        // Contact is reported to the camp directly, without moving the army there. Time must still
        // pass before the camp is taken, so callers wait for the score.
        master.Run(
            static values =>
            {
                var swarm = Armies.First(army => army.GetGroupID() == values[0]).GetSwarms()[0];
                BattlefieldInfo
                    .Instance.GetAllCamps()[values[1]]
                    .ContactEntered(swarm.GetInChildren<WholeSwarmCollider>()!.Get<ContactShape>()!);
            },
            new[] { armyId, camp }
        );
    }
}
