/*
 * Checks how a battlefield is filled and bounded: where armies start, whether bots set out, which
 * way the border pushes back and how the pool hands out units. Each test builds its own world with
 * CreateArenaWorld and works on the controllers' instances in it, so the world must stay alive
 * until the test ends.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Environment;
using Marchwyn.SwarmLogic;
using Xunit;

public class UnitCreatorTests
{
    /// <summary>
    /// Loads the pools before the room is entered and the level after it, then runs one step so
    /// that the new objects have started. The caller disposes the result.
    /// </summary>
    private static GameWorld CreateArenaWorld()
    {
        var game = new GameWorld();
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        game.EnterRoom();
        World.Current.Scenes.LoadNow("Level_02_MagicForest", isLevel: true);
        game.Advance();
        return game;
    }

    [Fact]
    public void An_island_fills_with_armies_that_keep_apart_and_walk_about()
    {
        using var game = CreateArenaWorld();
        UnitCreator.Instance.StartCreatePlayer(true);
        UnitCreator.Instance.FillRoomWithBots();
        game.Advance(0.2);

        // Clamping leaves a point unchanged only if it already lies within the bounds.
        Assert.All(
            Scenes.FindAllByTag("SpawnPoint"),
            static point =>
                Assert.Equal(point.Position, EnvironmentController.Instance.ClampPointToEnvironment(point.Position))
        ); // none is in the sea
        var armies = SwarmsController.Instance.GetAllSwarmGroups();
        Assert.Equal(8, armies.Count);
        Assert.Single(armies, army => army.IsPlayerGroup());
        var positions = armies.ConvertAll(army => army.GetGroupCenter());
        // With k below i, each pair is compared once and no army with itself.
        for (int i = 0; i < positions.Count; i++)
        for (int k = 0; k < i; k++)
            Assert.True(
                Vector3.Distance(positions[i], positions[k]) > 25,
                $"{positions[i]} is too near to {positions[k]}"
            );

        // Armies hold still until they are released and the game is marked as running, so the
        // positions above are true starting points.
        SwarmsController.Instance.FrezzeSwarms(false);
        TimeController.Instance.IsGameRunning = true;
        var farthest = new float[armies.Count];
        for (int second = 0; second < 20; second++)
        {
            game.Advance(1);
            // Keeps the greatest distance so far, since an army may wander off and be back near
            // its start when the time is up.
            for (int i = 0; i < farthest.Length; i++)
                farthest[i] = Math.Max(farthest[i], Vector3.Distance(armies[i].GetGroupCenter(), positions[i]));
        }
        for (int i = 0; i < farthest.Length; i++)
            Assert.True(armies[i].IsPlayerGroup() || farthest[i] > 10, $"army {i} stands still");
    }

    [Theory]
    [InlineData(999, 0, -1, 0)]
    [InlineData(-999, 999, 1, 0)] // beyond a corner the side counts
    [InlineData(0, 999, 0, -1)]
    [InlineData(0, 0, 0, 0)]
    public void The_shore_sends_armies_back(float x, float z, float normalX, float normalZ)
    {
        using var game = CreateArenaWorld();
        var arena = EnvironmentController.Instance;
        Assert.Equal(new Vector3(normalX, 0, normalZ), arena.GetEnvironemtBorderCollisionNormal(new Vector3(x, 0, z)));
        // A clamped point lies on the border itself. The factor 0.999 draws it slightly inwards,
        // where no push may act any more.
        Assert.Equal(
            Vector3.Zero,
            arena.GetEnvironemtBorderCollisionNormal(arena.ClampPointToEnvironment(new Vector3(x, 0, z)) * 0.999f)
        );
    }

    [Fact]
    public void The_pool_lends_each_unit_once_and_takes_it_back()
    {
        using var game = CreateArenaWorld();
        var pool = BoidPool.Instance;
        Assert.Null(pool.GetPooledObject((BoidPool.PoolType)1));
        // ToList asks the pool exactly three times. Left lazy, each later use of the sequence
        // would borrow more units.
        var goats = Enumerable.Range(0, 3).Select(_ => pool.GetPooledObject(BoidPool.PoolType.GoldenGoat)!).ToList();
        Assert.Equal(3, goats.Distinct().Count());
        pool.FreePooledObject(goats[1].Get<Boid>());
        // The unit that was just returned is the next to be lent.
        Assert.Same(goats[1], pool.GetPooledObject(BoidPool.PoolType.GoldenGoat));
    }
}
