/*
 * Adds shade and light to marked SVG shapes by inserting new path elements after them. Apply finds
 * the shapes, and Shade cuts each crescent out of the shape's outline by subtracting a shifted
 * copy of it. The new fills carry an id prefix by which IsShading recognises them later, so that
 * they don't count towards a silhouette.
 */
namespace Marchwyn.Desktop.Art.Puppets;

using System.Globalization;
using System.Xml.Linq;
using Marchwyn.Engine.Content;
using SkiaSharp;

/// <summary>
/// Adds a crescent of shade at the lower right and a highlight at the upper left to shapes with
/// <c>data-shade="#colour"</c> and <c>data-light="#colour"</c>, each with an optional width.
/// </summary>
internal static class Shading
{
    private const string IdPrefix = "shade-";
    private const float ShadeWidth = 2.6f,
        LightWidth = 1.2f;

    /// <summary>Shades all marked shapes below an element.</summary>
    public static void Apply(XElement drawing)
    {
        // The list is needed because Shade adds elements while this loop runs, among them a copy
        // that has the data-shade attribute itself.
        foreach (var shape in drawing.Descendants().Where(shape => shape.Attribute("data-shade") != null).ToList())
            Shade(shape);
    }

    /// <summary>Whether this class added the element, on top of an existing shape.</summary>
    public static bool IsShading(string? elementId) =>
        elementId != null && elementId.StartsWith(IdPrefix, StringComparison.Ordinal);

    private static void Shade(XElement shape)
    {
        var (shade, shadeWidth) = Read(shape, "data-shade", ShadeWidth);
        var (light, lightWidth) = Read(shape, "data-light", LightWidth);

        // redraw the shape's stroke on top of the shade
        var line = new XElement(shape);
        // The copy keeps the stroke and the transform but must not cover the shade with its fill.
        line.SetAttributeValue("fill", "none");

        using var outline = ToPath(shape);
        // What the copy moved to the upper left doesn't cover is the crescent at the lower right.
        // For a circle of radius 10 around (50, 50) and a width of 2.6, the copy's centre is
        // (47.4, 47.4): (59, 50) lies outside it and is shaded, (41, 50) inside and is not.
        using var dark = outline.Op(Moved(outline, -shadeWidth), SKPathOp.Difference)!;
        var added = new List<XElement> { Fill(shape, dark, shade) };
        if (light != "none")
        {
            // Taking away the dark area as well keeps the crescents from overlapping where their
            // tips meet.
            using var bright = outline
                .Op(Moved(outline, lightWidth), SKPathOp.Difference)!
                .Op(dark, SKPathOp.Difference)!;
            added.Add(Fill(shape, bright, light));
        }
        // Later siblings are painted on top, so the line must come last.
        added.Add(line);
        shape.AddAfterSelf(added);
    }

    /// <summary>
    /// "#a06030 4" gives that colour and the width 4, "#a06030" the default width; a missing
    /// attribute gives the colour "none".
    /// </summary>
    private static (string Color, float Width) Read(XElement shape, string attribute, float width)
    {
        var words = (shape.Attribute(attribute)?.Value ?? "none").Split(' ');
        return (words[0], words.Length > 1 ? float.Parse(words[1], CultureInfo.InvariantCulture) : width);
    }

    /// <summary>
    /// A missing number counts as 0, and path data that can't be parsed gives an empty path.
    /// </summary>
    private static SKPath ToPath(XElement shape)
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

    /// <summary>
    /// Moves a copy by the same distance right and down, or left and up if it is negative; 2.6 is
    /// about 3.7 along the diagonal.
    /// </summary>
    private static SKPath Moved(SKPath path, float distance)
    {
        var moved = new SKPath(path);
        moved.Offset(distance, distance);
        return moved;
    }

    /// <summary>
    /// The path is in the shape's own coordinates, so it needs the same transform. XElement copies
    /// an attribute that already has a parent and ignores null.
    /// </summary>
    private static XElement Fill(XElement shape, SKPath path, string color) =>
        new(
            shape.Name.Namespace + "path",
            new XAttribute("id", IdPrefix + Guid.NewGuid()), // the SVG library drops duplicate ids
            new XAttribute("fill", color),
            new XAttribute("stroke", "none"),
            new XAttribute("d", path.ToSvgPathData()),
            shape.Attribute("transform")
        );
}
