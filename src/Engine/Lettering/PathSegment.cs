/*
 * Evaluates, cuts and reshapes one piece of a path. A segment doesn't store where it starts, so
 * callers pass the start point, normally the previous segment's end. Lines and curves share the
 * type, and the methods branch on the flag because a line's control points carry no shape.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>A line or cubic Bézier curve that starts at the end of the previous segment.</summary>
public readonly record struct PathSegment(Vector2 Control1, Vector2 Control2, Vector2 End, bool IsCurve)
{
    public static PathSegment Line(Vector2 end) => new(end, end, end, false);

    public static PathSegment Curve(Vector2 control1, Vector2 control2, Vector2 end) =>
        new(control1, control2, end, true);

    public Vector2 At(Vector2 start, float t)
    {
        // The cubic formula would run unevenly here: with both controls on the end, t = 0.5 would
        // already be 7/8 of the way.
        if (!IsCurve)
            return Vector2.Lerp(start, End, t);
        float u = 1 - t;
        return u * u * u * start + 3 * u * u * t * Control1 + 3 * u * t * t * Control2 + t * t * t * End;
    }

    /// <summary>
    /// The first control point must differ from the start, as normalising a zero vector gives NaN.
    /// </summary>
    public Vector2 StartDirection(Vector2 start) => Vector2.Normalize((IsCurve ? Control1 : End) - start);

    public Vector2 EndDirection(Vector2 start) => Vector2.Normalize(End - (IsCurve ? Control2 : start));

    /// <summary>The part of the segment between two parameter values.</summary>
    public PathSegment Slice(Vector2 start, float first, float last)
    {
        // Only the last parameter matters for a line; the caller has to start the slice at
        // At(start, first).
        if (!IsCurve)
            return Line(Vector2.Lerp(start, End, last));
        // A cubic's handle is a third of its derivative times the parameter span: a slice from
        // 0.25 to 0.75 has handles of a sixth of the derivative.
        float third = (last - first) / 3;
        Vector2 from = At(start, first),
            end = At(start, last);
        return Curve(from + Derivative(start, first) * third, end - Derivative(start, last) * third, end);
    }

    private Vector2 Derivative(Vector2 start, float t)
    {
        float u = 1 - t;
        return 3 * (u * u * (Control1 - start) + 2 * u * t * (Control2 - Control1) + t * t * (End - Control2));
    }

    /// <summary>The segment with new end points: its tangent directions stay, and its handles scale.</summary>
    public PathSegment WithEndpoints(Vector2 oldStart, Vector2 start, Vector2 end)
    {
        if (!IsCurve)
            return Line(end);

        Vector2 handle1 = Control1 - oldStart,
            handle2 = End - Control2;
        // Expresses the old and new chords in handle lengths, so that each handle can grow on its
        // own. With handles (0,5) and (5,0), moving the chord from (10,10) to (20,10) changes (2,
        // 2) to (2, 4): the first handle stays, the second doubles.
        var (first, second) = Decompose(End - oldStart, handle1, handle2);
        var (newFirst, newSecond) = Decompose(end - start, handle1, handle2);
        float scale = (end - start).Length() / (End - oldStart).Length();
        // Small or negative shares would give wild or flipped handles, so these fall back to the
        // ratio of the chord lengths.
        float scale1 = first > 0.5f && newFirst > 0 ? newFirst / first : scale;
        float scale2 = second > 0.5f && newSecond > 0 ? newSecond / second : scale;
        return Curve(start + handle1 * scale1, end - handle2 * scale2, end);
    }

    // expresses a vector in terms of two directions; zero if they are nearly parallel
    private static (float First, float Second) Decompose(Vector2 distance, Vector2 first, Vector2 second)
    {
        // The cross product is the lengths times the sine of the angle, so directions within about
        // 14.5° of parallel give zeros, which sends the caller to its fallback.
        float cross = Cross(first, second);
        return MathF.Abs(cross) < 0.25f * first.Length() * second.Length()
            ? (0, 0)
            : (Cross(distance, second) / cross, Cross(first, distance) / cross);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
