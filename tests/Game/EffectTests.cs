namespace Marchwyn.Tests.Game;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Runtime;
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
}
