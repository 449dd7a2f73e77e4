namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>
/// Rectangles that cover all visible pixels of a baked image. A large ring or arc is mostly empty, and a transparent
/// pixel costs as much to draw as any other.
/// </summary>
/// <param name="Parts">As fractions of the atlas region; they don't overlap.</param>
public sealed record SpriteMesh((Vector2 Min, Vector2 Max)[] Parts)
{
    /// <summary>An additional quad costs about as much as this many pixels.</summary>
    private const float PixelsPerQuad = 500;

    private readonly float emptyShare =
        1 - Parts.Sum(static part => (part.Max.X - part.Min.X) * (part.Max.Y - part.Min.Y));

    /// <summary>Whether the parts are cheaper than one quad that covers this many pixels.</summary>
    public bool IsCheaperThanQuad(float pixels) => pixels * emptyShare > Parts.Length * PixelsPerQuad;
}
