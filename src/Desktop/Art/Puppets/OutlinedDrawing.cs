namespace Marchwyn.Desktop.Art.Puppets;

using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Marchwyn.Engine.Rendering.Puppets;
using SkiaSharp;

/// <summary>
/// Draws a sprite that is made of parts, with the same outlines and shading as units. Its root gives the contour's
/// width: <c>data-contour="3.4"</c>.
/// </summary>
internal static class OutlinedDrawing
{
    private const float LineWidthRatio = 0.45f;

    public static bool HasContour(XElement root) => root.Attribute("data-contour") != null;

    /// <param name="size">The drawing's size on the canvas.</param>
    public static void Draw(SKCanvas canvas, XElement root, Vector2 size)
    {
        var box = ReadNumbers(root, "viewBox");
        float contour = ReadNumbers(root, "data-contour")[0];
        var recorded = PartRecorder.Record(root);
        var parts = root.Elements()
            .Where(PuppetReader.IsPart)
            .Select(part => (recorded[part.Attribute("id")!.Value], SKMatrix.Identity))
            .ToList(); // the recorder has found them by their ids

        canvas.Scale(size.X / box[2], size.Y / box[3]);
        canvas.Translate(-box[0], -box[1]);
        OutlineDrawer.Draw(
            canvas,
            parts,
            parts.Select(part => part.Item1.Shape).ToList(),
            contour,
            contour * LineWidthRatio
        );
    }

    private static float[] ReadNumbers(XElement root, string attribute) =>
        (root.Attribute(attribute)?.Value ?? throw new InvalidDataException($"it has no {attribute}"))
            .Split(' ')
            .Select(word => float.Parse(word, CultureInfo.InvariantCulture))
            .ToArray();
}
