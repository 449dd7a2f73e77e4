namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>
/// A part of an atlas page: its texture coordinates, and its rectangle relative to the pivot in pixels at 1920 × 1080,
/// y down. Empty margins are trimmed, so the rectangle may be smaller than the sprite.
/// </summary>
public readonly record struct AtlasRegion(int Page, Vector2 UvMin, Vector2 UvMax, Vector2 Min, Vector2 Max)
{
    /// <summary>The visible parts; null where the whole rectangle is always drawn.</summary>
    public SpriteMesh? Mesh { get; init; }

    public bool IsBaked => UvMax.X > UvMin.X;
}
