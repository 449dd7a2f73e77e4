/*
 * Collects animation elements from one or more pose files and turns them into animations with one
 * track of keys for each part. Add only stores the elements by name and gathers the part names;
 * Animations does the actual reading, so call it after the last Add. That delay lets an animation
 * be like one that stands further down or in a later file, and lets poses use part names that are
 * added later. Input that breaks the rules is reported through PuppetFiles.Wrong.
 */
namespace Marchwyn.Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Reads a file of key poses: a build's, or one that belongs to a single puppet and adds to its build's.</summary>
internal sealed class PoseReader
{
    private readonly Dictionary<string, XElement> elements = [];
    /// <summary>
    /// Grows with each file and holds for all of them; the figure itself can be posed without being
    /// listed.
    /// </summary>
    private readonly HashSet<string> partNames = [Puppet.Figure];

    /// <summary>Adds a file's animations; they replace those of the same name.</summary>
    /// <param name="furtherParts">Parts that the poses may name beside those that the file itself lists.</param>
    public void Add(string path, IEnumerable<string> furtherParts)
    {
        var root = PuppetFiles.Load(path);
        partNames.UnionWith(furtherParts);
        partNames.UnionWith((root.Attribute("parts")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries));

        foreach (var element in root.Elements())
        {
            string name = PuppetFiles.Text(element, "name");
            if (!PuppetAnimations.All.Contains(name))
                throw PuppetFiles.Wrong(element, $"there is no animation \"{name}\" for units, only {string.Join(", ", PuppetAnimations.All)}");
            elements[name] = element;
        }
    }

    /// <summary>
    /// Reads everything afresh on each call, so mistakes in the keys show up here and not in Add.
    /// </summary>
    public IReadOnlyDictionary<string, PuppetAnimation> Animations() => elements.ToDictionary(pair => pair.Key, pair => Read(pair.Value));

    private PuppetAnimation Read(XElement element)
    {
        int frames = (int)PuppetFiles.Number(element, PuppetFiles.Text(element, "frames"));
        bool loops = element.Attribute("loops")?.Value == "true";
        var views = (element.Attribute("views")?.Value ?? "side").Split(' ');

        var keys = new Dictionary<string, List<(float, PartPose)>>();
        // Only keys are inherited; frames, loops and views come from this element. Inherited keys
        // must fit its length too: with 10 frames, a key at 15 from a longer model is refused.
        foreach (var key in WithBase(element))
        {
            float at = PuppetFiles.Number(key, PuppetFiles.Text(key, "at"));
            if (at < 0 || at >= frames)
                throw PuppetFiles.Wrong(key, $"the key at {at} lies outside the animation's {frames} frames");

            foreach (var attribute in key.Attributes().Where(attribute => attribute.Name != "at"))
                Add(keys, attribute, at);
        }

        var tracks = keys.ToDictionary(pair => pair.Key, pair => new PoseTrack(pair.Value, loops ? frames : 0));
        return new PuppetAnimation(PuppetFiles.Text(element, "name"), frames, loops, views, tracks);
    }

    /// <summary>The keys of the animation that this one is like, as far as it has none for the same part, and its own.</summary>
    private IEnumerable<XElement> WithBase(XElement element)
    {
        var own = element.Elements().ToList();
        if (element.Attribute("like") is not { } like)
            return own;

        if (!elements.TryGetValue(like.Value, out var model) || model == element)
            throw PuppetFiles.Wrong(element, $"it is like \"{like.Value}\", which this build lacks");

        // A part named in any own key replaces all of the model's keys for that part. If the model
        // moves arm and leg and this one names only arm, the leg keys stay and the arm keys go.
        var ownParts = own.Attributes().Select(attribute => attribute.Name).Where(name => name != "at").ToHashSet();
        var inherited = WithBase(model).Select(key =>
        {
            // Works on a copy, because the model's element is still needed unchanged for its own
            // animation and for others like it.
            var copy = new XElement(key);
            copy.Attributes().Where(attribute => ownParts.Contains(attribute.Name)).Remove();
            return copy;
        });
        // Own keys may start earlier than the last inherited one: the two share no part, and Add
        // checks the order for each part separately.
        return inherited.Concat(own);
    }

    private void Add(Dictionary<string, List<(float At, PartPose)>> keys, XAttribute attribute, float at)
    {
        string part = attribute.Name.LocalName;
        if (!partNames.Contains(part))
            throw PuppetFiles.Wrong(attribute, $"there is no part \"{part}\", only {string.Join(", ", partNames)}");

        if (!keys.TryGetValue(part, out var track))
            keys[part] = track = [];
        // Times must strictly rise within a part's track, so two keys for one part at the same
        // frame are refused as well.
        if (track.Count > 0 && track[^1].At >= at)
            throw PuppetFiles.Wrong(attribute, $"the key at {at} must come later than the one before it");
        track.Add((at, Pose(attribute)));
    }

    /// <summary>"turn 20 move 0 -3 scale 1.1 0.9 show": any of these words, in any order.</summary>
    private static PartPose Pose(XAttribute attribute)
    {
        var pose = PartPose.Rest;
        var words = new Queue<string>(attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // Takes numbers from the same queue as the loop below, so each word uses up its own: "move
        // 0 -3 show" leaves "show" as the next word, while in "turn 20 5" the 5 is taken for a
        // word and refused.
        float Next() => PuppetFiles.Number(attribute, words.TryDequeue(out string? word) ? word : "");
        Vector2 NextPair() => new(Next(), Next());

        while (words.TryDequeue(out string? word))
        {
            // Each word changes only its own part of the pose, and a repeated one overrides the
            // earlier: "turn 10 turn 20" turns by 20.
            pose = word switch
            {
                "rest" => pose,
                "turn" => pose with { Turn = Next() },
                "move" => pose with { Move = NextPair() },
                "scale" => pose with { Scale = NextPair() },
                "show" => pose with { Look = PartLook.Shown },
                "hide" => pose with { Look = PartLook.Hidden },
                "over" => pose with { Order = PartOrder.Over },
                "under" => pose with { Order = PartOrder.Under },
                _ => throw PuppetFiles.Wrong(attribute, $"\"{word}\" is no pose, expected rest, turn, move, scale, show, hide, over or under"),
            };
        }
        return pose;
    }
}
