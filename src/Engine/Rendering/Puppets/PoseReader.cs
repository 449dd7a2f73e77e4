namespace Marchwyn.Engine.Rendering.Puppets;

using System.Xml.Linq;

/// <summary>Reads key poses: those shared by a build (a body type), and a puppet's own overrides.</summary>
internal sealed class PoseReader
{
    private readonly Dictionary<string, XElement> elements = [];
    private readonly Dictionary<XElement, XElement> replaced = [];
    private readonly List<XElement> lasting = [];
    private readonly HashSet<string> partNames = [Puppet.Figure];

    /// <summary>Adds a file's animations, replacing those with the same name.</summary>
    /// <param name="furtherParts">Parts that the poses may name in addition to those that the file lists.</param>
    public void Add(string path, IEnumerable<string> furtherParts)
    {
        var root = PuppetFiles.Load(path);
        partNames.UnionWith(furtherParts);
        partNames.UnionWith((root.Attribute("parts")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries));

        foreach (var element in root.Elements())
        {
            if (element.Name == "always")
                lasting.Add(element);
            else
                AddAnimation(element);
        }
    }

    public IReadOnlyDictionary<string, PuppetAnimation> Animations() =>
        elements.ToDictionary(pair => pair.Key, pair => Read(pair.Value));

    private void AddAnimation(XElement element)
    {
        string name = PuppetFiles.Text(element, "name");
        if (!PuppetAnimations.All.Contains(name))
            throw PuppetFiles.Wrong(
                element,
                $"there is no animation \"{name}\" for units, only {string.Join(", ", PuppetAnimations.All)}"
            );
        if (elements.TryGetValue(name, out var former))
            replaced[element] = former;
        elements[name] = element;
    }

    private PuppetAnimation Read(XElement element)
    {
        int frames = FramesOf(element);
        bool loops = Setting(element, "loops") == "true";
        var views = (Setting(element, "views") ?? "side").Split(' ');

        var tracks = new Dictionary<string, PoseTrack>();
        foreach (var always in loops ? lasting : [])
        {
            // retime an "always" track so that it loops a whole number of times per animation
            int length = FramesOf(always);
            float times = MathF.Max(1, MathF.Round((float)frames / length));
            foreach (var (part, keys) in ReadKeys(always.Elements(), length, loops: true))
                tracks[part] = new PoseTrack(keys, length, times * length / frames);
        }
        foreach (var (part, keys) in ReadKeys(WithBase(element), frames, loops))
            tracks[part] = new PoseTrack(keys, loops ? frames : 0);
        return new PuppetAnimation(PuppetFiles.Text(element, "name"), frames, loops, views, tracks);
    }

    private int FramesOf(XElement element) =>
        (int)PuppetFiles.Number(element, Setting(element, "frames") ?? PuppetFiles.Text(element, "frames"));

    /// <summary>An animation's attribute, falling back to that of its base animation.</summary>
    private string? Setting(XElement element, string name) =>
        element.Attribute(name)?.Value ?? (ModelOf(element) is { } model ? Setting(model, name) : null);

    /// <summary>
    /// The base animation named by "like"; a puppet's override may extend the build's animation of the same name.
    /// </summary>
    private XElement? ModelOf(XElement element)
    {
        if (element.Attribute("like")?.Value is not { } like)
            return null;

        var model =
            like == element.Attribute("name")?.Value
                ? replaced.GetValueOrDefault(element)
                : elements.GetValueOrDefault(like);
        return model ?? throw PuppetFiles.Wrong(element, $"it is like \"{like}\", which this build lacks");
    }

    /// <summary>The animation's own keys, plus its base's keys for the parts that it doesn't animate.</summary>
    private IEnumerable<XElement> WithBase(XElement element)
    {
        var own = element.Elements().ToList();
        if (ModelOf(element) is not { } model)
            return own;

        var ownParts = own.Attributes().Select(attribute => attribute.Name).Where(name => name != "at").ToHashSet();
        var inherited = WithBase(model)
            .Select(key =>
            {
                var copy = new XElement(key);
                copy.Attributes().Where(attribute => ownParts.Contains(attribute.Name)).Remove();
                return copy;
            });
        return inherited.Concat(own);
    }

    private Dictionary<string, List<(float At, PartPose Pose)>> ReadKeys(
        IEnumerable<XElement> keys,
        int frames,
        bool loops
    )
    {
        var tracks = new Dictionary<string, List<(float At, PartPose Pose)>>();
        foreach (var key in keys)
        {
            float at = PuppetFiles.Number(key, PuppetFiles.Text(key, "at"));
            if (at < 0 || at > frames || at == frames && !loops)
                throw PuppetFiles.Wrong(key, $"the key at {at} lies outside the animation's {frames} frames");

            foreach (var attribute in key.Attributes().Where(attribute => attribute.Name != "at"))
                Add(tracks, attribute, at);
        }
        return tracks;
    }

    private void Add(Dictionary<string, List<(float At, PartPose Pose)>> tracks, XAttribute attribute, float at)
    {
        string part = attribute.Name.LocalName;
        if (!partNames.Contains(part))
            throw PuppetFiles.Wrong(attribute, $"there is no part \"{part}\", only {string.Join(", ", partNames)}");

        if (!tracks.TryGetValue(part, out var track))
            tracks[part] = track = [];
        if (track.Count > 0 && track[^1].At >= at)
            throw PuppetFiles.Wrong(attribute, $"the key at {at} must come later than the one before it");
        track.Add((at, PoseText.Read(attribute)));
    }
}
