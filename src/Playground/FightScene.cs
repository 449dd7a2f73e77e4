/*
 * Runs a free-for-all between the player's army and a ring of others in an offline arena. Begin
 * enters the room, turns off the game's own bots, spawns the armies into one shared list and then
 * loops for good, calling Hunt for the living ones at every round of orders. Hunt compares an army
 * with the whole list and gives it at most one move order. The player's army is left to the input
 * unless IsAutopilotOn is set.
 */
namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Routines;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>Spawns the player's army among others that chase weaker armies and flee from stronger ones.</summary>
public sealed class FightScene : Component
{
    private const int FirstBotId = 900;
    private const float SecondsBetweenOrders = 0.6f;
    private const float SightRange = 90;

    /// <summary>
    /// The player's army comes first, then the others in the order of EnemySoldiers.
    /// </summary>
    private readonly List<SwarmGroupController> armies = [];

    public string Arena { get; set; }

    /// <summary>The player's soldiers.</summary>
    public int Soldiers { get; set; } = 30;

    /// <summary>The soldier count of each other army.</summary>
    public List<int> EnemySoldiers { get; set; } = [];

    /// <summary>How far from the player the other armies spawn.</summary>
    public float Distance { get; set; } = 45;

    /// <summary>The player's army hunts by itself, too.</summary>
    public bool IsAutopilotOn { get; set; }

    protected override void Started() => StartRoutine(Begin());

    private IEnumerator<Wait> Begin()
    {
        yield return StartRoutine(OfflineRoom.Enter(Arena));
        SwarmSpawnController.Instance.SpawnBots = false;

        armies.Add(ScriptedArmy.Spawn(Multiplayer.Client.LocalPlayer.Actor, true, Soldiers, Vector2.Zero));
        for (int i = 0; i < EnemySoldiers.Count; i++)
        {
            // Spreads the armies evenly on a circle around the player: with four of them and a
            // distance of 45, the first stands at (45, 0) and the second at (0, 45).
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / EnemySoldiers.Count);
            armies.Add(ScriptedArmy.Spawn(FirstBotId + i, false, EnemySoldiers[i], new Vector2(cos, sin) * Distance));
            armies[^1].UpdateBotDifficulty(AiStrength.Easy);
        }
        InputController.Instance.AllowInput(true);
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenOrders);
            foreach (var army in armies)
            {
                if (army.IsAlive() && (IsAutopilotOn || !army.IsPlayerGroup()))
                    Hunt(army);
            }
        }
    }

    /// <summary>Chases the nearest weaker army, flees from a stronger one nearby, or else wanders.</summary>
    private void Hunt(SwarmGroupController army)
    {
        var center = army.GetGroupCenter();
        // One time in five a random point is the fallback; otherwise an army that sees nobody gets
        // no new order.
        var (target, nearest) = (RandomNumbers.Shared.Value < 0.2f ? RandomPoint() : (Vector3?)null, SightRange);
        foreach (var other in armies)
        {
            int advantage = army.GetGroupStrength() - other.GetGroupStrength();
            var offset = other.GetGroupCenter() - center;
            // Stronger armies count as twice as far away, so they matter only within 45 units: one
            // at 40 counts as 80 and loses to a weaker one at 70.
            float distance = offset.Length() * (advantage < 0 ? 2 : 1);
            // An advantage of 0 also rules out the army itself, which is in the list too.
            if (!other.IsAlive() || advantage == 0 || distance >= nearest)
                continue;
            (target, nearest) = (center + (advantage > 0 ? offset : -offset), distance);
        }
        if (target is { } point)
            army.MoveToPoint(point);
    }

    private static Vector3 RandomPoint() =>
        new(RandomNumbers.Shared.Range(-60f, 60f), 0, RandomNumbers.Shared.Range(-60f, 60f));
}
