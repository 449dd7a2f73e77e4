namespace Marchwyn.Engine.Runtime;

using System.Diagnostics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;

/// <summary>
/// Creates the objects of all templates once before the game needs them, some in each frame. The first time takes
/// several times as long as the next, and would make the frame late in which a screen opens.
/// </summary>
public sealed class Rehearsal(World world)
{
    private static readonly TimeSpan TimePerFrame = TimeSpan.FromMilliseconds(2);

    private readonly Queue<Template> templates = new(world.Content.ReferencedTemplates);

    public bool HasEnded => templates.Count == 0;

    /// <summary>Call it in each frame.</summary>
    public void Continue()
    {
        if (HasEnded)
            return;
        // nothing of it is shown
        var baker = world.TextureBaker;
        world.TextureBaker = null;
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < TimePerFrame && templates.TryDequeue(out var template))
            SafeCall.Run(template, world, static (template, world) => template.CreateDetached(world).Destroy());
        world.TextureBaker = baker;
    }
}
