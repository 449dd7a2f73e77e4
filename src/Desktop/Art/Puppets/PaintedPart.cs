namespace Marchwyn.Desktop.Art.Puppets;

using SkiaSharp;

/// <summary>What a puppet's part looks like, recorded once and painted in every frame.</summary>
/// <param name="Outline">The part's whole shape, from which its ink lines are made.</param>
internal sealed record PaintedPart(SKPicture Picture, SKPath Shape, PartOutline Outline);

internal enum PartOutline
{
    /// <summary>The ink contour around the whole figure, and a thin line where the part covers others.</summary>
    Full,

    /// <summary>The contour only.</summary>
    Outer,

    /// <summary>Neither: glow, smoke, the flash of a blade.</summary>
    None,
}
