/*
 * Plays ten simulated minutes of AI armies on each league arena and reports how they fared. Run
 * opens a fresh world per island, builds a match in it, calls Step until Minutes reaches the limit
 * and prints Describe. A step ticks the AI, advances the world by one time step and lets each
 * BotStats sample its army. Orders, fights and kills arrive in between through the static events
 * that the constructor subscribes to, so the world must be open before a match is built.
 */
namespace Marchwyn.Tests.Speed;

using System.Diagnostics;
using System.Text;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;

/// <summary>
/// Simulates a match of eight bots and reports their targets, fights, distance walked and where they get stuck.
/// </summary>
internal sealed class BotMatch
{
    /// <summary>
    /// The bots get the IDs 900 to 907, by which Find leads an event back to its statistics.
    /// </summary>
    private const int FirstId = 900;
    private const float RoundMinutes = 10,
        StepsPerSecond = 1 / Time.Step;

    private static readonly int[] Soldiers = [10, 10, 10, 10, 10, 10, 10, 10];

    private readonly World world;
    private int steps,
        fightsWon,
        kills;
    private TimeSpan aiTime;
    private readonly StringBuilder sizes = new();
    private long idleAllocatedBytes;

    public BotMatch(World world)
    {
        this.world = world;
        TimeController.Instance.IsGameRunning = true;
        var positions = Scenes
            .FindAllByTag("SpawnPoint")
            .ConvertAll(static position => Helpers.Vector3ToVector2(position.Position));
        // Bot i takes spawn point 2i, so the island needs at least 15 of them. The strengths
        // repeat after five: bots 0 to 4 get the values 0 to 4, bots 5 to 7 get 0 to 2.
        for (int i = 0; i < Soldiers.Length; i++)
        {
            var army = ScriptedArmy.Spawn(FirstId + i, false, Soldiers[i], positions[i * 2]);
            army.UpdateBotDifficulty((AiStrength)(i % 5));
            army.SetAI(true);
            Bots.Add(new BotStats(army));
        }
        AiController.Instance.IsEnabled = false; // this class ticks it instead
        SwarmGroupController.OnSwarmWonFight += (_, _) => fightsWon++;
        SwarmGroupController.OnNewSwarmGroupMoveOrder += (id, _) => Find(id)!.Orders++; // only bots are here
        SwarmGroupController.OnPlayerKilled += (victim, killer, _, _) =>
        {
            kills++;
            Find(victim)!.Deaths++; // only bots are here
            if (Find(killer) is { } winner)
                winner.Kills++;
        };
    }

    public List<BotStats> Bots { get; } = [];

    /// <summary>
    /// Simulated time, not real time: it grows only as Step counts, so the rates in the report
    /// don't depend on the machine's speed.
    /// </summary>
    private float Minutes => steps / (60 * StepsPerSecond);

    public static void Run()
    {
        foreach (string island in Arenas.LeagueArenas)
        {
            using var world = ArmyBenchmark.OpenIsland(1, island);
            var match = new BotMatch(world);
            while (match.Minutes < RoundMinutes)
                match.Step();
            Report.Title($"{RoundMinutes} minutes of eight bots on {island}");
            Report.Note(match.Describe());
        }
    }

    public void Step()
    {
        TickAi();
        world.Advance(Time.Step);
        foreach (var bot in Bots)
            bot.Sample();
        // The count goes up before the test, so the row shows the minutes including this step, and
        // the first row comes after two minutes rather than at the start.
        if (++steps % (2 * 60 * StepsPerSecond) == 0)
            sizes.AppendLine(
                $"  {Minutes, 2:0} min "
                    + string.Join(' ', Bots.Select(static bot => $"{bot.Army.GetGroupBoidCount(), 4}"))
            );
    }

    /// <summary>Ticks the AI as its controller does each step, and measures it.</summary>
    private void TickAi()
    {
        int ordersBefore = Bots.Sum(static bot => bot.Orders);
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        AiController.Instance.CheckTickBehaviourTrees();
        aiTime += Stopwatch.GetElapsedTime(start);
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        // Bytes count only if no bot gave an order during this tick, since they should show what
        // mere thinking allocates.
        if (Bots.Sum(static bot => bot.Orders) == ordersBefore)
            idleAllocatedBytes += bytes;
    }

    private string Describe()
    {
        var text = new StringBuilder();
        text.AppendLine(
            $"{fightsWon / Minutes:0.0} blows and {kills / Minutes:0.0} defeats a minute, "
                + $"{aiTime.TotalMicroseconds / steps:0.0} µs a step for the AI, "
                + $"{idleAllocatedBytes} bytes allocated without an order"
        );
        text.Append(sizes);
        text.AppendLine(
            "  army strength soldiers won lost  walked orders/min hunting fleeing searching longest stuck; targets"
        );
        foreach (var bot in Bots)
            text.AppendLine($"  {bot.Format(Minutes)}");
        return text.ToString();
    }

    /// <summary>
    /// Null for an ID that none of the bots has, which only the killer's handler allows for.
    /// </summary>
    private BotStats? Find(int id) => Bots.Find(bot => bot.Army.GetGroupID() == id);
}
