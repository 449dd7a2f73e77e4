namespace Marchwyn.Playground;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

public static class PlaygroundContent
{
    private const string Folder = "src/Playground/content";

    /// <summary>Adds the playground's scenes, templates and components to those of the game.</summary>
    public static WorldSettings WithPlayground(this WorldSettings settings) =>
        settings with
        {
            ExtraContentFolder = ContentLocator.Find(Folder),
            GameAssemblies = [.. settings.GameAssemblies, typeof(PlaygroundContent).Assembly],
        };
}
