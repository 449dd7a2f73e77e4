/*
 * Plays short battles and marches and checks how soldiers look and move: their speed, facing,
 * animations, colours and places in the army. Each test spawns armies in the arena, gives orders,
 * lets time pass and then inspects the boids, often frame by frame to catch what lasts only a
 * moment. The test runner creates a new instance for every case, so arena is fresh each time and
 * Dispose ends it.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Playground;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.SwarmLogic.SwarmController.SwarmAnimation;

public sealed class BoidTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly TestArena arena = new();

    public void Dispose() => arena.Dispose();

    [Fact]
    public void Soldiers_turn_one_after_another_and_none_ever_jumps()
    {
        var army = TestArena.SpawnPlayerArmy(60, new Vector2(-20, -20));
        var others = new[]
        {
            arena.SpawnBotArmy(60, new Vector2(20, -20)),
            arena.SpawnBotArmy(60, new Vector2(-20, 30)),
        };
        var swarm = army.GetSwarms()[0];
        // The 60 seconds outlast the 23 of this test. Without losses the soldiers keep their
        // index, on which the arrays of positions and speeds below rely.
        foreach (var one in SwarmsController.Instance.GetAllSwarmGroups())
            one.GetSwarms()[0].SetInvincible(60); // they push, but take no soldiers
        arena.Advance(3);
        int soldiers = swarm.GetBoids().Count,
            mixedFrames = 0;
        var positions = swarm.GetBoids().ConvertAll(static boid => boid.Object.Position);
        var speeds = positions.ConvertAll(static _ => Vector3.Zero);

        for (int frame = 0; frame < 60 * 20; frame++)
        {
            // Once a second the order flips between right and left, so the swarm has to turn about
            // 20 times in the 1200 frames.
            if (frame % 60 == 0)
                army.MoveToPoint(swarm.GetSwarmPosition() + new Vector3(frame % 120 == 0 ? 30 : -30, 0, frame % 7 * 5));
            if (frame % 200 == 0)
                foreach (var other in others)
                    other.MoveToPoint(army.GetGroupCenter()); // equals don't fight, they only push each other
            World.Current.Advance(Frame, Frame);

            // those who fight face their enemy
            var marching = swarm
                .GetBoids()
                .FindAll(boid => !others.Any(other => IsNear(boid.Object.Position, other.GetSwarms()[0])));
            int toTheLeft = marching.Count(static boid => boid.BoidSpriteRenderer.IsMirrored);
            // Counts the frames in which some face left and others right. Turning in unison would
            // leave none.
            mixedFrames += toTheLeft > 0 && toTheLeft < marching.Count ? 1 : 0;
            for (int i = 0; i < soldiers; i++)
            {
                var position = swarm.GetBoids()[i].Object.Position;
                // twice the top speed: a boid that was pushed aside may run to catch up, but not jump
                var speed = (position - positions[i]) / (float)Frame;
                Assert.True(speed.Length() < 25, $"a soldier runs {speed.Length()} units a second in frame {frame}");
                // Compares the speeds of two successive frames, which catches a sudden push that
                // stays below the limit above.
                Assert.True(
                    Vector3.Distance(speed, speeds[i]) < 12,
                    $"a soldier is jolted by {speed - speeds[i]} in frame {frame}"
                );
                (positions[i], speeds[i]) = (position, speed);
            }
        }
        // For 20 orders this means 3 to 25 mixed frames each on average, so a turn spreads over
        // 0.05 to 0.4 seconds.
        Assert.InRange(mixedFrames, 20 * 3, 20 * 25);

        static bool IsNear(Vector3 position, SwarmController other) =>
            Vector3.Distance(position, other.GetSwarmPosition()) < other.GetRadius() + 7;
    }

    [Fact]
    public void Soldiers_near_an_enemy_strike_by_turns_for_as_long_as_the_armies_touch()
    {
        var army = TestArena.SpawnPlayerArmy(60, new Vector2(-20, -20));
        arena.SpawnBotArmy(60, new Vector2(-2, -20)); // equals take no soldiers from each other
        var swarm = army.GetSwarms()[0];
        arena.Advance(2);
        for (int second = 0; second < 6; second++)
        {
            // Starts empty every second, so at least three soldiers have to strike in each of the
            // six seconds and not just in the first.
            var fighters = new HashSet<Boid>();
            for (int step = 0; step < 10; step++)
            {
                arena.Advance(0.1f);
                var striking = swarm.GetBoids().FindAll(IsStriking);
                // At no moment may more than half strike. The check after the loop holds the same
                // limit for all who struck within the second, so the turns pass among a limited
                // group.
                Assert.InRange(striking.Count, 0, swarm.GetBoids().Count / 2);
                fighters.UnionWith(striking);
            }
            Assert.InRange(fighters.Count, 3, swarm.GetBoids().Count / 2);
            // The enemy stands to the right, so only soldiers on that side of the centre may
            // strike.
            Assert.All(fighters, fighter => Assert.True(fighter.Object.Position.X > swarm.GetSwarmPosition().X));
        }

        army.MoveToPoint(new Vector3(-60, 0, -20));
        arena.Advance(4);
        Assert.DoesNotContain(swarm.GetBoids(), IsStriking);

        static bool IsStriking(Boid boid) => boid.LastAnimationCommand.SwarmAnimation == Fight;
    }

    /// <summary>
    /// A side of -1 mirrors the whole march. Positions are multiplied by it, so that ahead always
    /// means a growing number. The frame rates show that stopping does not depend on the length of
    /// a step.
    /// </summary>
    [Theory]
    [InlineData(10, 1, 1, 60)]
    [InlineData(10, -1, 1, 30)]
    [InlineData(60, 1, 1, 60)]
    [InlineData(60, -1, 2, 60)] // as fast as with the power star
    [InlineData(300, 1, 1.3f, 25)]
    public void Soldiers_and_hero_stop_at_their_places_and_keep_facing_ahead(
        int soldiers,
        int side,
        float speedFactor,
        int framesPerSecond
    )
    {
        var army = TestArena.SpawnPlayerArmy(soldiers, new Vector2(-10 * side, -20));
        army.SwarmSpeed = speedFactor;
        var swarm = army.GetSwarms()[0];
        army.MoveToSwarmCenter(new Vector3(-9 * side, 0, -20)); // the hero takes his place at the front
        arena.Advance(4);
        List<Boid> boids = [.. swarm.GetBoids(), army.GetHero()!]; // every army has a hero
        var farthest = boids.ConvertAll(boid => boid.Object.Position.X * side);

        army.MoveToSwarmCenter(new Vector3(20 * side, 0, -20));
        for (int frame = 0; frame < 8 * framesPerSecond; frame++)
        {
            World.Current.Advance(1.0 / framesPerSecond, 1.0 / framesPerSecond);
            // Keeps the farthest point each one reached. Whoever runs past his place and comes
            // back ends up behind it, and the difference is the overshoot.
            for (int i = 0; i < boids.Count; i++)
                farthest[i] = Math.Max(farthest[i], boids[i].Object.Position.X * side);
        }

        Assert.True(swarm.SwarmAtTarget);
        float overshoot = boids.Select((boid, i) => farthest[i] - boid.Object.Position.X * side).Max();
        // The comparison with zero binds first: a soldier faces back if he is mirrored on a march
        // to the right, or not mirrored on one to the left.
        int facingBack = boids.Count(boid => boid.BoidSpriteRenderer.IsMirrored != side < 0);
        Assert.True(
            overshoot < 0.15f && facingBack == 0,
            $"overshoot {overshoot}, {facingBack} of {boids.Count} face back"
        );
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Soldiers_who_step_aside_for_the_hero_end_up_facing_like_their_swarm(int side)
    {
        var army = TestArena.SpawnPlayerArmy(100, new Vector2(0, -20));
        army.MoveToSwarmCenter(new Vector3(-5 * side, 0, -20));
        arena.Advance(4);

        // he is still on his way through the ranks when the swarm has stopped
        army.MoveToSwarmCenter(new Vector3(-2 * side, 0, -20));
        // Four seconds in steps of one frame; the second number is the length of a step.
        World.Current.Advance(4, Frame);

        List<Boid> boids = [.. army.GetSwarms()[0].GetBoids(), army.GetHero()!]; // every army has a hero
        Assert.All(boids, boid => Assert.Equal(side < 0, boid.BoidSpriteRenderer.IsMirrored));
    }

    [Fact]
    public void A_beaten_army_falls_from_the_attacker_outwards()
    {
        var swarm = arena.SpawnBotArmy(100, new Vector2(0, -20)).GetSwarms()[0];
        arena.LookAt(new Vector2(0, -20));
        // A copy, because sorting reorders the swarm's own list and killing takes the soldiers out
        // of it.
        var soldiers = swarm.GetBoids().ToList();
        var attacker = swarm.GetSwarmPosition() + new Vector3(30, 0, 0);
        swarm.SortBoidsByDistanceTo(attacker);
        var farthest = swarm.GetBoids()[^1];

        swarm.KillAllBoids();
        arena.Advance(0.12);
        int fallen = soldiers.Count(HasFallen);
        // After 0.12 seconds the wave is under way but has not reached the farthest soldier; by
        // 0.28 seconds it has passed everyone.
        Assert.True(fallen > 10 && fallen < soldiers.Count && !HasFallen(farthest), $"{fallen} have fallen");
        arena.Advance(0.16);
        Assert.All(soldiers, static soldier => Assert.True(HasFallen(soldier)));

        static bool HasFallen(Boid soldier) => soldier.LastAnimationCommand.SwarmAnimation == BoidDeath;
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(70, 20)]
    public void An_armys_soldiers_surround_no_empty_middle(int soldiers, int losses)
    {
        var army = TestArena.SpawnPlayerArmy(soldiers, new Vector2(0, -20));
        army.SetGroupHero(false); // a new player has none, and one would fill it
        army.InitSkill(SkillCardController.Instance.GetSkillDataById(1040)); // a dragon
        arena.Advance(3);
        // Taken one at a time, so the formation has to close up after many small losses, not after
        // a single big one. The wait that follows gives the remaining 50 time to do so.
        for (int i = 0; i < losses; i++)
            army.GetSwarms()[0].RemoveBoids(1);
        arena.Advance(3);
        var middle = army.GetGroupCenter();
        Assert.Contains(army.GetSwarms()[0].GetBoids(), boid => Helpers.In2dCircle(boid.Object.Position, middle, 2));
    }

    [Fact]
    public void A_soldier_who_changes_sides_while_he_changes_colour_gets_the_new_one()
    {
        var army = TestArena.SpawnPlayerArmy(10, Vector2.Zero);
        var swarm = army.GetSwarms()[0];
        var soldier = swarm.GetBoids()[0];
        soldier.SetArmyColor(Color.Red);
        soldier.JoinArmy(army);

        // No time passes between joining and this call, so the colour change is still running when
        // the soldier is set up again. His untouched comrade shows which colour he should end up
        // with.
        soldier.Init(swarm, swarm.GetSwarmPosition(), Vector3.Zero, withInitDelay: false, isVisible: true);

        Assert.Equal(swarm.GetBoids()[1].BoidSpriteRenderer.Color, soldier.BoidSpriteRenderer.Color);
    }

    [Fact]
    public void Who_is_on_his_way_to_an_army_does_not_leap_there_when_it_closes_its_ranks()
    {
        var swarm = TestArena.SpawnPlayerArmy(69, new Vector2(0, -20)).GetSwarms()[0];
        arena.Advance(3);
        // Twelve soldiers start 22 units to the right of the army, at z from -26 to -15, and are
        // still walking when the losses begin.
        Vector3[] starts = [.. Enumerable.Range(0, 12).Select(static i => new Vector3(22, 0, i - 26))];
        swarm.AddBoidsFromMercenary(starts.Length, starts, false, false);
        arena.Advance(1.5);

        for (int frame = 0; frame < 90; frame++)
        {
            if (frame % 30 == 0)
                swarm.RemoveBoids(1); // the first time, the army also loses a level
            // Keyed by soldier and not by index, since a removal shifts the list. It is taken
            // after the removal, so only those who remain are measured.
            var before = swarm.GetBoids().ToDictionary(static boid => boid, static boid => boid.Object.Position);
            World.Current.Advance(Frame, Frame);
            Assert.All(
                before,
                static soldier =>
                    Assert.InRange(Vector3.Distance(soldier.Value, soldier.Key.Object.Position) / (float)Frame, 0, 40)
            );
        }
    }

    [Fact]
    public void Both_halves_of_an_army_fit_into_their_rings()
    {
        var army = TestArena.SpawnPlayerArmy(100, new Vector2(0, -20));
        ScriptedArmy.AddPooledSwarms(army);
        arena.Advance(3);

        army.GetSwarms()[0].HandleSwarmSplit(0, 1, false, 10, 1.5f);
        arena.Advance(1);

        Assert.Equal(2, army.GetSwarmCount());
        // Each half is measured against its own radius, so soldiers who kept their places from the
        // undivided army of 100 would stand outside.
        Assert.All(
            army.GetSwarms(),
            static half =>
                Assert.All(
                    half.GetBoids(),
                    soldier => Assert.InRange(soldier.DrawnOffset.Length(), 0, half.SwarmCenter.GetSwarmRadius() + 0.1f)
                )
        );
    }

    [Fact]
    public void Soldiers_who_stand_while_the_dragon_breathes_fire_go_on_standing()
    {
        var swarm = TestArena.SpawnPlayerArmy(60, new Vector2(0, -20)).GetSwarms()[0];
        // Long enough for all to stand still, as only those who stand are expected to stay in
        // their idle sprites while the swarm is told to breathe fire.
        arena.Advance(5);

        swarm.SetAnimationToBoids(Fire, Vector3.UnitX);

        for (int frame = 0; frame < 90; frame++)
        {
            World.Current.Advance(Frame, Frame);
            Assert.All(
                swarm.GetBoids(),
                static soldier => Assert.Contains("idle", soldier.BoidSpriteRenderer.Sprite!.Name)
            );
        }
    }

    [Theory]
    [InlineData(Fight)]
    [InlineData(RangeAttack)]
    public void Who_has_cheered_stops_in_his_own_time_and_attacks_nobody(SwarmController.SwarmAnimation lastAttack)
    {
        var army = TestArena.SpawnPlayerArmy(60, new Vector2(0, -20));
        var swarm = army.GetSwarms()[0];
        arena.Advance(3);
        // Leaves an attack as the last command before the cheer, which must not come back when the
        // cheering ends.
        swarm.SetAnimationToBoids(lastAttack, Vector3.UnitX);
        arena.Advance(1);
        army.Cheer(alsoRunning: true);
        arena.Advance(2.2);

        var cheering = new HashSet<int>();
        for (int frame = 0; frame < 60; frame++)
        {
            World.Current.Advance(Frame, Frame);
            // Collects the different numbers of soldiers still cheering. Stopping all at once
            // would give just two, 60 and 0; more than five different numbers mean that they stop
            // in at least five steps, and 0 that all are done within the second.
            cheering.Add(swarm.GetBoids().Count(static boid => boid.LastAnimationCommand.SwarmAnimation == Collect));
            Assert.All(
                swarm.GetBoids(),
                static boid => Assert.False(Boid.IsAttack(boid.LastAnimationCommand.SwarmAnimation))
            );
        }
        Assert.True(cheering.Contains(0) && cheering.Count > 5, $"they stop in {cheering.Count - 1} steps");
    }

    [Fact]
    public void An_army_that_comes_on_screen_neither_repeats_its_last_blow_nor_runs_in_step()
    {
        var swarm = arena.SpawnBotArmy(60, new Vector2(100, -20)).GetSwarms()[0];
        arena.Advance(1);
        swarm.MoveToPoint(new Vector3(0, 0, -20));
        swarm.SetAnimationToBoids(Fight, Vector3.UnitX);
        // The blow has to be ordered while nobody sees the army, otherwise the rest of the test
        // would prove nothing.
        Assert.False(swarm.IsVisible);

        arena.LookAt(new Vector2(100, -20));
        arena.Advance(0.5);

        Assert.True(swarm.IsVisible);
        Assert.DoesNotContain(swarm.GetBoids(), static boid => boid.LastAnimationCommand.SwarmAnimation == Fight);
        // Soldiers who show the same sprite are at the same point of their run. The largest such
        // group may hold a fifth of the army, which is 12 of 60.
        int inStep = swarm
            .GetBoids()
            .GroupBy(static boid => boid.BoidSpriteRenderer.Sprite)
            .Max(static group => group.Count());
        Assert.InRange(inStep, 1, swarm.GetBoids().Count / 5);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0, -1)]
    public void Nobody_hides_the_hero_of_a_small_army(int x, int z)
    {
        var army = TestArena.SpawnPlayerArmy(8, new Vector2(0, -20));
        army.InitSkill(SkillCardController.Instance.GetSkillDataById(1040));
        // The army starts at z -20, so each case marches 10 units along one axis.
        army.MoveToSwarmCenter(new Vector3(10 * x, 0, 10 * z - 20));
        arena.Advance(5);

        var swarm = army.GetSwarms()[0];
        var hero = army.GetHero()!.Object.Position; // every army has a hero
        var dragon = swarm.GetSpecialBoidPosition(Boid.BoidType.Dragon);
        // Measures along the marching direction how far the hero is ahead of the dragon.
        Assert.True(Vector3.Dot(hero - dragon, swarm.SwarmDirection) > 3, "the dragon walks before the hero");
        // No soldier, nor the dragon, may stand in a strip 4 units deep and 4 wide on the side of
        // smaller z, which lies between the hero and the camera.
        Assert.All(
            [.. swarm.GetBoids().Select(static boid => boid.Object.Position), dragon],
            // seen from the camera
            position =>
                Assert.False(position.Z < hero.Z && position.Z > hero.Z - 4 && Math.Abs(position.X - hero.X) < 2)
        );
    }
}
