namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Reads a unit's puppet and animations from the content's "units" folder.</summary>
public sealed class PuppetReader
{
    /// <summary>The default height of a unit's pivot above the ground, in pixels at 1920 × 1080.</summary>
    private const float PivotHeight = 34;

    private readonly string folder;

    public PuppetReader(string folder) => this.folder = folder;

    public IEnumerable<string> Names =>
        Directory
            .EnumerateFiles(folder, "*.svg")
            .Select(file => Path.GetFileNameWithoutExtension(file))
            .Order(StringComparer.Ordinal);

    /// <summary>Loads the root element of a unit's vector drawing; not cached.</summary>
    public XElement DrawingOf(string name) => PuppetDrawing.Load(folder, name);

    public Puppet Read(string name)
    {
        var root = DrawingOf(name);
        var parts = root.Elements().Where(IsPart).Select(ReadPart).ToList();
        CheckReferences(root, parts);

        var poses = new PoseReader();
        string build = PuppetFiles.Text(root, "data-build");
        string buildFile = Path.Combine(folder, "poses", build + ".xml");
        if (!File.Exists(buildFile))
            throw PuppetFiles.Wrong(root, $"there are no poses for the build \"{build}\"");
        poses.Add(buildFile, []);

        string ownFile = Path.Combine(folder, name + ".poses.xml");
        if (File.Exists(ownFile))
            poses.Add(ownFile, parts.Select(part => part.Name));

        return new Puppet(name, ReadMeasures(root), parts, poses.Animations());
    }

    /// <summary>Whether an element of a drawing is one of its parts, and not a definition.</summary>
    public static bool IsPart(XElement element) => element.Name.LocalName == "g";

    private static PuppetMeasures ReadMeasures(XElement root)
    {
        var viewBox = PuppetFiles.Numbers(root, "viewBox", 4);
        float pixelsPerUnit = PuppetFiles.Number(root, PuppetFiles.Text(root, "width")) / viewBox[2];
        var pivot = PuppetFiles.Point(root, "data-pivot");
        var ground =
            root.Attribute("data-ground") != null
                ? PuppetFiles.Point(root, "data-ground")
                : pivot + new Vector2(0, PivotHeight / pixelsPerUnit);
        float height = root.Attribute("data-height") is { } text ? PuppetFiles.Number(root, text.Value) : 100;
        return new PuppetMeasures(new Vector2(viewBox[2], viewBox[3]), pivot, ground, height, pixelsPerUnit);
    }

    private static PuppetPart ReadPart(XElement element) =>
        new(
            PuppetFiles.Text(element, "id"),
            PuppetFiles.Point(element, "data-joint"),
            element.Attribute("data-parent")?.Value,
            element.Attribute("data-hidden")?.Value == "true",
            element.Attribute("data-view")?.Value.Split(' ') ?? [],
            element.Attribute("data-replaces")?.Value,
            element.Attribute("data-holds") is { } held
                ? new PartGrip(held.Value, PuppetFiles.Point(element, "data-hand"))
                : null
        );

    private static void CheckReferences(XElement root, List<PuppetPart> parts)
    {
        foreach (var (element, part) in root.Elements().Where(IsPart).Zip(parts))
        {
            foreach (string? other in new[] { part.Parent, part.Replaces, part.Grip?.Part })
            {
                if (other != null && parts.All(candidate => candidate.Name != other))
                    throw PuppetFiles.Wrong(
                        element,
                        $"\"{part.Name}\" names a part \"{other}\", which this puppet lacks"
                    );
            }

            var above = part;
            for (int steps = 0; above.Parent != null; steps++)
            {
                if (steps > parts.Count)
                    throw PuppetFiles.Wrong(element, $"\"{part.Name}\" is its own ancestor");
                above = parts.First(candidate => candidate.Name == above.Parent);
            }
        }
    }
}
