/*
 * Measures skill cards in two worlds, one after the other. MeasureBattle first times each card's
 * first use, then lets all armies fight for several battles and reports the median second of the
 * last one. MeasureApart sets up armies with running skills but nothing to hit, and checks that a
 * second of frames allocates nothing. Both build their armies with Spawn and count quiet frames
 * with CountFramesWithoutAllocation.
 */
namespace Marchwyn.Tests.Speed;

using System.Diagnostics;
using System.Numerics;
using System.Runtime;
using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;

/// <summary>Times eight armies of 400 soldiers that use their skill cards whenever these are ready.</summary>
internal static class SkillBenchmark
{
    private const int Armies = 8,
        Soldiers = 400;
    private const int Warmup = 100,
        Rounds = 100;
    private const int WarmupBattles = 4;
    private const int FramesPerSecond = 25;

    private static readonly List<ActiveSkillType> Cards = SkillCardController.SkillList;

    /// <summary>Run it first in its process: a first use must not profit from an earlier one.</summary>
    public static void Run()
    {
        Report.Title("Eight armies of 400 soldiers with epic cards, without a window");
        MeasureBattle();
        MeasureApart();
    }

    private static void MeasureBattle()
    {
        using var world = ArmyBenchmark.OpenIsland(1);
        // Compiles methods ahead, so that the first uses below are not charged for compiling
        // these.
        CodeWarmUp.Run(world);
        var armies = Enumerable.Range(0, Armies).Select(Spawn).ToList();
        world.Advance(5);
        // Each card is tried once, by the same army on the same victim, in the order of Cards. The
        // battles must come later, since they use these cards too.
        var firstUses = Cards.ToDictionary(
            static card => card,
            card => TimeFirstUse(world, armies[0], armies[1], card)
        );
        Report.AtMost("the longest frame at a card's first use", firstUses.Values.Max(), 33, "0.0 ms");
        Report.Note(string.Join(", ", firstUses.Select(static use => $"{use.Key} {use.Value:0.0} ms")));
        // 200 s of play pass in two here, so the compiler's thread, whose time counts too, needs some more battles
        for (int i = 0; i < WarmupBattles; i++)
            Battle(world, armies);
        Report.AtMost("a second of play", Battle(world, armies), 10, "0.0 ms");
    }

    /// <summary>After a battle, armies stand in each other and on free soldiers; here nothing is in their reach.</summary>
    private static void MeasureApart()
    {
        using var world = ArmyBenchmark.OpenIsland(1);
        Scenes.FindByName("FreeSoldiers")!.SetActive(false); // the island has them
        Scenes.FindByName("Places")!.SetActive(false); // and its camps and shrines
        var armies = Enumerable.Range(0, Armies).Select(Spawn).ToList();
        StartSkills(world, armies);
        // With 25 frames, one that allocates already lowers the share to 0.96, short of the 1 that
        // is asked for.
        double share = (double)CountFramesWithoutAllocation(world) / FramesPerSecond;
        Report.AtLeast("steady frames that allocate nothing", share, 1);
    }

    private static SwarmGroupController Spawn(int i)
    {
        // Two rows of four, 64 apart: army 0 stands at (-96, -40), army 3 at (96, -40) and army 5
        // at (-32, 40).
        var position = new Vector2(i % 4 * 64 - 96, i < 4 ? -40 : 40);
        var army = ScriptedArmy.Spawn(i == 0 ? 1 : 100 + i, i == 0, Soldiers, position);
        ScriptedArmy.AddPooledSwarms(army);
        return army;
    }

    private static int EpicCard(ActiveSkillType type) => SkillCardController.Instance.GetEpicActiveSkillData(type).ID;

