namespace Marchwyn.Tests.Game.Network;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Xunit;

public sealed class ArmyTests
{
    [Fact]
    public void An_army_comes_over_the_network_with_all_its_parts()
    {
        using var world = new GameWorld();
        var errors = new List<string>();
        Log.Written += (level, text) =>
        {
            if (level != LogLevel.Info)
                errors.Add(text);
        };
        world.EnterRoom();
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        World.Current.Scenes.LoadNow("Level_02_MagicForest", isLevel: true);
        byte[] values = new UnitValues
        {
            OwnerID = 1,
            PlayerType = 1,
            BoidCount = 10,
            IsActive = true,
            HeroID = 100,
        }.WriteBytes();

        var army = Multiplayer
            .Create("SwarmGroup", Vector3.Zero, Quaternion.Identity, values)!
            .GetRequired<SwarmGroupController>();
        var swarm = Multiplayer
            .Create("Swarm", Vector3.Zero, Quaternion.Identity, values)!
            .GetRequired<SwarmController>();
        world.Advance(1);

        Assert.Empty(errors);
        Assert.True(army.Exists() && swarm.Exists());
    }
}
