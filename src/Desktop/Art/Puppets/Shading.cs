namespace Marchwyn.Desktop.Art.Puppets;

using System.Globalization;
using System.Xml.Linq;
using Marchwyn.Engine.Content;
using SkiaSharp;

/// <summary>
/// Gives shapes their shade, a crescent at the lower right, and a thin light at the upper left:
/// a shape asks for them with <c>data-shade="#colour"</c> and <c>data-light="#colour"</c>, each with a width if need be.
/// </summary>
internal static class Shading
{
    private const string IdStart = "shade-";
    private const float ShadeWidth = 2.6f,
        LightWidth = 1.2f;

    /// <summary>Adds the shade and light that the shapes below an element ask for.</summary>
    public static void Apply(XElement drawing)
    {
        foreach (var shape in drawing.Descendants().Where(shape => shape.Attribute("data-shade") != null).ToList())
            Shade(shape);
    }

    /// <summary>Whether an element was added here, and so lies on a shape that is there already.</summary>
    public static bool IsShading(string? elementId) =>
        elementId != null && elementId.StartsWith(IdStart, StringComparison.Ordinal);

    private static void Shade(XElement shape)
    {
        var (shade, shadeWidth) = Read(shape, "data-shade", ShadeWidth);
        var (light, lightWidth) = Read(shape, "data-light", LightWidth);

        // the shape's own line is drawn again above the shade
        var line = new XElement(shape);
        line.SetAttributeValue("fill", "none");

        using var whole = ShapeOf(shape);
        using var dark = whole.Op(Moved(whole, -shadeWidth), SKPathOp.Difference)!;
        var added = new List<XElement> { Fill(shape, dark, shade) };
        if (light != "none")
        {
            using var bright = whole.Op(Moved(whole, lightWidth), SKPathOp.Difference)!.Op(dark, SKPathOp.Difference)!;
            added.Add(Fill(shape, bright, light));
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
        float Number(string attribute) =>
            float.Parse(shape.Attribute(attribute)?.Value ?? "0", CultureInfo.InvariantCulture);
        float x = Number("cx"),
            y = Number("cy");
        return shape.Name.LocalName switch
        {
            "path" => SKPath.ParseSvgPathData(shape.Attribute("d")?.Value ?? "") ?? new SKPath(),
            "circle" => Oval(x, y, Number("r"), Number("r")),
            "ellipse" => Oval(x, y, Number("rx"), Number("ry")),
            var other => throw new ContentException($"only a path, a circle or an ellipse can be shaded, no {other}"),
        };
    }

    private static SKPath Oval(float x, float y, float radiusX, float radiusY)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new SKRect(x - radiusX, y - radiusY, x + radiusX, y + radiusY));
        return builder.Detach();
    }

    private static SKPath Moved(SKPath path, float distance)
    {
        var moved = new SKPath(path);
        moved.Offset(distance, distance);
        return moved;
    }

    private static XElement Fill(XElement shape, SKPath path, string colour) =>
        new(
            shape.Name.Namespace + "path",
            new XAttribute("id", IdStart + Guid.NewGuid()), // the drawing library forgets an id that comes twice
            new XAttribute("fill", colour),
            new XAttribute("stroke", "none"),
            new XAttribute("d", path.ToSvgPathData()),
            shape.Attribute("transform")
        );
}