    /// <summary>
    /// Returns the longest of the 100 frames that follow the use, which are 4 s of play, so an
    /// effect that comes later counts as well. The use itself is part of frame 0, while handing out
    /// the card and the order to move are not timed.
    /// </summary>
    private static double TimeFirstUse(
        World world,
        SwarmGroupController user,
        SwarmGroupController victim,
        ActiveSkillType card
    )
    {
        user.RefreshSkillsForOtherPlayer(EpicCard(card), 0);
        user.MoveToPoint(victim.GetGroupCenter());
        double longest = 0;
        for (int frame = 0; frame < 4 * FramesPerSecond; frame++)
        {
            long start = Stopwatch.GetTimestamp();
            // A refused use would yield a low time that looks like a good result, so it stops the
            // benchmark.
            if (frame == 0 && !user.UseActiveSkill(card, victim.GetGroupCenter()))
                throw new InvalidOperationException($"{card} was not used");
            world.Advance(1.0 / FramesPerSecond);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return longest;
    }

    /// <summary>The median cost of a second, in milliseconds.</summary>
    private static double Battle(World world, List<SwarmGroupController> armies)
    {
        // Army i gets cards i and i + 3, counted round the list, so that the armies mix different
        // skills.
        for (int i = 0; i < Armies; i++)
            armies[i]
                .RefreshSkillsForOtherPlayer(EpicCard(Cards[i % Cards.Count]), EpicCard(Cards[(i + 3) % Cards.Count]));
        // The same seed in each battle gives the same sequence of random numbers.
        var random = new RandomNumbers(1);
        var costs = new List<double>();
        int uses = 0,
            quietFrames = 0;
        long compiled = 0;
        for (int round = -Warmup; round < Rounds; round++)
        {
            // Taken after the warm-up rounds, so that the note tells only of methods compiled
            // during the measured ones.
            if (round == 0)
                compiled = JitInfo.GetCompiledMethodCount();
            // Comes before the clock starts, as refilling belongs to the benchmark and not to
            // play.
            armies.ForEach(Refill);
            var start = System.Environment.CpuUsage.TotalTime; // CPU time, so that machine load doesn't count
            // The victim is drawn from all armies and can be the army itself. Sum runs through
            // every army at once, so all have acted before the first frame advances.
            int used = armies.Sum(army => Act(army, armies[random.Range(0, Armies)], random));
            int quiet = CountFramesWithoutAllocation(world);
            if (round < 0)
                continue;
            // One entry covers the orders and skill uses of all armies and the 25 frames after
            // them.
            costs.Add((System.Environment.CpuUsage.TotalTime - start).TotalMilliseconds);
            (uses, quietFrames) = (uses + used, quietFrames + quiet);
        }
        costs.Sort();
        Report.Note(
            $"{costs[Rounds / 2]:0.0} ms for a second (median of {Rounds}), {costs[^1]:0.0} in the worst one; "
                + $"{uses} uses; {100.0 * quietFrames / (Rounds * FramesPerSecond):0} of 100 frames allocated nothing; "
                + $"{JitInfo.GetCompiledMethodCount() - compiled} methods compiled meanwhile"
        );
        return costs[Rounds / 2];
    }

    /// <summary>Shields circle, boosts run and volleys fly, but nothing starts, hits or ends.</summary>
    private static void StartSkills(World world, List<SwarmGroupController> armies)
    {
        // The armies stop before the 30 s pass and stay stopped, so that none walks into another's
        // reach. The last 0.6 s let the skills get past their start before frames are counted.
        foreach (var swarm in armies.SelectMany(static army => army.GetSwarms()))
            swarm.CanMoveSwarm = false;
        world.Advance(30);
        foreach (var army in armies)
        foreach (
            var card in (ActiveSkillType[])[ActiveSkillType.Schild, ActiveSkillType.Speed, ActiveSkillType.RangeAttack]
        )
        {
            army.InitSkill(SkillCardController.Instance.GetActiveSkillData(card));
            army.UseActiveSkill(card, armies[0].GetGroupCenter());
        }
        world.Advance(0.6);
    }

    /// <summary>Keeps the army at full size, so that nobody dies.</summary>
    private static void Refill(SwarmGroupController army)
    {
        foreach (var swarm in army.GetSwarms())
        {
            // Whole numbers only: three swarms get 133 soldiers each, 399 in all.
            swarm.BoidCount = Soldiers / army.GetSwarmCount();
            swarm.CheckVisibleBoidCount(true);
        }
    }

    /// <summary>
    /// Orders a march in about one of four calls and tries every skill each time. The result counts
    /// the skills whose use succeeded; the others are simply tried again in a later round.
    /// </summary>
    private static int Act(SwarmGroupController army, SwarmGroupController victim, RandomNumbers random)
    {
        if (random.Value < 0.25f)
            army.MoveToPoint(new Vector3(random.Range(-100f, 100f), 0, random.Range(-100f, 100f)));
        // Count runs over a copy, so the army's own collection may change while skills are used.
        return army.GetActiveSkills().ToArray().Count(skill => skill.UseSkill(victim.GetGroupCenter()));
    }

    private static int CountFramesWithoutAllocation(World world)
    {
        int count = 0;
        for (int frame = 0; frame < FramesPerSecond; frame++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            world.Advance(1.0 / FramesPerSecond);
            // Sees only what this thread allocates, and a single byte is enough to disqualify a
            // frame.
            count += GC.GetAllocatedBytesForCurrentThread() == bytes ? 1 : 0;
        }
        return count;
    }
}
