/*
 * Runs the particle effects outside a match. The first test makes one object from each effect
 * file, and checks that only effects with a looping system are still alive after a while and that
 * these end too once they stop emitting. The second loads the playground's effects scene in a bare
 * World and fails on anything logged above Info.
 */
namespace Marchwyn.Tests.Game;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Runtime;
using Marchwyn.Playground;
using Xunit;

public class EffectTests
{
    [Fact]
    public void Every_effect_can_be_made_and_ends_without_a_trace()
    {
        using var game = new GameWorld();
        string folder = Path.Combine(World.Current.Settings.ContentFolder!, "effects"); // a game world has one
        var effects = Directory
            .EnumerateFiles(folder, "*.xml")
            .Select(file => Templates.Create(Path.GetFileNameWithoutExtension(file)))
            .ToList();
        effects.ForEach(effect => effect.SetActive(true));
        game.Advance(5);
        Assert.All(
            effects,
            effect =>
            {
                var systems = effect.GetAllInChildren<ParticleSystem>();
                // After 5 seconds an effect may be alive if, and must be if, one of its systems
                // loops.
                Assert.Equal(systems.Exists(system => system.IsLooping), systems.Exists(system => system.IsAlive));
                // looping effects fade once their emission stops
                systems.ForEach(system => system.IsEmitting = false);
            }
        );
        game.Advance(3);
        Assert.All(
            effects,
            effect => Assert.DoesNotContain(effect.GetAllInChildren<ParticleSystem>(), system => system.IsAlive)
        );
    }

    [Fact]
    public void The_trial_scene_shows_all_effects_without_the_game_around_them()
    {
        var errors = new List<string>();
        void Listen(LogLevel level, string text)
        {
            if (level != LogLevel.Info)
                errors.Add(text);
        }
        using var world = new World(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                GameAssemblies = [typeof(Marchwyn.Environment.Tombstone).Assembly],
                Seed = 1,
            }.WithPlayground()
        );
        // Listening starts after the world is built, so just the scene's loading and running are
        // judged.
        Log.Written += Listen;

        world.Scenes.LoadNow("effects", isLevel: true);
        world.Advance(10);

        // The event is static and would otherwise keep the listener after the test.
        Log.Written -= Listen;
        Assert.Empty(errors);
    }
}
