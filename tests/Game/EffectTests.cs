namespace Marchwyn.Tests.Game;

using Marchwyn.Engine;
using Xunit;

public class EffectTests
{
    [Fact]
    public void Every_effect_can_be_made_and_ends_without_a_trace()
    {
        using var game = new GameWorld();
        string folder = Path.Combine(World.Current.Settings.ContentFolder!, "effects"); // a game world has one
        Assert.All(Directory.EnumerateFiles(folder, "*.xml"), file =>
        {
            var effect = Templates.Create(Path.GetFileNameWithoutExtension(file));
            effect.SetActive(true);
            var systems = effect.GetAllInChildren<ParticleSystem>();
            bool isEndless = systems.Exists(system => system.IsLooping);
            game.Advance(5);
            Assert.Equal(isEndless, systems.Exists(system => system.IsAlive));

            // endless ones fade when they are told to
            foreach (var system in systems)
                system.IsEmitting = false;
            game.Advance(3);
            Assert.DoesNotContain(systems, system => system.IsAlive);
            effect.Destroy();
        });
    }
}
