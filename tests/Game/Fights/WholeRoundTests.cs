/*
 * Lets eight bot armies fight a full round and checks the rules as it goes. After each step
 * CheckSoldiers compares the total number of soldiers with that of the step before, and every 25
 * steps CheckArmies looks for armies that left the island or stand still. Event handlers count
 * fights and deaths and mark steps in which the total may change for other reasons. Finally the
 * scene is emptied and the pools must have their objects back.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Environment;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class WholeRoundTests : IDisposable
{
    private const int SecondsToMove = 25;
    private const int RespawnSoldiers = 10;

    private static readonly int[] Soldiers = [10, 12, 15, 22, 30, 45, 60, 90];

    private readonly TestArena arena = new(hasFreeSoldiers: true);
    /// <summary>
    /// By group id, the place where an army last counted as moving, and when.
    /// </summary>
    private readonly Dictionary<int, (Vector3 Position, float Since)> lastMoves = [];
    private int fights,
        deaths,
        returns,
        shields,
        soldiers;
    /// <summary>
    /// Set by events during a step and cleared by CheckSoldiers, so it excuses that one step from
    /// the comparison.
    /// </summary>
    private bool hasFoundSoldiers;

    public void Dispose() => arena.Dispose();

    [Fact]
    public void Eight_armies_fight_a_round_and_leave_nothing_behind()
    {
        arena.Advance(20); // until all units and effects are pooled
        var (units, effects) = (BoidPool.Instance.Object, FXPool.Instance.Object);
        // Taken after the pools are filled, as the lower limit for the counts at the end.
        var (allUnits, allEffects) = (units.ChildCount, effects.ChildCount);
        string? winner = null;
        LeaderboardController.OnRoundFinished += player => winner = player.Nickname;
        SwarmGroupController.OnSwarmWonFight += (_, _) => fights++;
        SwarmGroupController.OnPlayerKilled += (_, _, _, _) => deaths++;
        SwarmController.OnSwarmPickedUpMercenaries += (_, _) => hasFoundSoldiers = true;
        SwarmController.OnSwarmReceivedSkillDamage += (_, _, _) => hasFoundSoldiers = true;
        Balancing.Instance.UsePlayTime = true;
        Balancing.Instance.RoundTimeInSeconds = 300;
        foreach (int count in Soldiers)
            UnitCreator.Instance.CreateBots(1, Vector3.Zero, count, 0, 0, 0, true);
        GameController.Instance.StartNewRound();
        TimeController.Instance.IsGameRunning = true;
        // The first comparison needs this start value: the armies add up to 284.
        soldiers = CountSoldiers();
        Assert.Equal(Soldiers.Sum(), soldiers);

        for (int step = 0; winner is null; step++)
        {
            Assert.True(step < 400 * 25, "the round does not end");
            arena.Advance();
            CheckSoldiers();
            if (step % 25 == 0)
                CheckArmies();
        }
        // Makes sure that the round had enough fights, deaths and returns for the checks to mean
        // something.
        Assert.True(fights > 20 && deaths > 3 && returns > 3, $"{fights} fights, {deaths} deaths, {returns} returns");

        World.Current.Scenes.LoadNow("Empty", isLevel: true);
        arena.Advance(10);
        Assert.DoesNotContain(units.Children, static unit => unit.IsSelfActive);
        Assert.DoesNotContain(effects.Children, static effect => effect.IsSelfActive);
        // A pool may have grown during the round, but it must not have shrunk.
        Assert.True(units.ChildCount >= allUnits, $"{allUnits - units.ChildCount} units are lost");
        Assert.True(effects.ChildCount >= allEffects, $"{allEffects - effects.ChildCount} effects are lost");
    }

    private static int CountSoldiers() =>
        SwarmsController
            .Instance.GetAllSwarmGroups()
            .Sum(static army => army.GetSwarms().Sum(static swarm => swarm.BoidCount));

    private static int CountShields() =>
        SwarmsController
            .Instance.GetAllSwarmGroups()
            .SelectMany(static army => army.GetSwarms())
            .Sum(static swarm => swarm.ShieldStates.Count(static isUp => isUp));

    /// <summary>Beaten soldiers change sides unless the winner is full; only respawns add new ones.</summary>
    private void CheckSoldiers()
    {
        int now = CountSoldiers();
        // A full winner cannot take in the soldiers it beats, so the total may drop.
        bool isFull = SwarmsController
            .Instance.GetAllSwarmGroups()
            .Exists(static army => army.GetGroupBoidCount() == Balancing.Instance.MaxBoidAmount);
        // a volley or a fireball wins its soldiers even when a shield takes the hit
        int shieldsNow = CountShields();
        // Fewer raised shields than a step ago mean that one took a hit, so this step is not
        // compared.
        if (!hasFoundSoldiers && !isFull && shieldsNow >= shields)
        {
            // From 284, a total of 284 or 294 passes, the latter as one return; 289 fails the
            // division and 274 the lower limit.
            Assert.True(
                (now - soldiers) % RespawnSoldiers == 0 && now >= soldiers,
                $"{soldiers} soldiers have become {now}"
            );
            returns += (now - soldiers) / RespawnSoldiers;
        }
        (soldiers, shields, hasFoundSoldiers) = (now, shieldsNow, false);
    }

    private void CheckArmies()
    {
        // The island is centred on zero and its Y is the world's Z. The hundredth forgives
        // rounding at the edge.
        var half = EnvironmentController.Instance.GetEnvironmentDimension() / 2 + new Vector2(0.01f);
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
        {
            var position = army.GetGroupCenter();
            Assert.True(
                Math.Abs(position.X) <= half.X && Math.Abs(position.Z) <= half.Y,
                $"{army.Name} has left the island"
            );
            // An army without an entry gets a place far outside the island, so its first check
            // records the real one.
            var (before, since) = lastMoves.GetValueOrDefault(army.GetGroupID(), (new Vector3(1000), 0));
            // The distance is measured from the recorded place, not from the last check, so slow
            // steps add up. A dead army renews its entry, so the wait for its respawn does not
            // count as standing still.
            if (!army.IsAlive() || Vector3.Distance(before, position) > 1)
                lastMoves[army.GetGroupID()] = (position, Time.Now);
            else
                Assert.True(Time.Now - since < SecondsToMove, $"{army.Name} stands still at {position}");
        }
    }
}
