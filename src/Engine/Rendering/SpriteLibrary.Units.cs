namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Rendering.Puppets;
using Marchwyn.Engine.Runtime;

public sealed partial class SpriteLibrary
{
    private readonly Dictionary<string, Puppet?> units = [];
    private readonly Dictionary<(string Unit, string Animation), List<Sprite>> animations = [];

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
        string unitFolder = Path.Combine(folder ?? "", "..", "units");
        if (!File.Exists(Path.Combine(unitFolder, $"{name}.svg")))
            return units[name] = null;
        try
        {
            puppet = new PuppetReader(unitFolder).Read(name);
            var poses = new PoseSet();
            foreach (var animation in puppet.Animations)
                for (int i = 0; i < animation.FrameCount; i++)
                    Add(
                        new Sprite(
                            $"{name}/{animation.Name}/{i}",
                            puppet.Metrics.Size * puppet.Metrics.PixelsPerUnit,
                            puppet.Metrics.Pivot * puppet.Metrics.PixelsPerUnit
                        )
                        {
                            Poses = poses,
                        }
                    );
        }
        catch (Exception exception) when (exception is ContentException or IOException)
        {
            Log.Error($"unit '{name}' can't be read: {exception.Message}");
        }
        return units[name] = puppet;
    }
}
