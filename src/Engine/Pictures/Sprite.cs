namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>
/// A picture as the game knows it: name, size, pivot and borders, all in pixels at 1920 × 1080. Whoever bakes
/// it fills in where on which atlas page it stands.
/// </summary>
public sealed class Sprite(string name, Vector2 size, Vector2? pivot = null, Vector4 border = default)
{
    /// <summary>"ATLAS/NAME".</summary>
    public string Name => name;

    public Vector2 Size => size;

    /// <summary>From the upper left corner, y down.</summary>
    public Vector2 Pivot { get; } = pivot ?? size / 2;

    /// <summary>Left, top, right, bottom: the parts that keep their size when the picture is stretched.</summary>
    public Vector4 Border => border;

    /// <summary>Its vector file, when that isn't the one of its name: a tile's.</summary>
    public string? File { get; init; }

    /// <summary>Where in its file the picture begins; not at the corner for the tiles of a large one.</summary>
    public Vector2 Corner { get; init; }

    /// <summary>Where the baked picture stands; empty until it is baked.</summary>
    public PictureRegion Region { get; set; }

    /// <summary>Set once when the picture was first wanted, so that it is asked for only once.</summary>
    internal bool IsWanted { get; set; }

    public override string ToString() => name;
}

/// <summary>
/// A part of an atlas page: texture coordinates, and the rectangle that it fills, in pixels at 1920 × 1080 from the
/// pivot, y down. Empty margins are trimmed, so the rectangle may be smaller than the sprite.
/// </summary>
public readonly record struct PictureRegion(int Page, Vector2 UvMin, Vector2 UvMax, Vector2 Min, Vector2 Max)
{
    public bool IsBaked => UvMax.X > UvMin.X;
}
