/*
 * Wraps a World for the length of one test. Content given as file names and texts is written to a
 * temporary folder of its own before the world is built on it, and both go away with Dispose. The
 * test assembly counts as a game assembly, which lets the XML name components declared in tests,
 * and the fixed seed makes runs repeatable.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Runtime;

/// <summary>A fresh world for one test, with content written by the test where it needs some.</summary>
internal sealed class TestWorld : IDisposable
{
    private readonly string? folder;
    private readonly World world;

    /// <summary>A world with the game's own content.</summary>
    public static World WithGameContent() =>
        new(
            new WorldSettings
            {
                ContentFolder = ContentLocator.Find(),
                GameAssemblies = [typeof(TestWorld).Assembly],
                Seed = 1,
            }
        );

    public TestWorld(params (string File, string Text)[] content)
    {
        if (content.Length > 0)
        {
            folder = Directory.CreateTempSubdirectory("content").FullName;
            foreach (var (file, text) in content)
            {
                string path = Path.Combine(folder, file);
                Directory.CreateDirectory(Path.GetDirectoryName(path)!); // the path has a folder
                File.WriteAllText(path, text);
            }
        }
        world = new World(
            new WorldSettings
            {
                ContentFolder = folder,
                GameAssemblies = [typeof(TestWorld).Assembly],
                Seed = 1,
            }
        );
    }

    public World World => world;

    public void Advance(double seconds, double frameSeconds = Clock.Step) => world.Advance(seconds, frameSeconds);

    public void Dispose()
    {
        // The world goes first, while its content folder still exists.
        world.Dispose();
        if (folder is not null)
            Directory.Delete(folder, recursive: true);
    }
}
