namespace Marchwyn.Engine.Rendering.Puppets;

using System.Xml.Linq;
using Marchwyn.Engine.Content;

/// <summary>
/// Loads the SVG of a unit or sprite. A variant (<c>data-like="BASE"</c>) has no shapes of its own; it recolours its
/// base (<c>data-colours="#old #new …"</c>) and shows or hides parts (<c>data-show</c>, <c>data-hide</c>).
/// </summary>
public static class VectorDrawing
{
    public static XElement Load(string folder, string name)
    {
        var root = XmlFile.Load(Path.Combine(folder, name + ".svg"));
        if (root.Attribute("data-like") is not { } baseName)
            return root;

        var drawing = Load(folder, baseName.Value);
        var colors = SplitAttribute(root, "data-colours").Chunk(2).ToList();
        if (colors.Exists(static pair => pair.Length < 2))
            throw PuppetXml.Error(root, "data-colours should be pairs: an old colour, a new one");
        foreach (var attribute in drawing.Descendants().Attributes())
            if (
                colors.Find(pair => attribute.Value.StartsWith(pair[0], StringComparison.OrdinalIgnoreCase))
                is [var oldColor, var newColor]
            )
                attribute.Value = newColor + attribute.Value[oldColor.Length..];

        foreach (string part in SplitAttribute(root, "data-show"))
            Part(part).SetAttributeValue("data-hidden", null);
        foreach (string part in SplitAttribute(root, "data-hide"))
            Part(part).Remove();
        return drawing;

        XElement Part(string part) =>
            drawing.Elements().FirstOrDefault(element => element.Attribute("id")?.Value == part)
            ?? throw PuppetXml.Error(root, $"\"{baseName.Value}\" has no part \"{part}\"");
    }

    /// <summary>The drawing and those that it is a variant of, the original first.</summary>
    public static List<string> GetLineage(string folder, string name)
    {
        var lineage = XmlFile.Load(Path.Combine(folder, name + ".svg")).Attribute("data-like") is { } baseName
            ? GetLineage(folder, baseName.Value)
            : [];
        lineage.Add(name);
        return lineage;
    }

    private static string[] SplitAttribute(XElement element, string attribute) =>
        (element.Attribute(attribute)?.Value ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
