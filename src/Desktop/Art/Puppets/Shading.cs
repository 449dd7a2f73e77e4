namespace Marchwyn.Desktop;

using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

/// <summary>
/// Gives shapes their shade, a crescent at the lower right, and a thin light at the upper left:
/// a shape asks for them with <c>data-shade="#colour"</c> and <c>data-light="#colour"</c>, each with a width if need be.
/// </summary>
internal static class Shading
{
    private const float ShadeWidth = 2.6f, LightWidth = 1.2f;

    /// <summary>Adds the shade and light that the shapes below an element ask for.</summary>
    public static void Apply(XElement drawing)
    {
        foreach (var shape in drawing.Descendants().Where(shape => shape.Attribute("data-shade") != null).ToList())
            Shade(shape);
    }

    private static void Shade(XElement shape)
    {
        var (shade, shadeWidth) = Read(shape, "data-shade", ShadeWidth);
        var (light, lightWidth) = Read(shape, "data-light", LightWidth);
        var ns = shape.Name.Namespace;

        // the shape's own line is drawn again above the shade
        var line = new XElement(shape);
        line.SetAttributeValue("fill", "none");

        using var whole = ShapeOf(shape);
        using var dark = whole.Op(Moved(whole, -shadeWidth), SKPathOp.Difference)!;
        var added = new List<XElement> { Fill(ns, dark, shade) };
        if (light != "none")
        {
            using var bright = whole.Op(Moved(whole, lightWidth), SKPathOp.Difference)!.Op(dark, SKPathOp.Difference)!;
            added.Add(Fill(ns, bright, light));
        }
        added.Add(line);
        shape.AddAfterSelf(added);
    }

    private static (string Colour, float Width) Read(XElement shape, string attribute, float width)
    {
        var words = (shape.Attribute(attribute)?.Value ?? "none").Split(' ');
        return (words[0], words.Length > 1 ? float.Parse(words[1], CultureInfo.InvariantCulture) : width);
    }

    private static SKPath ShapeOf(XElement shape)
    {
        var alone = new XElement(shape);
        alone.SetAttributeValue("fill", "black");
        alone.SetAttributeValue("stroke", "none");
        using var svg = PartRecorder.Draw(shape.Document!.Root!, alone); // a shape being drawn has a document
        return Silhouette.Of(svg);
    }

    private static SKPath Moved(SKPath path, float distance)
    {
        var moved = new SKPath(path);
        moved.Offset(distance, distance);
        return moved;
    }

    private static XElement Fill(XNamespace ns, SKPath path, string colour) =>
        new(ns + "path", new XAttribute("d", path.ToSvgPathData()), new XAttribute("fill", colour), new XAttribute("stroke", "none"));
}
