namespace Marchwyn.Desktop;

using System.Xml.Linq;
using Marchwyn.Engine;
using SkiaSharp;
using Svg.Skia;

/// <summary>Cuts a puppet's drawing into its parts.</summary>
internal static class PartRecorder
{
    // parts may reach beyond the drawing's edges, so each is recorded on a wide sheet
    public const int Margin = 1000;

    public static Dictionary<string, PaintedPart> Record(string drawing)
    {
        var root = XDocument.Load(drawing).Root!; // a document without a root does not load
        Shading.Apply(root);
        return root.Elements().Where(PuppetReader.IsPart).ToDictionary(
            part => part.Attribute("id")!.Value, // the reader has refused parts without a name
            part => Record(root, part));
    }

    /// <summary>Draws one element of a drawing alone, in the drawing's own units.</summary>
    public static SKSvg Draw(XElement root, XElement element)
    {
        var sheet = new XElement(root.Name, root.Attributes(), root.Elements().Where(other => !PuppetReader.IsPart(other)), element);
        sheet.SetAttributeValue("viewBox", $"{-Margin} {-Margin} {2 * Margin} {2 * Margin}");
        sheet.SetAttributeValue("width", 2 * Margin);
        sheet.SetAttributeValue("height", 2 * Margin);

        var svg = new SKSvg();
        svg.FromSvg(sheet.ToString());
        return svg;
    }

    private static PaintedPart Record(XElement root, XElement part)
    {
        var outline = part.Attribute("data-outline")?.Value switch
        {
            "none" => PartOutline.None,
            "outer" => PartOutline.Outer,
            _ => PartOutline.Full,
        };

        using var svg = Draw(root, part);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(-Margin, -Margin, 2 * Margin, 2 * Margin));
        canvas.Translate(-Margin, -Margin);
        svg.Draw(canvas);
        return new PaintedPart(recorder.EndRecording(), Silhouette.Of(svg), outline);
    }
}
