namespace Marchwyn.Desktop.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>Whole pixels of a target; those at the right and at the bottom no longer belong to it.</summary>
internal readonly record struct PixelBox(int Left, int Top, int Right, int Bottom)
{
    public bool IsEmpty => Left >= Right || Top >= Bottom;

    /// <summary>Finds the pixels whose middles lie in the bounds of a quad.</summary>
    public static PixelBox Around(ReadOnlySpan<Vertex> corners, float scale)
    {
        var (a, b, c, d) = (corners[0].Position, corners[1].Position, corners[2].Position, corners[3].Position);
        var from = Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, d)) * scale;
        var to = Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, d)) * scale;
        return new PixelBox(Round(from.X), Round(from.Y), Round(to.X), Round(to.Y));
    }

    public static PixelBox Scaled(ClipRect box, float scale) =>
        new(
            (int)(box.X * scale),
            (int)(box.Y * scale),
            (int)(box.X * scale) + (int)(box.Width * scale),
            (int)(box.Y * scale) + (int)(box.Height * scale)
        );

    public PixelBox Intersect(in PixelBox other) =>
        new(
            Math.Max(Left, other.Left),
            Math.Max(Top, other.Top),
            Math.Min(Right, other.Right),
            Math.Min(Bottom, other.Bottom)
        );

    /// <summary>Returns the first pixel whose middle lies at a place or after it.</summary>
    public static int Round(float place) => (int)MathF.Ceiling(place - 0.5f);
}
