/*
 * Collects animation elements from one or more files, then turns them into tracks on request. Add
 * only registers elements, and a later file wins over an earlier one, so a build's file must be
 * added before a puppet's overrides. Animations resolves the "like" links and parses the keys, so
 * it belongs after the last Add.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Xml.Linq;
using Marchwyn.Engine.Content;

/// <summary>Reads key poses: those shared by a build (a body type), and a puppet's own overrides.</summary>
internal sealed class PoseReader(AnimationCatalog catalog)
{
    private readonly Dictionary<string, XElement> elements = [];
    /// <summary>
    /// Maps an overriding element to the one it replaced, so that the replaced one can still serve
    /// as its base.
    /// </summary>
    private readonly Dictionary<XElement, XElement> overridden = [];
    /// <summary>
    /// Accumulates over the files; unlike animations, these elements don't replace each other by
    /// name.
    /// </summary>
    private readonly List<XElement> alwaysElements = [];
    private readonly HashSet<string> partNames = [Puppet.Figure];

    /// <summary>Adds a file's animations, replacing those with the same name.</summary>
    /// <param name="extraParts">Parts that the poses may name in addition to those that the file lists.</param>
    public void Add(string path, IEnumerable<string> extraParts)
    {
        var root = XmlFile.Load(path);
        partNames.UnionWith(extraParts);
        partNames.UnionWith((root.Attribute("parts")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries));

        foreach (var element in root.Elements())
        {
            if (element.Name == "always")
                alwaysElements.Add(element);
            else
                AddAnimation(element);
        }
    }

    /// <summary>
    /// Bases are looked up only now, so an animation may be like one that is listed after it or in
    /// a later file.
    /// </summary>
    public IReadOnlyDictionary<string, PuppetAnimation> Animations() =>
        elements.ToDictionary(pair => pair.Key, pair => Read(pair.Value));

    private void AddAnimation(XElement element)
    {
        string name = PuppetXml.ReadText(element, "name");
        if (!catalog.Contains(name))
            throw PuppetXml.Error(
                element,
                $"there is no animation \"{name}\" for units, only {string.Join(", ", catalog.Names)}"
            );
        if (elements.TryGetValue(name, out var previous))
            overridden[element] = previous;
        elements[name] = element;
    }

    private PuppetAnimation Read(XElement element)
    {
        int frames = ReadFrameCount(element);
        bool loops = GetInheritedAttribute(element, "loops") == "true";
        var views = (GetInheritedAttribute(element, "views") ?? "side").Split(' ');

        var tracks = new Dictionary<string, PoseTrack>();
        // Only looping animations get these tracks. They are set first, so that the animation's
        // own track for the same part replaces them below.
        foreach (var always in loops ? alwaysElements : [])
        {
            // retime an "always" track so that it loops a whole number of times per animation
            int length = ReadFrameCount(always);
            // With 50 frames and a length of 24, 2.08 rounds to 2 and the speed is 0.96, so frame
            // 50 falls on track frame 48, exactly two loops. The minimum of 1 keeps the track
            // moving in animations much shorter than it.
            float repeats = MathF.Max(1, MathF.Round((float)frames / length));
            foreach (var (part, keys) in ReadKeys(GetKeys(always), length, loops: true))
                tracks[part] = new PoseTrack(keys, length, repeats * length / frames);
        }
        // A loop length of 0 tells the track not to loop.
        foreach (var (part, keys) in ReadKeys(GetKeysWithInherited(element), frames, loops))
            tracks[part] = new PoseTrack(keys, loops ? frames : 0);
        return new PuppetAnimation(PuppetXml.ReadText(element, "name"), frames, views, tracks);
    }

    /// <summary>
    /// The count may come from the base animation, and a fraction is cut off.
    /// </summary>
    private int ReadFrameCount(XElement element) =>
        (int)
            PuppetXml.ParseNumber(
                element,
                GetInheritedAttribute(element, "frames") ?? PuppetXml.ReadText(element, "frames")
            );

    /// <summary>An animation's attribute, falling back to that of its base animation.</summary>
    private string? GetInheritedAttribute(XElement element, string name) =>
        element.Attribute(name)?.Value
        ?? (FindBase(element) is { } baseAnimation ? GetInheritedAttribute(baseAnimation, name) : null);

    /// <summary>
    /// The base animation named by "like"; a puppet's override may extend the build's animation of the same name.
    /// </summary>
    private XElement? FindBase(XElement element)
    {
        if (element.Attribute("like")?.Value is not { } like)
            return null;

        // An element that names itself would find itself in the dictionary and recurse forever,
        // hence the replaced one. A puppet's "walk" like "walk" extends the build's, while its
        // "run" like "walk" extends the puppet's.
        var baseAnimation =
            like == element.Attribute("name")?.Value
                ? overridden.GetValueOrDefault(element)
                : elements.GetValueOrDefault(like);
        return baseAnimation ?? throw PuppetXml.Error(element, $"it is like \"{like}\", which this build lacks");
    }

    /// <summary>The animation's own keys, plus its base's keys for the parts that it doesn't animate.</summary>
    private IEnumerable<(XElement Key, List<XAttribute> Poses)> GetKeysWithInherited(XElement element)
    {
        var own = GetKeys(element);
        if (FindBase(element) is not { } baseAnimation)
            return own;

        // Inheritance works by whole part: a single own key for a part discards all of the base's
        // keys for it.
        var ownParts = own.SelectMany(key => key.Poses).Select(pose => pose.Name).ToHashSet();
        // Times may start over where the own keys follow the base's, but no part occurs in both
        // groups, so each part's keys still ascend. Inherited keys are checked against this
        // animation's frame count, so a shorter one can reject its base's late keys.
        return GetKeysWithInherited(baseAnimation)
            .Select(key => (key.Key, key.Poses.FindAll(pose => !ownParts.Contains(pose.Name))))
            .Concat(own);
    }

    /// <summary>
    /// Every attribute except "at" is taken as a part name with its pose.
    /// </summary>
    private static List<(XElement Key, List<XAttribute> Poses)> GetKeys(XElement element) =>
        [.. element.Elements().Select(key => (key, key.Attributes().Where(pose => pose.Name != "at").ToList()))];

    private Dictionary<string, List<(float At, PartPose Pose)>> ReadKeys(
        IEnumerable<(XElement Key, List<XAttribute> Poses)> keys,
        int frames,
        bool loops
    )
    {
        var tracks = new Dictionary<string, List<(float At, PartPose Pose)>>();
        foreach (var (key, poses) in keys)
        {
            float at = PuppetXml.ParseNumber(key, PuppetXml.ReadText(key, "at"));
            // A key at exactly the last frame count is the end key of a loop: with 24 frames, 24
            // is valid only when looping.
            if (at < 0 || at > frames || at == frames && !loops)
                throw PuppetXml.Error(key, $"the key at {at} lies outside the animation's {frames} frames");

            foreach (var pose in poses)
                Add(tracks, pose, at);
        }
        return tracks;
    }

    private void Add(Dictionary<string, List<(float At, PartPose Pose)>> tracks, XAttribute attribute, float at)
    {
        string part = attribute.Name.LocalName;
        if (!partNames.Contains(part))
            throw PuppetXml.Error(attribute, $"there is no part \"{part}\", only {string.Join(", ", partNames)}");

        if (!tracks.TryGetValue(part, out var track))
            tracks[part] = track = [];
        // Times must strictly increase for each part, because the track divides by the gap between
        // neighbouring keys.
        if (track.Count > 0 && track[^1].At >= at)
            throw PuppetXml.Error(attribute, $"the key at {at} must come later than the one before it");
        track.Add((at, PoseParser.Read(attribute)));
    }
}
