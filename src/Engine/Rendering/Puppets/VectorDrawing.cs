namespace Marchwyn.Engine.Rendering.Puppets;

using System.Xml.Linq;
using Marchwyn.Engine.Content;

/// <summary>
/// Loads the SVG of a unit or sprite. A variant (<c>data-like="BASE"</c>) has no shapes of its own; it recolours its
/// base (<c>data-colours="#old #new …"</c>) and shows or hides parts (<c>data-show</c>, <c>data-hide</c>). With
/// <c>data-portrait="FILE"</c> a unit takes the head and the colours of a portrait. A path with
/// <c>data-around="ID"</c> is the area around that other path.
/// </summary>
public static class VectorDrawing
{
    public static XElement Load(string folder, string name)
    {
        var root = LoadFile(ref folder, name);
        if (root.Attribute("data-like") is not { } baseName)
            return root;

        var drawing = Load(folder, baseName.Value);
        Recolour(drawing, root);
        foreach (string part in SplitAttribute(root, "data-show"))
            Part(part).SetAttributeValue("data-hidden", null);
        foreach (string part in SplitAttribute(root, "data-hide"))
            Part(part).Remove();
        if (root.Attribute("data-portrait") is { } portrait)
        {
            string portraitFolder = folder;
            Recolour(drawing, LoadFile(ref portraitFolder, portrait.Value));
            PortraitHead.Attach(drawing, Load(folder, portrait.Value));
        }
        return drawing;

        XElement Part(string part) =>
            drawing.Elements().FirstOrDefault(element => element.Attribute("id")?.Value == part)
            ?? throw PuppetXml.Error(root, $"\"{baseName.Value}\" has no part \"{part}\"");
    }

    /// <summary>The files of the drawing and of those that it is made from, without extension, the original first.</summary>
    public static List<string> GetLineage(string folder, string name)
    {
        var root = LoadFile(ref folder, name);
        var sources = new[] { root.Attribute("data-like"), root.Attribute("data-portrait") }.OfType<XAttribute>();
        return
        [
            .. sources.SelectMany(source => GetLineage(folder, source.Value)),
            Path.Combine(folder, Path.GetFileName(name)),
        ];
    }

    /// <summary>A name may lead to another folder, in which the file then finds those that it refers to.</summary>
    private static XElement LoadFile(ref string folder, string name)
    {
        string file = Path.Combine(folder, name + ".svg");
        folder = Path.GetDirectoryName(file) ?? "";
        var root = XmlFile.Load(file);
        foreach (var path in root.Descendants().Where(static path => path.Attribute("data-around") is not null))
            Surround(root, path);
        return root;
    }

    private static void Surround(XElement root, XElement path)
    {
        string id = path.Attribute("data-around")!.Value; // the caller has found it
        string shape =
            root.Descendants().FirstOrDefault(other => other.Attribute("id")?.Value == id)?.Attribute("d")?.Value
            ?? throw PuppetXml.Error(path, $"there is no path \"{id}\"");
        path.SetAttributeValue("fill-rule", "evenodd");
        path.SetAttributeValue("d", $"M-400 -400H1400V1400H-400Z{shape}");
    }

    private static void Recolour(XElement drawing, XElement variant)
    {
        var colors = SplitAttribute(variant, "data-colours").Chunk(2).ToList();
        if (colors.Exists(static pair => pair.Length < 2))
            throw PuppetXml.Error(variant, "data-colours should be pairs: an old colour, a new one");
        foreach (var attribute in drawing.Descendants().Attributes())
            if (
                colors.Find(pair => attribute.Value.StartsWith(pair[0], StringComparison.OrdinalIgnoreCase))
                is [var oldColor, var newColor]
            )
                attribute.Value = newColor + attribute.Value[oldColor.Length..];
    }

    private static string[] SplitAttribute(XElement element, string attribute) =>
        (element.Attribute(attribute)?.Value ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
