namespace Marchwyn.Tests.Game;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Xunit;
using static Marchwyn.Network.NetworkController;

public sealed class ArenaStandInTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(PlayScene.Level_01_VolcanoIsland)]
    [InlineData(PlayScene.Level_02_MagicForest)]
    [InlineData(PlayScene.Level_03_ThunderIsland)]
    public void A_leagues_arena_is_playable_and_has_a_stand_in_only_until_it_is_built(PlayScene arena)
    {
        bool isBuilt = World.Current.Content.HasArena(arena.ToString());

        Assert.Equal(isBuilt, ArenaStandIns.Resolve(arena) == arena);
    }

    [Fact]
    public void An_arena_without_a_file_or_a_stand_in_is_an_error()
    {
        var error = Assert.Throws<ContentException>(() => ArenaStandIns.Resolve(PlayScene.SwarmPrototype_scene));

        Assert.Contains("SwarmPrototype_scene.xml", error.Message);
    }
}
