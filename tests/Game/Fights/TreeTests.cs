/*
 * Checks when trees hide an army, who still sees it, and how opaque a pooled dragon is. Each test
 * builds its own TestArena, places armies and, where needed, trees at chosen points, and advances
 * the clock so that hiding can take effect before it looks.
 */
namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.UI;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class TreeTests
{
    [Theory]
    [InlineData(10, 1, 0, true)]
    [InlineData(30, 2, 0, false)] // level 2 needs three
    [InlineData(30, 3, 0, true)]
    [InlineData(30, 3, 12, false)] // they only touch its rim
    public void Enough_trees_hide_an_army_until_it_loses_somebody(int soldiers, int trees, int distance, bool hides)
    {
        using var arena = new TestArena();
        var position = new Vector3(44, 0, 1); // far from the forest
        // The trees stand one unit apart along x: three at distance 12 are at 56, 57 and 58, with
        // the army at 44.
        for (int i = 0; i < trees; i++)
            Templates.Create("Fir1", position + new Vector3(distance + i, 0, 0));
        var events = new List<bool>();
        SwarmController.OnShowHideSwarm += (_, isHidden) => events.Add(isHidden);
        arena.LookAt(new Vector2(position.X, position.Z));
        var swarm = arena.SpawnBotArmy(soldiers, new Vector2(position.X, position.Z)).GetSwarms()[0];
        arena.Advance(1.5);
        Assert.Equal(hides, swarm.IsHiddenInTrees);

        swarm.RemoveBoids(1);
        Assert.False(swarm.IsHiddenInTrees);
        // The loss reveals the army without another frame. One that was not hidden raises no event
        // at all, as nothing changed for it.
        Assert.Equal(hides ? [true, false] : [], events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_army_in_trees_is_seen_while_it_touches_the_players_and_his_by_whom_it_touches(bool isOwnHidden)
    {
        using var arena = new TestArena();
        var grove = new Vector3(44, 0, 1);
        Templates.Create("Fir1", grove);
        var (meadow, trees) = (new Vector2(70, 1), new Vector2(grove.X, grove.Z));
        var own = TestArena.SpawnPlayerArmy(10, isOwnHidden ? trees : meadow);
        var enemy = arena.SpawnBotArmy(10, isOwnHidden ? meadow : trees);
        // The army on the meadow walks while the other stays in the trees.
        var walker = isOwnHidden ? enemy : own;
        var hidden = (isOwnHidden ? own : enemy).GetSwarms()[0];
        // The player's own army keeps a label of 0.75 while out of sight; an enemy's label
        // vanishes.
        float labels = isOwnHidden ? 0.75f : 0;
        // Starts 26 units from the grove, comes within 8 to touch the hidden army, and goes back.
        foreach (float x in (float[])[70, 52, 70])
        {
            walker.MoveToSwarmCenter(new Vector3(x, 0, 1));
            arena.Advance(3);
            // Contact changes the sight alone; the army counts as hidden in trees throughout.
            Assert.Equal((true, x == 70), (hidden.IsHiddenInTrees, hidden.IsOutOfSight));
            Assert.Equal(x == 70 ? labels : 1, hidden.Ui.GetInChildren<CanvasGroup>()!.Alpha, 0.01f);
        }
    }

    [Fact]
    public void A_dragon_is_as_opaque_as_the_army_it_joins()
    {
        using var arena = new TestArena();
        arena.LookAt(new Vector2(54, 1));
        var hidden = arena.SpawnBotArmy(10, new Vector2(44, 1)).GetSwarms()[0];
        var seen = arena.SpawnBotArmy(10, new Vector2(64, 1)).GetSwarms()[0];
        arena.Advance(1.5);

        var dragon = AddDragon(hidden);
        hidden.FadeAlphaOut(0);
        hidden.RemoveSpecialBoids();
        // Proves that the pool hands out the same dragon again; with another one, the opacity
        // check below would show nothing about leftovers from the faded army.
        Assert.Same(dragon, AddDragon(seen));
        Assert.Equal(1, dragon.BoidSpriteRenderer.Color.A);

        seen.RemoveSpecialBoids();
        Assert.Equal(0.8f, AddDragon(hidden).BoidSpriteRenderer.Color.A, 0.01f);
    }

    /// <summary>
    /// Single requires that the swarm has no other dragon, so remove the special boids before
    /// adding one again.
    /// </summary>
    private static Boid AddDragon(SwarmController swarm)
    {
        swarm.AddSpecialBoid(BoidPool.PoolType.Dragon, 0);
        return swarm
            .Object.GetAllInChildren<Boid>()
            .Single(static boid => boid.CurrentBoidType == Boid.BoidType.Dragon);
    }
}
