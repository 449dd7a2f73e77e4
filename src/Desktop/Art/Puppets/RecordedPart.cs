namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>A puppet's part, recorded once and replayed in every frame.</summary>
/// <param name="Shape">The part's silhouette, from which its outlines are drawn.</param>
internal sealed record RecordedPart(SKPicture Picture, SKPath Shape, PartOutline Outline);

internal enum PartOutline
{
    /// <summary>The contour around the whole figure, and a thin line where the part covers others.</summary>
    Full,

    /// <summary>The contour only.</summary>
    Outer,

    /// <summary>Neither: glow, smoke, the flash of a blade.</summary>
    None,
}
