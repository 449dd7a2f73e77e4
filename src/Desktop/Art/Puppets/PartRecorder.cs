/*
 * Turns an SVG drawing into one picture and one silhouette per part, keyed by the part's id.
 * Shading is added to the XML first, then the whole drawing is parsed once, and each part's node
 * is recorded from that scene.
 */
namespace Marchwyn.Desktop.Art.Puppets;

using System.Xml.Linq;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Rendering.Puppets;
using Svg.Skia;

/// <summary>Records each part of a puppet's drawing separately.</summary>
internal static class PartRecorder
{
    // parts may reach beyond the drawing's edges
    private static readonly ShimSkiaSharp.SKRect Unbounded = new(-5000, -5000, 5000, 5000);

    /// <summary>
    /// Changes the given tree: the shading stays in it, and so do the marks that ask for it, so a
    /// second call on the same tree would shade it again. Two parts with one id make ToDictionary
    /// throw.
    /// </summary>
    public static Dictionary<string, RecordedPart> Record(XElement root)
    {
        Shading.Apply(root);

        using var svg = new SKSvg();
        svg.FromSvg(root.ToString());
        return root.Elements()
            .Where(PuppetReader.IsPart)
            .ToDictionary(
                part => part.Attribute("id")!.Value, // the reader rejects parts without an id
                part => Record(svg, part)
            );
    }

    private static RecordedPart Record(SKSvg svg, XElement part)
    {
        string name = part.Attribute("id")!.Value;
        if (
            !svg.TryGetRetainedSceneNodeById(name, out var node)
            || node is null
            || svg.CreateRetainedSceneNodeModel(node, Unbounded) is not { } model
        )
            throw new ContentException($"the part \"{name}\" shows nothing");

        // A missing or unknown value counts as a full outline.
        var outline = part.Attribute("data-outline")?.Value switch
        {
            "none" => PartOutline.None,
            "outer" => PartOutline.Outer,
            _ => PartOutline.Full,
        };
        return new RecordedPart(svg.SkiaModel.ToSKPicture(model)!, Silhouette.Create(svg.SkiaModel, model), outline);
    }
}
