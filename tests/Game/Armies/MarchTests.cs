/*
 * Tests how armies carry out orders on a field cleared of obstacles: marching, gathering, bursts,
 * stuns, respawning, the leash between swarms and pushing. MoveToPoint sets a direction in which
 * the army walks on past the point, while MoveToSwarmCenter makes it stop there. Orders take
 * effect only as the arena advances, so each test gives them, lets a chosen time pass and then
 * reads position, speed or state.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Environment;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class MarchTests : IDisposable
{
    private readonly TestArena arena = new();

    /// <summary>
    /// The arena is a field initializer and thus loaded before this body runs, so the obstacles can
    /// already be found. A test that needs a rock creates its own.
    /// </summary>
    public MarchTests()
    {
        // an open field, without obstacles
        foreach (var rock in Scenes.FindAllByTag("Obstacle"))
            rock.Destroy();
    }

    public void Dispose() => arena.Dispose();

    [Fact]
    public void An_army_answers_a_tap_at_once_and_walks_on_to_the_shore()
    {
        var army = TestArena.SpawnPlayerArmy(10, new Vector2(-20, -20));
        var swarm = army.GetSwarms()[0];
        arena.Advance(1);
        // A set, because the border may be reported again in each step at the shore; only the
        // different normals matter.
        var borders = new HashSet<Vector3>();
        army.OnBorderCollisionDetected += normal => borders.Add(normal);

        army.MoveToPoint(new Vector3(-30, 0, -20));
        var soldiers = swarm.GetBoids().ConvertAll(static boid => boid.Object.Position.X);
        // Compares each boid with its own X at the time of the order, paired by index. A smaller X
        // means that it has set off to the left.
        int CountRunners() =>
            swarm.GetBoids().Zip(soldiers).Count(static pair => pair.First.Object.Position.X < pair.Second);

        // the front boids start at once, the rear ones a moment later
        arena.Advance();
        Assert.True(CountRunners() > 0, "no boid has reacted to the order");
        arena.Advance(0.2);
        Assert.Equal(soldiers.Count, CountRunners());
        arena.Advance(30);
        float shore = -EnvironmentController.Instance.GetEnvironmentDimension().X / 2;
        // Exact equality holds because the swarm is stopped at the border itself, not somewhere
        // near it. The ordered point at X = -30 was only passed.
        Assert.Equal(new Vector3(shore, 0, -20), swarm.GetSwarmPosition());
        Assert.Equal([Vector3.UnitX], borders);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(9)] // one step is longer than the arrival area is wide
    public void An_army_gathers_exactly_where_it_was_told(float speed)
    {
        var army = TestArena.SpawnPlayerArmy(10, new Vector2(-20, -20));
        // The way is about 41.8 units long, so even the slow case has to cover more than 4 units a
        // second to arrive in time.
        army.SwarmSpeed = speed;
        int stops = 0;
        SwarmController.OnWholeSwarmGroupStopped += _ => stops++;

        army.MoveToSwarmCenter(new Vector3(11.3f, 0, 7.7f));
        arena.Advance(10);

        Assert.True(
            Vector3.Distance(new Vector3(11.3f, 0, 7.7f), army.GetGroupCenter()) < 0.5f,
            $"it stands at {army.GetGroupCenter()}"
        );
        // A single stop shows that the army doesn't overshoot and turn back, which would end its
        // march more than once.
        Assert.Equal((true, 1), (army.IsSwarmAtTarget(), stops));
    }

    [Fact]
    public void Orders_wait_for_the_end_of_a_burst_and_the_last_one_counts()
    {
        var army = TestArena.SpawnPlayerArmy(10, Vector2.Zero);
        var swarm = army.GetSwarms()[0];
        army.MoveToPoint(new Vector3(0, 0, 100));
        swarm.StartSpeedUp(0.5f, 1);

        // Both orders fall into the burst of half a second. Only the second may count, so the army
        // has to turn to +X and never to -X.
        army.MoveToSwarmCenter(new Vector3(-50, 0, 0));
        army.MoveToPoint(new Vector3(100, 0, 0));
        arena.Advance(0.48);
        // At 0.48 seconds the burst still runs along the old direction; its state is Split
        // although nobody was divided.
        Assert.Equal(
            (Vector3.UnitZ, SwarmController.SwarmState.Split),
            (swarm.GetSwarmDirection(), swarm.CurrentSwarmState)
        );

        // Now 0.64 seconds have passed, enough for the burst to end and for the swarm to turn.
        arena.Advance(0.16);
        Assert.Equal(SwarmController.SwarmState.Normal, swarm.CurrentSwarmState);
        Assert.True(swarm.GetSwarmDirection().X > 0.9f, $"it walks along {swarm.GetSwarmDirection()}");
    }

    [Fact]
    public void A_stunned_army_is_slow_for_two_seconds()
    {
        var army = TestArena.SpawnPlayerArmy(10, Vector2.Zero);
        var swarm = army.GetSwarms()[0];
        army.MoveToPoint(new Vector3(0, 0, 100));
        // The army needs a moment to get going, or the speed to compare with would be too low.
        arena.Advance(0.2);
        float speed = swarm.SwarmSpeedPerSecond;

        swarm.GetSlowedDown();
        // Checks on both sides of the two seconds: at 1.8 the army is still at half speed or less
        // but not standing, at 2.2 it is back to normal.
        arena.Advance(1.8);
        Assert.InRange(swarm.SwarmSpeedPerSecond, 0.1f, speed / 2);
        arena.Advance(0.4);
        Assert.Equal(speed, swarm.SwarmSpeedPerSecond, 0.01f);
    }

    [Fact]
    public void Whoever_fell_at_a_run_comes_back_standing_and_fresh()
    {
        var army = TestArena.SpawnPlayerArmy(10, Vector2.Zero);
        army.MoveToPoint(new Vector3(0, 0, 100));
        // Burst and stun are both still running when the army respawns, so either would show in
        // the speed below if it were carried over.
        army.GetSwarms()[0].StartSpeedUp(5, 1);
        army.GetSwarms()[0].GetSlowedDown();
        arena.Advance(0.2);

        army.Respawn(isBot: false, forceRespawn: false);
        arena.Advance(0.2);
        Assert.True(army.IsSwarmAtTarget(), "it runs on the spot");

        var swarm = army.GetSwarms()[0];
        army.MoveToPoint(swarm.GetSwarmPosition() with { X = 0 });
        arena.Advance(0.2);
        // The table's first entry is the one for the lowest strength, and a quarter of it is the
        // plain speed in units per second.
        Assert.Equal(Balancing.Instance.SwarmSpeedDependingOnSwarmStrength[0] / 4f, swarm.SwarmSpeedPerSecond, 0.01f);
    }

    [Fact]
    public void The_swarms_of_a_player_stay_on_their_leash_and_one_has_his_hero()
    {
        var army = TestArena.SpawnPlayerArmy(40, new Vector2(-10, 0), new Vector2(10, 0));
        var swarms = army.GetSwarms();
        Assert.Single(swarms, static swarm => swarm.HasHero);
        // The orders pull the swarms apart and are renewed in each step, so that only the leash
        // can hold them.
        for (int i = 0; i < 250; i++)
        {
            swarms[0].MoveToPoint(new Vector3(-100, 0, 0));
            swarms[1].MoveToPoint(new Vector3(100, 0, 0));
            arena.Advance();
        }

        float leash = Balancing.Instance.MaxDistanceFromCenter[army.GetGroupStrength()];
        // The leash is measured from the common centre, so two swarms pulling in opposite
        // directions can be up to twice its length apart. The 0.01 allows for rounding.
        Assert.InRange(swarms[1].GetSwarmPosition().X - swarms[0].GetSwarmPosition().X, leash, 2 * leash + 0.01f);
    }

    [Fact]
    public void Swarms_push_smaller_ones_and_stop_at_rocks()
    {
        var small = arena.SpawnBotArmy(10, new Vector2(-30, 0));
        var big = arena.SpawnBotArmy(100, Vector2.Zero);
        var rock = Templates
            .GetRequired("Obstacle")
            .Create(new Vector3(60, 0, 0), beforeActivation: static copy => copy.LocalScale = new Vector3(5))
            .GetRequired<Obstacle>();
        // The rock was made by the test, so the swarm is told by hand to keep away from it.
        big.GetSwarms()[0].StayAwayFromThisObstacles.Add(rock);
        // Zero means that the two circles overlap by one unit: radii of 5 and 3 at a distance of 7
        // give 7 - 5 - 3 + 1 = 0.
        float Clearance(Vector3 position, float radius) =>
            Vector3.Distance(big.GetGroupCenter(), position) - big.GetSwarms()[0].GetRadius() - radius + 1;

        small.MoveToPoint(Vector3.Zero);
        arena.Advance(6);
        Assert.InRange(Clearance(small.GetGroupCenter(), small.GetSwarms()[0].GetRadius()), -0.5f, 0.5f);
        // The small army runs into the big one but must not move it at all.
        Assert.Equal(Vector3.Zero, big.GetGroupCenter());

        big.MoveToPoint(new Vector3(-40, 0, 0));
        arena.Advance(3);
        Assert.True(small.GetGroupCenter().X < -35, "the small one was not pushed");

        big.MoveToPoint(rock.GetPosition());
        arena.Advance(20);
        // The radius of 5 matches the scale given to the rock. A rock doesn't yield, so the lower
        // limit is much stricter than between two armies.
        Assert.InRange(Clearance(rock.GetPosition(), 5), -0.01f, 0.5f);
    }
}
