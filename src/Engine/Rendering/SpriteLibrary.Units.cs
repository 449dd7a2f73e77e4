namespace Marchwyn.Engine.Rendering;

using System.Collections.Concurrent;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Rendering.Puppets;
using Marchwyn.Engine.Runtime;

public sealed partial class SpriteLibrary
{
    private readonly Dictionary<string, Puppet?> units = [];
    private readonly ConcurrentDictionary<string, Lazy<Puppet?>> readUnits = [];
    private readonly Dictionary<(string Unit, string Animation), List<Sprite>> animations = [];

    private string UnitFolder => Path.Combine(folder ?? "", "..", "units");

    /// <summary>
    /// Reads all units on a background thread, so that the first soldiers on a screen do not stall its frame.
    /// </summary>
    public Task PrepareUnits() =>
        Task.Run(() =>
        {
            foreach (string name in new PuppetReader(UnitFolder).Names)
                ReadUnit(name);
        });

    /// <summary>The frames of a unit's animation, or of its fallback. The list is cached and shared.</summary>
    public List<Sprite> Frames(string unit, string animation)
    {
        if (animations.TryGetValue((unit, animation), out var frames))
            return frames;
        frames = [];
        if (FindUnit(unit)?.Animation(animation) is { } found)
            for (int i = 0; i < found.FrameCount; i++)
                frames.Add(sprites[$"{unit}/{found.Name}/{i}"]!); // registered by FindUnit
        return animations[(unit, animation)] = frames;
    }

    /// <summary>The sprites likely to be needed with this one: the rest of its folder or unit.</summary>
    public IEnumerable<Sprite> GetRelated(Sprite sprite)
    {
        string folder = sprite.Name[..(sprite.Name.IndexOf('/') + 1)];
        if (GetFile(sprite) is null)
            return units.GetValueOrDefault(folder.TrimEnd('/')) is { } puppet
                ? puppet.Animations.SelectMany(animation => Frames(puppet.Name, animation.Name))
                : [];
        return FileNames.Where(name => name.StartsWith(folder, StringComparison.Ordinal)).Select(Find).OfType<Sprite>();
    }

    /// <summary>A unit's puppet; null if there is none, or if its files are invalid, which is logged once.</summary>
    public Puppet? FindUnit(string name)
    {
        if (units.TryGetValue(name, out var puppet))
            return puppet;
        if (!File.Exists(Path.Combine(UnitFolder, $"{name}.svg")))
            return units[name] = null;
        puppet = units[name] = ReadUnit(name);
        if (puppet is not null)
            AddFrames(puppet);
        return puppet;
    }

    private void AddFrames(Puppet puppet)
    {
        var poses = new PoseSet();
        foreach (var animation in puppet.Animations)
            for (int i = 0; i < animation.FrameCount; i++)
                Add(
                    new Sprite(
                        $"{puppet.Name}/{animation.Name}/{i}",
                        puppet.Metrics.Size * puppet.Metrics.PixelsPerUnit,
                        puppet.Metrics.Pivot * puppet.Metrics.PixelsPerUnit
                    )
                    {
                        Poses = poses,
                    }
                );
    }

    private Puppet? ReadUnit(string name) =>
        readUnits
            .GetOrAdd(
                name,
                _ => new Lazy<Puppet?>(() =>
                {
                    try
                    {
                        return new PuppetReader(UnitFolder).Read(name);
                    }
                    catch (Exception exception) when (exception is ContentException or IOException)
                    {
                        Log.Error($"unit '{name}' can't be read: {exception.Message}");
                        return null;
                    }
                })
            )
            .Value;
}
