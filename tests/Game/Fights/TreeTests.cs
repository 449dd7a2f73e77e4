namespace Marchwyn.Tests.Game.Fights;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Armies;
using Xunit;

public sealed class TreeTests
{
    [Theory]
    [InlineData(10, 1, true)]
    [InlineData(30, 2, false)] // level 2 needs three
    [InlineData(30, 3, true)]
    public void Enough_trees_hide_an_army_until_it_loses_somebody(int soldiers, int trees, bool hides)
    {
        using var arena = new TestArena();
        var position = new Vector3(44, 0, 1); // far from the forest
        for (int i = 0; i < trees; i++)
            Templates.Create("Fir1", position + new Vector3(i, 0, 0));
        var events = new List<bool>();
        SwarmController.OnShowHideSwarm += (_, isHidden) => events.Add(isHidden);
        arena.LookAt(new Vector2(position.X, position.Z));
        var swarm = arena.SpawnBotArmy(soldiers, new Vector2(position.X, position.Z)).GetSwarms()[0];
        arena.Advance(1.5);
        Assert.Equal(hides, swarm.IsHiddenInTrees);

        swarm.RemoveBoids(1);
        Assert.False(swarm.IsHiddenInTrees);
        Assert.Equal(hides ? [true, false] : [], events);
    }
}
