/*
 * Resolves a variant's drawing by loading its base first, recursively, and then editing that tree
 * in place: colours, then shown parts, then hidden ones. The returned root is the base's, so the
 * size and other attributes on it come from there. Bad pairs and unknown part names are reported
 * against the variant's file.
 */
namespace Marchwyn.Engine.Rendering.Puppets;

using System.Xml.Linq;

/// <summary>
/// Loads a unit's vector drawing. A variant (<c>data-like="soldier"</c>) has no shapes of its own; it recolours its
/// base (<c>data-colours="#old #new …"</c>) and shows or hides parts (<c>data-show</c>, <c>data-hide</c>).
/// </summary>
internal static class PuppetDrawing
{
    public static XElement Load(string folder, string name)
    {
        var root = PuppetFiles.Load(Path.Combine(folder, name + ".svg"));
        if (root.Attribute("data-like") is not { } model)
            return root;

        var drawing = Load(folder, model.Value);
        var colours = Words(root, "data-colours");
        if (colours.Length % 2 != 0)
            throw PuppetFiles.Wrong(root, "data-colours should be pairs: an old colour, a new one");
        // Matches by prefix, ignoring case, and keeps the tail: with "#aa0000 #00bb00",
        // "#AA0000;x" becomes "#00bb00;x". The root's own attributes aren't visited.
        foreach (var attribute in drawing.Descendants().Attributes())
        {
            int old = Array.FindIndex(
                colours,
                colour => attribute.Value.StartsWith(colour, StringComparison.OrdinalIgnoreCase)
            );
            if (old >= 0 && old % 2 == 0)
                attribute.Value = colours[old + 1] + attribute.Value[colours[old].Length..];
        }

        foreach (string part in Words(root, "data-show"))
            Part(part).SetAttributeValue("data-hidden", null);
        // Comes after data-show, which would fail on a part already removed.
        foreach (string part in Words(root, "data-hide"))
            Part(part).Remove();
        return drawing;

        XElement Part(string part) =>
            drawing.Elements().FirstOrDefault(element => element.Attribute("id")?.Value == part)
            ?? throw PuppetFiles.Wrong(root, $"\"{model.Value}\" has no part \"{part}\"");
    }

    /// <summary>
    /// Drops empty words, as an empty prefix would match every value.
    /// </summary>
    private static string[] Words(XElement element, string attribute) =>
        (element.Attribute(attribute)?.Value ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
