namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>A rectangle of the screen, in pixels, outside of which nothing is drawn.</summary>
public readonly record struct ClipRect(int X, int Y, int Width, int Height)
{
    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < X + Width && point.Y < Y + Height;

    public ClipRect Intersect(ClipRect outer)
    {
        int x = Math.Max(X, outer.X),
            y = Math.Max(Y, outer.Y);
        return new ClipRect(
            x,
            y,
            Math.Max(0, Math.Min(X + Width, outer.X + outer.Width) - x),
            Math.Max(0, Math.Min(Y + Height, outer.Y + outer.Height) - y)
        );
    }
}
