namespace Marchwyn.Tests.Game.Core;

using System.Reflection;
using Marchwyn.Core;
using Marchwyn.Engine;
using Xunit;

public sealed class StartSceneTests
{
    // these come with an island, its interface or its pools
    private static readonly string[] OfAMatch =
    [
        "BoidPool", "BoidSpritePool", "FXPool", "UnitCreator", "EnvironmentController", "SwarmsController", "SwarmGroupController",
        "SwarmSpawnController", "InputController", "SwarmIndicatorController", "AiController", "ZurazUIDialog", "ZurazDialogController",
    ];

    [Fact]
    public void Every_controller_that_outlives_a_match_is_there_from_the_start()
    {
        using var world = new GameWorld();
        var faults = new List<string>();
        Log.Written += (level, text) => { if (level == LogLevel.Error) faults.Add(text); };

        world.Advance(1);

        var missing = typeof(Balancing).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(Component)) && !OfAMatch.Contains(type.Name))
            .Select(static type => type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static))
            .Where(static instance => instance is not null && !(instance.GetValue(null) as Component).Exists())
            .Select(static instance => instance!.DeclaringType!.Name); // both were asked for
        Assert.Empty(missing);
        Assert.Empty(faults);
    }
}
