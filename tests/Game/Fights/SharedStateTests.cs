/*
 * Plays two or three separate games against one live server and compares what they hold about the
 * same armies. Ann opens the room with one bot army of 60 soldiers, JoinLate brings in the others,
 * and SpawnBen gives Ben an army of ten. Code handed to a game runs against that game's own
 * statics, so the lambdas are static, take their values as arguments and mostly answer with short
 * texts. Between the steps, Deliver and Expect run tiny frames until a message has arrived, while
 * Play moves the clock of a single game.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.SwarmLogic.SwarmController;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>
/// All clients agree on counts, protections and deaths. Ann is the first master. The clocks of the games and of their room
/// only run where a test advances them, so while it waits for a message no protection expires, and nobody loses his role.
/// </summary>
public sealed class SharedStateTests : IAsyncLifetime
{
    /// <summary>
    /// The ids follow the order of joining: Ann creates the room, Ben enters next and Cid last. A
    /// player's id is also the group id of his army and the Actor in his leaderboard row, so
    /// another joining order breaks these lookups.
    /// </summary>
    private const int AnnId = 1;
    private const int BenId = 2;
    private const int CidId = 3;

    /// <summary>
    /// Every game counts in its own copy, through the handler that EmptyArena adds. Nothing resets
    /// it, so a test compares the total since that game was set up.
    /// </summary>
    private static int deaths;

    private readonly IsolatedGame ann = new();
    private readonly IsolatedGame ben = new();
    /// <summary>
    /// The games that get frames by default and are disposed at the end. Ann must stay first,
    /// because AnnLeaves skips one entry to reach the others.
    /// </summary>
    private readonly List<IsolatedGame> games = [];
    private LiveServer server = null!; // set before each test

    /// <summary>
    /// Single throws when a game knows no bot army or several, so this can be read in a joiner's
    /// game once JoinLate has seen a living army there.
    /// </summary>
    private static SwarmGroupController Bot =>
        SwarmsController.Instance.GetAllSwarmGroups().Single(static army => !army.IsPlayerGroup());

    // he has spawned
    private static SwarmGroupController BensArmy => SwarmsController.Instance.GetSwarmGroupByID(BenId)!;

    private static PlayerScore BensRow =>
        LeaderboardController.Instance.GetCurrentLeaderboard().Single(static row => row.Key.Actor == BenId).Value;

    /// <summary>
    /// The server comes first because the room needs its port, and EmptyArena precedes CreateBots
    /// so that the 60 soldiers placed here are the sole bot army.
    /// </summary>
    public async ValueTask InitializeAsync()
    {
        server = await StartServerAsync();
        games.Add(ann);
        CreateRoom(ann, server.Port);
        ann.Run(EmptyArena);
        ann.Run(static () => UnitCreator.Instance.CreateBots(1, new Vector3(44, 0, 1), 60, 0, 0, 0, false));
    }

    public ValueTask DisposeAsync()
    {
        Leave([.. games]);
        games.ForEach(static game => game.Dispose());
        return server.DisposeAsync();
    }

    [Theory]
    [InlineData("start", "Invincible")]
    [InlineData("hit", "Invincible")]
    [InlineData("shield", "Invincible by shield")]
    [InlineData("star", "PowerStar")]
    public void A_late_joiner_learns_of_a_protection_and_ends_it_on_time_as_master(string cause, string state)
    {
        // For "start" this changes nothing: the bot is still protected from its own spawn.
        ann.Run(Protect, cause);
        // Spends most of a ten-second protection before Ben joins. He must then learn the time
        // that is left: 7 + 2.5 = 9.5 seconds is still protected, 10.5 is not. Had his copy
        // started again at ten, the last assertion would fail. The protection after a hit is
        // shorter, ending between 2.5 and 3.5 seconds, so nothing is spent on it.
        Play(ann, cause == "hit" ? 0 : 7);

        JoinLate(ben);
        Expect(ben, static () => Describe(Bot), $"60 {state}");
        AnnLeaves();
        // From here on no message from Ann can end the protection; Ben's own clock has to do it.
        Assert.True(ben.Get(static () => Bot.IsOwner()));

        Play(ben, 2.5);
        Assert.Equal($"60 {state}", ben.Get(static () => Describe(Bot)));
        Play(ben, 1);
        Assert.Equal("60 Normal", ben.Get(static () => Describe(Bot)));
    }

    [Fact]
    public void The_master_protects_another_player_at_the_start_and_after_a_respawn()
    {
        JoinLate(ben);
        SpawnBen();
        // The first pass covers the spawn, the second the respawn at the end of the first.
        for (int life = 0; life < 2; life++)
        {
            ExpectOnBoth(static () => Describe(BensArmy), "10 Invincible");
            // Ben's clock stands still in this test, so his copy can turn to Normal solely through
            // word from Ann.
            Play(ann, 9.5);
            Assert.Equal("10 Invincible", ann.Get(static () => Describe(BensArmy)));
            Play(ann, 1);
            ExpectOnBoth(static () => Describe(BensArmy), "10 Normal");

            ann.Run(static () => AttackBen(10));
            // Ten damage takes the whole army. Without swarms, Describe joins nothing and gives an
            // empty text.
            ExpectOnBoth(static () => Describe(BensArmy), "");
            // Ben may respawn once his own game has counted this death: one in the first pass, two
            // in the second.
            Deliver(() => ben.Get(static () => deaths) > life);
            ben.Run(static () => BensArmy.Respawn(false, false));
        }
    }

    [Fact]
    public void The_losers_count_arrives_with_the_fight()
    {
        JoinLate(ben);
        SpawnBen();

        ann.Run(static () => AttackBen(4));

        // Four soldiers change sides: 10 - 4 = 6 and 60 + 4 = 64. Both numbers stand in one text,
        // so they have to be right at the same moment.
        Expect(ben, static () => $"{BensArmy.GetGroupBoidCount()} and {Bot.GetGroupBoidCount()}", "6 and 64");
    }

    [Fact]
    public void Everybody_sees_the_soldiers_that_an_army_has_won()
    {
        JoinLate(ben);
        SpawnBen();

        ann.Run(static () => Fight(BensArmy, Bot, 15));
        // The counts are 10 + 15 = 25 and 60 - 15 = 45. The number of drawn boids differs from the
        // count, so it is compared separately.
        ExpectOnBoth(
            static () => $"{DescribeDrawn(BensArmy)}, {DescribeDrawn(Bot)}",
            "33 boids for 25, 51 boids for 45"
        );

        foreach (var game in new[] { ben, ann }) // an army reaches free soldiers on its owner's client first
            game.Run(static () => BensArmy.GetSwarms()[0].AddBoidsFromMercenary(5, new Vector3[5], false, false));
        // Both games ran the pick-up of five, yet the army grows from 25 to 30 and not to 35.
        ExpectOnBoth(static () => DescribeDrawn(BensArmy), "37 boids for 30");
    }

    [Fact]
    public void A_guest_sees_at_once_who_has_become_stronger()
    {
        JoinLate(ben);
        SpawnBen();
        // Ben sees an equal bot in white, a stronger one in red and a weaker one in green.
        foreach (var (bots, bens, color) in new[] { (10, 10, Color.White), (60, 10, Color.Red), (60, 90, Color.Green) })
        {
            ann.Run(static bots => Bot.GetSwarms()[0].BoidCount = bots, bots);
            ann.Run(static bens => BensArmy.GetSwarms()[0].BoidCount = bens, bens);

            Expect(ben, static () => $"{Bot.GetGroupBoidCount()} {BensArmy.GetGroupBoidCount()}", $"{bots} {bens}");
            // No frames run between the wait for the counts and this check, so the colour has to
            // change together with them.
            Assert.Equal($"{color}", ben.Get(static () => $"{Bot.GroupColor}"));
        }
    }

    [Fact]
    public void Two_masters_who_decide_at_once_end_with_one_state()
    {
        JoinLate(ben);
        SpawnBen();
        HandOverUnnoticed();

        ben.Run(static () => Bot.GetSwarms()[0].AddBoidsFromMercenary(5, [Vector3.Zero], true, false));
        // Ann still takes herself for the master and reaches 60 + 9 = 69, while Ben has 60 + 5 =
        // 65. The count of the real master, Ben, has to win in both games.
        ann.Run(static () => Bot.GetSwarms()[0].AddBoidsFromMercenary(9, [Vector3.Zero], true, false));

        ExpectOnBoth(static () => $"{Bot.GetGroupBoidCount()}", "65");
    }

    [Fact]
    public void A_joiner_who_is_appointed_at_once_takes_the_state_from_the_old_master()
    {
        ann.Run(static () => Bot.GetSwarms()[0].BoidCount = 70);
        // Ben becomes master the moment he enters, before he can know the bot's 70 soldiers. He
        // must still accept them from Ann instead of spreading a count of his own.
        ann.Run(static () =>
            Multiplayer.Client.PlayerJoined += static player => Multiplayer.Client.AppointMaster(player)
        );

        JoinLate(ben);

        ExpectOnBoth(static () => $"{Bot.GetGroupBoidCount()}", "70");
    }

    [Fact]
    public void A_former_masters_late_answer_to_a_joiner_is_corrected()
    {
        var cid = new IsolatedGame();
        JoinLate(ben);
        JoinLate(cid);
        HandOverUnnoticed();
        ben.Run(static () => Bot.GetSwarms()[0].BoidCount = 65);
        // Ann gets no frames here, so she learns neither of the handover nor of the 65 and still
        // holds 60.
        Deliver(() => cid.Get(static () => Bot.GetGroupBoidCount()) == 65, [ben, cid]);

        // Sends Cid the outdated state, after he has already received the right one.
        ann.Run(static () => Bot.RequestOnGroupUpdateForNewPlayer(CidId));
        AnnLeaves();

        Expect(cid, static () => $"{Bot.GetGroupBoidCount()}", "65");
    }

    [Fact]
    public void A_kill_that_both_masters_decide_is_scored_once()
    {
        JoinLate(ben);
        SpawnBen();
        HandOverUnnoticed();

        ben.Run(KillBot);
        ann.Run(KillBot);
        // Waits until Ann's version of the kill has reached Ben, so that a second score would
        // show.
        AnnLeaves();

        // a tenth of a point for each of the bot's 60 soldiers, and 10 for the kill
        Expect(ben, static () => $"{deaths} death, {BensRow.Kills} kill, {BensRow.Score}", "1 death, 1 kill, 16");
    }

    [Fact]
    public void An_army_that_falls_during_a_handover_dies_once()
    {
        JoinLate(ben);
        SpawnBen();
        HandOverUnnoticed();

        ann.Run(static () => AttackBen(10));
        Deliver(() => ben.Get(static () => deaths > 0));

        // this hit travels behind all that Ben has sent about the death
        ben.Run(static () => Bot.GetSwarms()[0].BoidCount = 50);
        ben.Run(static () => Bot.SendHitByAttack(Bot.GetSwarms()[0].GetSwarmId(), BenId, 1, HitByType.Bomb));
        // One hit takes the bot from 50 to 49. Seeing 49 in both games proves that the earlier
        // messages about the death have arrived, so the next check does not come too early.
        ExpectOnBoth(static () => $"{Bot.GetGroupBoidCount()}", "49");
        ExpectOnBoth(static () => $"{deaths} {BensRow.Deaths}", "1 1");
    }

    [Fact]
    public void A_new_master_announces_a_death_that_the_old_one_left_unsent()
    {
        JoinLate(ben);
        SpawnBen();

        // Calls the view directly and leaves within the same run, so Ben hears that the swarm is
        // gone but gets no announcement of the death from Ann. As the new master he has to raise
        // it himself.
        ann.Run(static () =>
        {
            int swarmId = BensArmy.GetSwarms()[0].GetSwarmId();
            var view = BensArmy.Object.GetRequired<NetworkView>();
            view.Call("RequestDeactivateSwarm", Rooms.Protocol.CallTarget.Others, swarmId, (byte)0, (byte)0, (byte)0);
            Multiplayer.Client.LeaveRoom();
        });

        Expect(ben, static () => $"{deaths}", "1");
    }

    [Fact]
    public void A_death_that_arrives_after_the_respawn_does_not_block_the_masters_state()
    {
        JoinLate(ben);
        SpawnBen();

        // The call goes to the others alone, so in Ann's game the army lives on and gets 15
        // soldiers. Ben receives the death first and the count behind it, and must apply both.
        ann.Run(static () =>
        {
            var view = BensArmy.Object.GetRequired<NetworkView>();
            view.Call("RequestDestroyOnMerge", Rooms.Protocol.CallTarget.Others, BenId, Vector2.Zero, (byte)0, (byte)0);
            BensArmy.GetSwarms()[0].BoidCount = 15;
        });

        Expect(ben, static () => $"{deaths} {BensArmy.GetGroupBoidCount()}", "1 15");
    }

    /// <summary>
    /// Run it once per game: a second call would add the handler again and double the deaths.
    /// </summary>
    private static void EmptyArena()
    {
        SwarmSpawnController.Instance.SpawnBots = false;
        Scenes.FindByName("FreeSoldiers")!.SetActive(false); // the arena has them
        SwarmGroupController.OnPlayerKilled += static (_, _, _, _) => deaths++;
    }

    private static void Protect(string cause)
    {
        var swarm = Bot.GetSwarms()[0];
        if (cause == "hit")
            swarm.StartFight(true, false, FightType.Direct);
        else if (cause == "shield")
            swarm.SetInvincibleByProtectiveShield(10);
        else if (cause == "star")
            swarm.SetPowerStar(10);
    }

    private static void AttackBen(int damage) => Fight(Bot, BensArmy, damage);

    /// <summary>
    /// Kills while the bot has its initial 60 soldiers, since the damage equals the whole army.
    /// </summary>
    private static void KillBot() => Fight(BensArmy, Bot, 60);

    /// <summary>
    /// Decides a fight in the calling game without moving anybody; the damage leaves the loser and
    /// joins the winner. Both armies need a living swarm, as the first one is taken.
    /// </summary>
    private static void Fight(SwarmGroupController winner, SwarmGroupController loser, int damage) =>
        winner.SendFightSwarms(
            winner.GetSwarms()[0].GetSwarmId(),
            loser.GetSwarms()[0].GetSwarmId(),
            false,
            damage,
            FightType.Direct
        );

    private static string Describe(SwarmGroupController army) =>
        string.Join(
            ", ",
            army.GetSwarms()
                .Select(static swarm =>
                    $"{swarm.BoidCount} {swarm.CurrentSubSwarmState}"
                    + (swarm.IsInvincibleWithProtectiveShield ? " by shield" : "")
                )
        );

    private static string DescribeDrawn(SwarmGroupController army) =>
        $"{army.GetSwarms()[0].GetBoids().Count} boids for {army.GetGroupBoidCount()}";

    private static void Play(IsolatedGame game, double seconds) =>
        game.Run(static seconds => World.Current.Advance(seconds), seconds);

    private void JoinLate(IsolatedGame game)
    {
        games.Add(game);
        Join(game, server.Port, [game]);
        game.Run(EmptyArena);
        // Waits for a living army, because the tests read Bot right afterwards.
        Deliver(() => game.Get(static () => SwarmsController.Instance.GetAllSwarmGroups().Exists(IsAlive)));
    }

    private void SpawnBen()
    {
        ben.Run(static () => UnitCreator.Instance.CreatePlayer());
        // Two are the bot's army and Ben's. The wait is on Ann's side because the tests go on to
        // use his army in her game.
        Deliver(() => ann.Get(static () => SwarmsController.Instance.GetAllSwarmGroups().Count(IsAlive)) == 2);
    }

    private static bool IsAlive(SwarmGroupController army) => army.IsAlive();

    /// <summary>Ben becomes the master, and Ann has not heard of it yet.</summary>
    private void HandOverUnnoticed()
    {
        ann.Run(static () => NetworkController.Instance.SwitchMasterClient());
        // Gives frames to Ben alone. A frame in Ann's game could deliver the news to her, so a
        // test must let her act before it runs her again.
        Deliver(() => ben.Get(static () => Multiplayer.Client.IsMaster), [ben]);
    }

    /// <summary>Returns when the others have received all that she sent.</summary>
    private void AnnLeaves()
    {
        ann.Run(static () => Multiplayer.Client.LeaveRoom());
        Deliver(() =>
            games.Skip(1).All(static game => game.Get(static () => Multiplayer.Client.Room.Find(AnnId) is null))
        );
    }

    private void ExpectOnBoth(Func<string> view, string expected)
    {
        Expect(ann, view, expected);
        Expect(ben, view, expected);
    }

    private void Expect(IsolatedGame game, Func<string> view, string expected)
    {
        // The result is ignored on purpose: after a timeout, the assertion below shows the actual
        // text.
        TryDeliver(() => game.Get(view) == expected, games);
        Assert.Equal(expected, game.Get(view));
    }

    private void Deliver(Func<bool> condition, List<IsolatedGame>? running = null) =>
        Assert.True(TryDeliver(condition, running ?? games), "the message did not arrive");

    /// <summary>Runs frames that take next to no game time.</summary>
    private static bool TryDeliver(Func<bool> condition, List<IsolatedGame> running) =>
        SpinWait.SpinUntil(
            () =>
            {
                // Even 10,000 such frames add up to a hundredth of a second, too little to disturb
                // the half-second margins around a protection's end.
                foreach (var game in running)
                    game.Run(static () => World.Current.Frame(1e-6));
                Thread.Sleep(1);
                // Checked after the frames, so at least one round runs even if the condition
                // already holds.
                return condition();
            },
            Patience.Limit
        );
}
