/*
 * Sends armies from places where a straight march gets stuck, and checks that they find a way
 * round. Most of the work is a loop that advances the arena in steps of 0.2 seconds and remembers
 * the closest approach to the goal, until that is near enough or time runs out. Each test owns its
 * arena through a using declaration, and the coordinates only make sense on that island's map.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Playground;
using Xunit;

public sealed class CornerTests
{
    [Theory]
    [InlineData(10, 124, 13, 111, -45)] // a grove and the shore before it
    [InlineData(10, -39, -57, -61, -102)] // the hollow of a pond
    [InlineData(80, -68, -110, -82, -59)] // a gap that is too narrow for so many
    [InlineData(200, -69, -111, -85, -67)]
    public void An_army_that_is_caught_finds_another_way(int soldiers, float x, float z, float toX, float toZ)
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(soldiers, new Vector2(x, z));
        var goal = new Vector3(toX, 0, toZ);
        float nearest = float.PositiveInfinity;

        army.MoveToPoint(goal);
        // At most 150 steps, which is 30 seconds of game time. The infinite start value guarantees
        // a first step, and since the minimum is kept, passing within 3 units is enough.
        for (int i = 0; i < 30 * 5 && nearest > 3; i++)
        {
            arena.Advance(0.2);
            nearest = Math.Min(nearest, Vector3.Distance(army.GetGroupCenter(), goal));
        }

        Assert.True(nearest <= 3, $"it stands at {army.GetGroupCenter()}");
    }

    [Theory]
    [InlineData(18, -62, -52, 43)]
    [InlineData(-106, -53, -62, -105)]
    public void A_large_army_gets_as_near_to_a_target_beside_a_rock_as_it_fits(float x, float z, float toX, float toZ)
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(400, new Vector2(x, z));
        var target = new Vector3(toX, 0, toZ);
        float nearest = float.PositiveInfinity;

        army.MoveToPoint(target);
        // Four hundred soldiers take up so much room that their centre can't reach a target beside
        // a rock. Hence 20 units suffice here, and 60 seconds are allowed.
        for (int i = 0; i < 60 * 5 && nearest > 20; i++)
        {
            arena.Advance(0.2);
            nearest = Math.Min(nearest, Vector3.Distance(army.GetGroupCenter(), target));
        }

        Assert.True(nearest <= 20, $"it stands at {army.GetGroupCenter()}");
    }

    [Fact]
    public void An_army_that_splits_while_it_stands_before_a_rock_finds_a_way_around_it()
    {
        using var arena = new TestArena();
        var place = new Vector3(-39, 0, -57); // in the hollow of a pond
        var army = arena.SpawnBotArmy(20, new Vector2(place.X, place.Z));
        ScriptedArmy.AddPooledSwarms(army);
        // No march order is given in this test, so the direction is set by hand before the split.
        // From (-39, -57) to (-61, -102) it is about (-0.44, 0, -0.90), which leads against the
        // obstacle.
        army.GetSwarms()[0].SwarmDirection = Vector3.Normalize(new Vector3(-61, 0, -102) - place);

        army.GetSwarms()[0].HandleSwarmSplit(1, 1, false, 1, 1);
        arena.Advance(20);

        Assert.All(army.GetSwarms(), swarm => Assert.True(Vector3.Distance(place, swarm.GetSwarmPosition()) > 30));
    }

    [Fact]
    public void The_new_half_of_a_split_army_goes_on_to_its_target()
    {
        using var arena = new TestArena();
        var army = arena.SpawnBotArmy(20, new Vector2(-39, -57)); // in the hollow of a pond
        ScriptedArmy.AddPooledSwarms(army);
        var target = new Vector3(-61, 0, -102);
        // The order has to come before the split, as the test is about the new half taking over a
        // target that it was never given itself.
        army.MoveToPoint(target);
        army.GetSwarms()[0].HandleSwarmSplit(1, 1, false, 1, 1);
        army.GetSwarms()[0].SetPosition(new Vector3(100, 0, 100)); // or they would merge again
        var half = army.GetSwarms()[1];
        float nearest = float.PositiveInfinity;

        for (int i = 0; i < 30 * 5 && nearest > 3; i++)
        {
            arena.Advance(0.2);
            // Measures the half alone, because the group centre would be pulled away by the first
            // swarm at (100, 100).
            nearest = Math.Min(nearest, Vector3.Distance(half.GetSwarmPosition(), target));
        }

        Assert.True(nearest <= 3, $"it stands at {half.GetSwarmPosition()}");
    }
}
