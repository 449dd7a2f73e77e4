/*
 * Assembles a puppet from its drawing, the animation catalogue and pose files. Read turns the
 * drawing's top-level groups into parts, checks the names they refer to, then feeds one PoseReader
 * the build's poses followed by those of the drawing's lineage, and collects the animations last.
 * Only the folder is kept between calls, so each Read builds everything anew.
 */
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

    /// <summary>
    /// Each get lists the folder again; the ordinal sort makes the order independent of file system
    /// and culture.
    /// </summary>
    public IEnumerable<string> Names =>
        Directory
            .EnumerateFiles(folder, "*.svg")
            .Select(file => Path.GetFileNameWithoutExtension(file))
            .Order(StringComparer.Ordinal);

    /// <summary>Loads the root element of a unit's vector drawing; not cached.</summary>
    public XElement LoadDrawing(string name) => VectorDrawing.Load(folder, name);

    public Puppet Read(string name)
    {
        // For a variant this is the root of its base, so the build and the measures are read from
        // there.
        var root = LoadDrawing(name);
        var parts = root.Elements().Where(IsPart).Select(ReadPart).ToList();
        CheckReferences(root, parts);

        var catalog = new AnimationCatalog(Path.Combine(folder, "animations.xml"));
        var poses = new PoseReader(catalog);
        string build = PuppetXml.ReadText(root, "data-build");
        string buildFile = Path.Combine(folder, "poses", build + ".xml");
        if (!File.Exists(buildFile))
            throw PuppetXml.Error(root, $"there are no poses for the build \"{build}\"");
        poses.Add(buildFile, []);

        // Bases come before the unit itself. The paths include their folders, as a base may lie in
        // another one. Unlike the build's file, these are optional.
        foreach (string file in VectorDrawing.GetLineage(folder, name))
        {
            string ownFile = file + ".poses.xml";
            if (File.Exists(ownFile))
                poses.Add(ownFile, parts.Select(part => part.Name));
        }

        return new Puppet(name, ReadMetrics(root), parts, poses.Animations(), catalog);
    }

    /// <summary>Whether an element of a drawing is one of its parts, and not a definition.</summary>
    public static bool IsPart(XElement element) => element.Name.LocalName == "g";

    private static PuppetMetrics ReadMetrics(XElement root)
    {
        var viewBox = PuppetXml.ReadNumbers(root, "viewBox", 4);
        // With width 128 and viewBox "0 0 256 256" this is 0.5, so without data-ground the ground
        // lies 34 / 0.5 = 68 units below the pivot.
        float pixelsPerUnit = PuppetXml.ParseNumber(root, PuppetXml.ReadText(root, "width")) / viewBox[2];
        var pivot = PuppetXml.ReadPoint(root, "data-pivot");
        var ground =
            root.Attribute("data-ground") != null
                ? PuppetXml.ReadPoint(root, "data-ground")
                : pivot + new Vector2(0, PivotHeight / pixelsPerUnit);
        float height = root.Attribute("data-height") is { } text ? PuppetXml.ParseNumber(root, text.Value) : 100;
        return new PuppetMetrics(new Vector2(viewBox[2], viewBox[3]), pivot, ground, height, pixelsPerUnit);
    }

    /// <summary>
    /// The id and data-joint are required, and data-hand too once data-holds is present. Only the
    /// exact value "true" hides a part.
    /// </summary>
    private static PuppetPart ReadPart(XElement element) =>
        new(
            PuppetXml.ReadText(element, "id"),
            PuppetXml.ReadPoint(element, "data-joint"),
            element.Attribute("data-parent")?.Value,
            element.Attribute("data-hidden")?.Value == "true",
            element.Attribute("data-view")?.Value.Split(' ') ?? [],
            element.Attribute("data-replaces")?.Value,
            element.Attribute("data-holds") is { } held
                ? new PartGrip(held.Value, PuppetXml.ReadPoint(element, "data-hand"))
                : null
        );

    private static void CheckReferences(XElement root, List<PuppetPart> parts)
    {
        // Both sequences come from the same filter in the same order, so each part meets its own
        // element, which locates the errors.
        foreach (var (element, part) in root.Elements().Where(IsPart).Zip(parts))
        {
            foreach (string? other in new[] { part.Parent, part.Replaces, part.Grip?.Part })
            {
                if (other != null && parts.All(candidate => candidate.Name != other))
                    throw PuppetXml.Error(
                        element,
                        $"\"{part.Name}\" names a part \"{other}\", which this puppet lacks"
                    );
            }

            var ancestor = part;
            for (int steps = 0; ancestor.Parent != null; steps++)
            {
                // Without a loop there are at most parts.Count - 1 steps up, so exceeding the
                // count proves one. For two parts that are each other's parent, it throws when
                // steps reaches 3.
                if (steps > parts.Count)
                    throw PuppetXml.Error(element, $"\"{part.Name}\" is its own ancestor");
                ancestor = parts.First(candidate => candidate.Name == ancestor.Parent);
            }
        }
    }
}
