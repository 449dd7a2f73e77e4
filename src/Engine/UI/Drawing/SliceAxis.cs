namespace Marchwyn.Engine.UI.Drawing;

/// <summary>One axis of a nine-slice: maps a sprite's borders and centre onto a length.</summary>
/// <param name="From">The start of the baked part, in sprite pixels; <paramref name="To"/> is its end.</param>
/// <param name="BorderFrom">The fixed border at the start; <paramref name="BorderTo"/> is the one at the end.</param>
/// <param name="Size">The sprite's full size.</param>
/// <param name="IsTiled">The centre is repeated, not stretched.</param>
/// <param name="Start">The start in the rectangle; <paramref name="End"/> is the end.</param>
internal readonly record struct SliceAxis(
    float From,
    float To,
    float UvFrom,
    float UvTo,
    float BorderFrom,
    float BorderTo,
    float Size,
    bool IsTiled,
    float Start,
    float End
)
{
    public readonly record struct Slice(float From, float To, float UvFrom, float UvTo);

    private bool HasBorders => BorderFrom + BorderTo > 0;

    /// <summary>Borders that don't fit shrink proportionally.</summary>
    private float BorderScale => Math.Min(1, (End - Start) / (BorderFrom + BorderTo));

    private float CenterSize => Size - BorderFrom - BorderTo;
    private float CenterStart => Start + BorderFrom * BorderScale;
    private float CenterLength => End - Start - (BorderFrom + BorderTo) * BorderScale;

    private int Repeats => IsTiled ? Math.Max(1, (int)MathF.Round(CenterLength / CenterSize)) : 1;

    /// <summary>The number of slices: two borders plus the centre's repeats, or one without borders.</summary>
    public int Count => HasBorders ? 2 + Repeats : 1;

    /// <summary>A slice clipped to a range of the rectangle; null if nothing remains.</summary>
    public Slice? GetSlice(int index, float min, float max)
    {
        if (!HasBorders)
            return GetSlice(From, To, Start + (End - Start) * From / Size, Start + (End - Start) * To / Size, min, max);
        float scale = BorderScale;
        if (index == 0)
            return GetSlice(
                From,
                Math.Min(To, BorderFrom),
                Start + From * scale,
                Start + Math.Min(To, BorderFrom) * scale,
                min,
                max
            );
        float last = Size - BorderTo;
        if (index == Count - 1)
            return GetSlice(
                Math.Max(From, last),
                To,
                End - (Size - Math.Max(From, last)) * scale,
                End - (Size - To) * scale,
                min,
                max
            );
        float length = CenterLength / Repeats;
        float start = CenterStart + length * (index - 1);
        // transparent edges were trimmed, and sampling beyond them would read other sprites
        float from = Math.Max(BorderFrom, From),
            to = Math.Min(last, To);
        return GetSlice(
            from,
            to,
            start + (from - BorderFrom) * length / CenterSize,
            start + (to - BorderFrom) * length / CenterSize,
            min,
            max
        );
    }

    /// <summary>The texture coordinate at a position in the rectangle, for sprites without borders.</summary>
    public float UvAtPosition(float position) => UvAt(Math.Clamp((position - Start) * Size / (End - Start), From, To));

    private float UvAt(float pixel) => UvFrom + (UvTo - UvFrom) * (pixel - From) / (To - From);

    private Slice? GetSlice(float from, float to, float start, float end, float min, float max)
    {
        float left = Math.Max(start, min),
            right = Math.Min(end, max);
        if (to <= from || right <= left)
            return null;
        float perPixel = (to - from) / (end - start);
        return new Slice(left, right, UvAt(from + (left - start) * perPixel), UvAt(from + (right - start) * perPixel));
    }
}
