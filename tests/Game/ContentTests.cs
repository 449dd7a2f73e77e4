namespace Marchwyn.Tests.Game;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Tutorial;
using Xunit;

public class ContentTests
{
    [Theory]
    [InlineData(false)] // the game must not depend on the playground
    [InlineData(true)]
    public void All_content_loads_and_runs_without_a_complaint(bool withPlayground)
    {
        var errors = new List<string>();
        void Listen(LogLevel level, string text)
        {
            // without a server the time request logs an error
            if (level != LogLevel.Info && !text.StartsWith("Error Servertime", StringComparison.Ordinal))
                errors.Add(text);
        }

        var settings = new WorldSettings
        {
            ContentFolder = ContentLocator.Find(),
            GameAssemblies = [typeof(Marchwyn.Environment.Coast).Assembly],
            Seed = 1,
        };
        using var world = new World(withPlayground ? settings.WithPlayground() : settings);
        Log.Written += Listen;
        GameServer.Ready = new TaskCompletionSource().Task;
        try
        {
            world.Content.ValidateAll(); // as the window does before it opens
            world.Content.ValidateAll();
            Marchwyn.Network.Arenas.Validate(world.Content);
            Assert.All(world.Sprites.FileNames, name => Assert.NotNull(world.Sprites.Find(name)));
            // under an inactive parent nothing runs, but all references must resolve
            var inactiveParent = new SceneObject("Inactive", active: false);
            Assert.All(world.Content.TemplateNames, name => Templates.Create(name, parent: inactiveParent));
            Assert.DoesNotContain(
                inactiveParent.GetAllInChildren<Component>(includeInactive: true).SelectMany(FindPlayerNames),
                static name => name.ParsesTags // a player would choose the size and colour of his name
            );
            // every other scene relies on the start scene's controllers
            TutorialController.SkipForNewProfile();
            world.Scenes.LoadNow("Start");
            Marchwyn.Core.AppStartController.Instance.Destroy();
            Assert.All(
                world.Content.SceneNames.Where(static name => name != "Start"),
                name =>
                {
                    world.Scenes.LoadNow(name, isLevel: true);
                    // a trial scene may begin the start sequence again, which would run on into the next scenes
                    world.Advance(1);
                    Marchwyn.Core.AppStartController.Instance.OrNull()?.Destroy();
                    // some scenes include an arena, and a controller must never exist twice
                    world
                        .Scenes.All.Select(static scene => scene.Name)
                        .Where(other => other.StartsWith("Level_", StringComparison.Ordinal))
                        .ToList()
                        .ForEach(world.Scenes.Unload);
                }
            );
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(errors);
    }

    private static IEnumerable<Text> FindPlayerNames(Component component) =>
        component
            .GetType()
            .GetProperties()
            .Where(static property => property.PropertyType == typeof(Text) && property.Name.Contains("PlayerName"))
            .Select(property => property.GetValue(component))
            .OfType<Text>();
}
