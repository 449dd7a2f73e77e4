/*
 * Lets armies loose in a simulated battlefield and checks how bots hunt, flee, take camps, avoid a
 * bomb and think without allocating. xUnit builds a new instance per test, so each has its own
 * arena until Dispose. A test places armies, steps time with arena.Advance, then reads positions,
 * AI states or counters filled by static events. Advance without an argument is one step, and 25
 * steps make a second; an argument is in seconds. Armies from CreateBot decide for themselves,
 * while those taken straight from the arena are steered by the test.
 */
namespace Marchwyn.Tests.Game.Bots;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.AI;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class BotTests : IDisposable
{
    /// <summary>No bot stands still for longer.</summary>
    private const int MaxStandingSeconds = 25;

    private readonly TestArena arena = new();

    public BotTests()
    {
        TimeController.Instance.IsGameRunning = true;
        // these tests are about movement, so the bots get no cards
        Balancing.Instance.LiveMissionAiSkillCardSets.Clear();
    }

    public void Dispose() => arena.Dispose();

    /// <summary>
    /// The prey runs down the line x = 40 from z = 45 towards -120, and the hunter starts about 67
    /// away at x = -10. To win a fight within the loop's five seconds it must head for a point in
    /// front of the prey.
    /// </summary>
    [Fact]
    public void A_weaker_army_in_sight_is_cut_off_on_its_way()
    {
        Scenes.FindByName("Places")!.SetActive(false); // a camp may tempt the hunter more
        var hunter = CreateBot(60, new Vector2(-10, 0), AiStrength.VeryHard);
        hunter.AiVision!.BotDifficulty.SkillSet.Smartness = 1; // a bot has it
        var prey = arena.SpawnBotArmy(10, new Vector2(40, 45));
        TestArena.EndProtection(prey);
        int fights = 0;
        SwarmGroupController.OnSwarmWonFight += (winner, _) => fights += winner.ParentGroup == hunter ? 1 : 0;

        // the target is faster: a bot that only chases it comes too late
        prey.MoveToPoint(new Vector3(40, 0, -120));
        for (int i = 0; i < 5 * 25 && fights == 0; i++)
            arena.Advance();

        Assert.True(fights > 0, $"the hunter is at {hunter.GetGroupCenter()}, its prey at {prey.GetGroupCenter()}");
    }

    [Fact]
    public void A_stronger_army_is_fled_from()
    {
        var bot = CreateBot(10, Vector2.Zero, AiStrength.VeryHard);
        var strong = arena.SpawnBotArmy(60, new Vector2(60, 0));
        bool hasFled = false;
        for (int i = 0; i < 12 * 25; i++)
        {
            if (i % 10 == 0)
                strong.MoveToPoint(bot.GetGroupCenter());
            arena.Advance();
            // Checked after each step, so a lost soldier fails the test at once and not after the
            // 12 seconds.
            Assert.Equal(10, bot.GetGroupBoidCount());
            hasFled |= bot.AiVision!.AiState == AiStates.Flee;
        }
        Assert.True(hasFled);
        Assert.True(Vector3.Distance(bot.GetGroupCenter(), strong.GetGroupCenter()) > 25, "they are as near as can be");
    }

    /// <summary>
    /// The giant starts 60 away from the bot on both axes, on the side of the open field. Running
    /// straight away from it would end in the corner, so the bot has to slip past within reach of
    /// 350 soldiers.
    /// </summary>
    [Fact]
    public void A_quick_army_gets_out_of_a_corner_past_a_slow_one()
    {
        var bot = CreateBot(10, new Vector2(-100, -95), AiStrength.VeryHard);
        var giant = arena.SpawnBotArmy(350, new Vector2(-40, -35));
        for (int i = 0; i < 30 * 25; i++)
        {
            if (i % 10 == 0)
                giant.MoveToPoint(bot.GetGroupCenter());
            arena.Advance();
            // it may take a camp on its way
            Assert.True(bot.GetGroupBoidCount() >= 10, $"it was caught at {bot.GetGroupCenter()}");
        }
    }

    [Fact]
    public void A_small_army_takes_the_camp_that_it_sees_and_goes_on()
    {
        var camp = BattlefieldInfo.Instance.GetAllCamps()[0];
        var bot = CreateBot(10, new Vector2(camp.Object.Position.X + 30, camp.Object.Position.Z), AiStrength.Medium);
        // A gain and a loss both end this loop, as do 120 seconds. The next check tells them
        // apart: 15 means that the camp added five soldiers.
        for (int i = 0; i < 120 * 25 && bot.GetGroupBoidCount() == 10; i++)
            arena.Advance();
        Assert.Equal(15, bot.GetGroupBoidCount());

        arena.Advance(10);
        Assert.True(Vector3.Distance(bot.GetGroupCenter(), camp.Object.Position) > 20, "it stays in the empty camp");
    }

    /// <summary>
    /// The bomb is dropped at x = 55, midway on the straight line from 20 to 90, so the direct way
    /// would cross it.
    /// </summary>
    [Fact]
    public void A_bots_way_leads_around_its_own_bomb()
    {
        var bot = arena.SpawnBotArmy(10, new Vector2(20, -50));
        TestArena.EndProtection(bot);
        var target = new Vector3(90, 0, -50);
        bool isExploded = false;
        BombImpactZone.OnBombExploded += (_, _) => isExploded = true;
        bot.StartDropBomb(new Vector3(55, 0, -50));
        arena.Advance(3);
        var task = new ActionFindClearPath();
        for (int i = 0; i < 30 && Vector3.Distance(bot.GetGroupCenter(), target) > 10; i++)
        {
            bot.MoveToPoint(task.FindWaypoint(bot, target)!.Value); // it is not there yet
            arena.Advance(0.4);
        }
        Assert.InRange(Vector3.Distance(bot.GetGroupCenter(), target), 0, 10);
        Assert.False(isExploded);
    }

