/*
 * Follows what becomes of swarms after a fight or a split: the beaten army's return, the soldiers
 * who change sides and the halves that merge again. The tests advance an arena in steps and check
 * between them, so the durations are part of what is tested.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Environment;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class DeathTests
{
    private static readonly Vector2 Meadow = new(44, 1);

    [Fact]
    public void A_beaten_army_leaves_a_stone_and_comes_back_after_a_while()
    {
        using var battle = new TestArena();
        battle.Advance(3); // until all effects are pooled
        var winner = TestArena.EndProtection(TestArena.SpawnPlayerArmy(100, Meadow));
        // a spawned swarm has an army
        var victim = TestArena.EndProtection(battle.SpawnBotArmy(5, Meadow + Vector2.UnitX)).ParentGroup!;
        victim.UpdateBotDifficulty(AiStrength.Easy);
        battle.Advance(0.5);
        // All five soldiers go over to the winner, 100 + 5, and the army is left without a swarm
        // but still exists.
        Assert.Equal((0, 105), (victim.GetSwarmCount(), winner.BoidCount));
        // The kill must be counted in both places; Single also demands that the leaderboard has
        // just one row.
        Assert.Equal(
            (1, 1u),
            (
                GameController.Instance.Kills,
                LeaderboardController.Instance.GetCurrentLeaderboard().Values.Single().Kills
            )
        );
        // Compares only X, and allows the stone to lie up to 15 away from the winner.
        Assert.Equal(winner.GetSwarmPosition().X, FXPool.Instance.GetInChildren<Tombstone>()!.Object.Position.X, 15f);

        // Counted from the start of the fight, the army is still gone after 8.5 seconds and back
        // after 9.5. It returns with 10 soldiers, not its former 5, protected and far from the
        // winner.
        battle.Advance(8);
        Assert.Equal(0, victim.GetSwarmCount());
        battle.Advance(1);
        var swarm = Assert.Single(victim.GetSwarms());
        Assert.Equal((10, true), (swarm.BoidCount, swarm.IsInvincible()));
        Assert.True(Vector3.Distance(swarm.GetSwarmPosition(), winner.GetSwarmPosition()) > 50);
    }

    [Fact]
    public void Whoever_changes_sides_in_the_last_fight_marches_on_with_the_winner()
    {
        using var battle = new TestArena();
        var winner = TestArena.EndProtection(TestArena.SpawnPlayerArmy(50, Meadow));
        var victim = TestArena.EndProtection(battle.SpawnBotArmy(8, Meadow + Vector2.UnitX));
        battle.Advance(0.3);
        Assert.Equal((0, 58), (victim.ParentGroup!.GetSwarmCount(), winner.BoidCount)); // a spawned swarm has an army
        // The order comes after the 8 soldiers have changed sides. Any who did not follow their
        // new swarm would be left near the meadow and fail the distance check.
        winner.ParentGroup!.MoveToPoint(new Vector3(-100, 0, 1));
        battle.Advance(5);
        Assert.All(
            winner.GetBoids(),
            boid =>
                Assert.InRange(
                    Vector3.Distance(boid.Object.Position, winner.GetSwarmPosition()),
                    0,
                    winner.GetRadius() + 5
                )
        );
    }

    [Fact]
    public void Halves_of_a_swarm_that_meet_again_are_one()
    {
        using var battle = new TestArena();
        var army = TestArena.SpawnPlayerArmy(31, Vector2.Zero);
        // Pooled swarms have to be there before the split, which needs a second swarm for the
        // other half.
        Playground.ScriptedArmy.AddPooledSwarms(army);
        battle.Advance(0.2);
        army.GetSwarms()[0].HandleSwarmSplit(0, 1, false, 1, 1.5f);
        Assert.Equal([15, 16], army.GetSwarms().Select(swarm => swarm.BoidCount));
        // A second after the split there are still two halves; they must not merge at once.
        battle.Advance(0.8);
        Assert.Equal(2, army.GetSwarmCount());
        battle.Advance(1);
        // Sends both halves to their common centre, where they meet; 15 + 16 must give 31 again,
        // with the hero.
        army.MoveToSwarmCenter(army.GetGroupCenter());
        battle.Advance(6);
        Assert.Equal((31, true), (Assert.Single(army.GetSwarms()).BoidCount, army.GetSwarms()[0].HasHero));
        Assert.Equal(3, army.GetSwarmPool().Count);
    }
}
