/*
 * Pins down what follows from a swarm's number of soldiers: its level, the order of events, how
 * many soldiers are drawn and the colour of other armies. Event tests bring the swarm into its
 * starting state, then subscribe handlers that write to the shared list, change one property and
 * compare the joined text. Handlers come last so that the preparation leaves no entries.
 */
namespace Marchwyn.Tests.Game.Armies;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.SwarmLogic;
using Xunit;
using static Marchwyn.SwarmLogic.SwarmController;

public sealed class CountingTests : IDisposable
{
    private readonly TestArena arena = new();
    private readonly List<string> events = [];

    public void Dispose() => arena.Dispose();

    /// <summary>
    /// Levels change just above a threshold: 10 soldiers are still level 0, and 11 are level 1.
    /// </summary>
    [Theory]
    [InlineData(10, 0)] // the threshold itself still counts as the lower level
    [InlineData(11, 1)]
    [InlineData(400, 7)]
    [InlineData(401, 8)] // only an army gets there
    [InlineData(701, 9)]
    public void A_swarms_level_follows_its_soldiers(int soldiers, int level) =>
        Assert.Equal(level, GetSwarmStrength(soldiers));

    /// <summary>
    /// The army level is told even if it stays the same, as from 12 to 14. The leveled event needs
    /// a changed level, a visible swarm and, for a loss, a state other than Split. An unseen swarm
    /// also leaves out the final level event.
    /// </summary>
    [Theory]
    [InlineData(12, 14, true, SwarmState.Normal, "count, army, own army, army level 1")]
    [InlineData(12, 25, true, SwarmState.Normal, "leveled True, count, army, own army, army level 2, level 2 True")]
    [InlineData(25, 12, true, SwarmState.Normal, "leveled False, count, army, own army, army level 1, level 1 False")]
    // a split is no defeat
    [InlineData(25, 12, true, SwarmState.Split, "count, army, own army, army level 1, level 1 False")]
    [InlineData(12, 25, false, SwarmState.Normal, "count, army, own army, army level 2")]
    public void A_new_count_is_told_in_order(int before, int after, bool isSeen, SwarmState state, string expected)
    {
        var swarm = TestArena.SpawnPlayerArmy(before, Vector2.Zero).GetSwarms()[0];
        // Has to happen before the count changes, since visibility decides which events are
        // raised; the next line makes sure that it worked.
        arena.LookAt(isSeen ? Vector2.Zero : new Vector2(100, 80));
        Assert.Equal(isSeen, swarm.IsVisible);
        swarm.CurrentSwarmState = state;
        OnSwarmLeveled += (_, grow) => events.Add($"leveled {grow}");
        OnPlayerSwarmBoidCountChanged += _ => events.Add("count");
        SwarmGroupController.OnPlayerSwarmGroupSizeChanged += (_, _, _) => events.Add("army");
        SwarmGroupController.OnSwarmGroupSizeChanged += (_, _) => events.Add("own army");
        SwarmGroupController.OnSwarmGroupStrengthChanged += (level, _, _, _) => events.Add($"army level {level}");
        OnSwarmStrengthChanged += (_, increased, level) => events.Add($"level {level} {increased}");

        // The setter raises the events itself, so the list is complete without advancing the
        // arena.
        swarm.BoidCount = after;

        Assert.Equal(expected, string.Join(", ", events));
    }

    [Fact]
    public void Soldiers_are_drawn_by_the_count_and_colours_compare_with_the_player()
    {
        var own = TestArena.SpawnPlayerArmy(20, Vector2.Zero);
        var other = arena.SpawnBotArmy(20, new Vector2(30, 0));
        arena.Advance(0.2);
        var swarm = own.GetSwarms()[0];
        // Fewer or more figures may be drawn than the army counts: 20 soldiers show 29 boids, 25
        // show 33 and 5 show 5.
        Assert.Equal(29, swarm.GetBoids().Count);

        swarm.AddBoids(5, Marchwyn.Core.LeaderboardController.PointIncreaseSource.Mercenary);
        // New soldiers need time to run up and be attached, whereas the removal below is checked
        // at once.
        arena.Advance(3);
        Assert.Equal((25, 33), (own.GetGroupBoidCount(), swarm.GetBoids().Count));
        Assert.All(swarm.GetBoids(), static boid => Assert.True(boid.IsParented));
        // The other army has 20 soldiers throughout: green while the player has 25, red once he is
        // down to 5.
        Assert.Equal(Color.Green, other.GroupColor);

        swarm.RemoveBoids(20);
        Assert.Equal((5, 5), (own.GetGroupBoidCount(), swarm.GetBoids().Count));
        Assert.Equal(Color.Red, other.GroupColor);
    }

    [Fact]
    public void Protection_ends_before_another_one_begins()
    {
        var swarm = TestArena.SpawnPlayerArmy(10, Vector2.Zero).GetSwarms()[0];
        swarm.CurrentSubSwarmState = SubSwarmState.Invincible;
        OnInvincibleSwarm += (_, isOn) => events.Add($"invincible {isOn}");
        OnPowerStarSwarm += (_, isOn) => events.Add($"star {isOn}");

        swarm.CurrentSubSwarmState = SubSwarmState.PowerStar;
        // Setting the same state again must not raise the event a second time.
        swarm.CurrentSubSwarmState = SubSwarmState.PowerStar;

        Assert.Equal("invincible False, star True", string.Join(", ", events));
    }
}