    [Fact]
    public void Nobody_gets_stuck_or_talks_too_much_in_ten_minutes_of_eight_bots()
    {
        var bots = Enumerable
            .Range(0, 8)
            .Select(i => CreateBot(10 + 4 * i, new Vector2(i % 4 * 60 - 90, i < 4 ? -50 : 50), (AiStrength)(i % 5)))
            .ToList();
        // The handler below throws on an id that isn't in here, so the test counts on move orders
        // coming from these eight groups.
        var orders = bots.ToDictionary(static bot => bot.GetGroupID(), static _ => 0);
        // The first position lies far outside the field, so the first check sees each bot as moved
        // and stores its real place and time.
        var lastMoves = bots.ToDictionary(static bot => bot, static _ => (Position: new Vector3(1000), Since: 0f));
        int fights = 0;
        SwarmGroupController.OnNewSwarmGroupMoveOrder += (id, _) => orders[id]++;
        SwarmGroupController.OnSwarmWonFight += (_, _) => fights++;

        for (int i = 0; i < 600 * 25; i++)
        {
            arena.Advance();
            foreach (var bot in bots)
            {
                // The stored point is replaced when the bot is more than 3 away from it. A bot
                // that circles closer than that counts as standing, and its time runs on. A dead
                // bot is stored anew in each step, so it can't fail.
                var (position, since) = lastMoves[bot];
                if (!bot.IsAlive() || Vector3.Distance(bot.GetGroupCenter(), position) > 3)
                    lastMoves[bot] = (bot.GetGroupCenter(), Time.Now);
                else
                    Assert.True(Time.Now - since < MaxStandingSeconds, $"{bot.Name} doesn't get away from {position}");
            }
        }

        Assert.All(orders, static pair => Assert.InRange(pair.Value, 60, 450));
        Assert.InRange(fights, 50, 200);
    }

    /// <summary>
    /// The controller is switched off and ticked by hand between two readings of this thread's
    /// allocated bytes. The strings of Describe are built outside the two readings, so they don't
    /// count as garbage.
    /// </summary>
    [Fact]
    public void A_bot_that_is_on_its_way_thinks_without_garbage()
    {
        var bots = Enumerable
            .Range(0, 7)
            .Select(i => CreateBot(10, new Vector2(i * 30 - 90, i % 2 * 80 - 40), AiStrength.VeryHard))
            .ToList();
        arena.Advance(13); // until each has looked for cards
        AiController.Instance.IsEnabled = false;
        int orders = 0,
            ticks = 0,
            ticksWithGarbage = 0;
        SwarmGroupController.OnNewSwarmGroupMoveOrder += (_, _) => orders++;
        PowerUpManager.OnPowerUpUsed += (_, _, _) => orders++;
        for (int i = 0; i < 200; i++)
        {
            arena.Advance();
            int before = orders;
            var states = bots.ConvertAll(Describe);
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            AiController.Instance.CheckTickBehaviourTrees();
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            if (orders > before || !bots.ConvertAll(Describe).SequenceEqual(states))
                continue;
            ticks++;
            ticksWithGarbage += bytes > 0 ? 1 : 0;
        }
        // With too few quiet ticks the share below would say little. Its limit is a whole-number
        // division: of 155 quiet ticks, at most 14 may leave garbage.
        Assert.True(ticks > 100, $"only {ticks} ticks were quiet");
        // lists still grow to their size, and the JIT compiler's allocations are sometimes charged to the thread
        Assert.True(ticksWithGarbage < ticks / 10, $"{ticksWithGarbage} of {ticks} ticks left garbage");

        // using or changing a card is an event too
        static string Describe(SwarmGroupController bot) =>
            $"{bot.AiVision!.AiState} {bot.GetCurrentSwarmState()} {bot.GetActiveHeroSkill()?.SkillState} "
            + string.Join(' ', bot.GetActiveSkills().Select(skill => $"{skill.GetType().Name} {skill.SkillState}"));
    }

    /// <summary>
    /// The search starts at the given index and takes the next used tree. From 0 it passes over the
    /// unused tree and ticks 1, so 3 is next; from 2 it ticks 3, and the next index wraps around to
    /// 1. Without a used tree the result is false.
    /// </summary>
    [Fact]
    public void Used_trees_are_ticked_in_turn()
    {
        var controller = AiController.Instance;
        var pool = controller.CreateNewBehaviourTreePoolOfType(4, AiBehaviourTreeType.MainAi);
        Assert.False(controller.TickBehaviorTreeAtIndex(pool, 0));

        pool[1].IsUsed = pool[3].IsUsed = true;
        Assert.True(controller.TickBehaviorTreeAtIndex(pool, 0));
        Assert.Equal(3, controller.GetNextTickIndex(pool));
        Assert.True(controller.TickBehaviorTreeAtIndex(pool, 2));
        Assert.Equal(1, controller.GetNextTickIndex(pool));

        AiController.EmptyBehaviourTreePool(pool);
        Assert.Empty(pool);
    }

    /// <summary>
    /// The strength is set before the AI is switched on, so that the bot doesn't begin with another
    /// one.
    /// </summary>
    private SwarmGroupController CreateBot(int soldiers, Vector2 position, AiStrength strength)
    {
        var army = arena.SpawnBotArmy(soldiers, position);
        TestArena.EndProtection(army);
        army.UpdateBotDifficulty(strength);
        army.SetAI(true);
        return army;
    }
}
