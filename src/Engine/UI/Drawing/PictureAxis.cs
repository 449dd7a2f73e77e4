namespace Marchwyn.Engine.UI.Drawing;

/// <summary>One direction of a picture that is spread over a length: where each part of it comes to lie.</summary>
/// <param name="From">Where the baked part begins, in pixels as drawn; <paramref name="To"/> where it ends.</param>
/// <param name="BorderFrom">The part at the beginning that keeps its size; <paramref name="BorderTo"/> the one at the end.</param>
/// <param name="Size">The whole picture's.</param>
/// <param name="IsTiled">What lies between the borders is repeated, not stretched.</param>
/// <param name="Start">Where the length begins in the rectangle; <paramref name="End"/> where it ends.</param>
internal readonly record struct PictureAxis(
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
    public readonly record struct Part(float From, float To, float UvFrom, float UvTo);

    private bool HasBorders => BorderFrom + BorderTo > 0;

    /// <summary>Borders that don't fit shrink alike.</summary>
    private float BorderScale => Math.Min(1, (End - Start) / (BorderFrom + BorderTo));

    private float Middle => Size - BorderFrom - BorderTo;
    private float MiddleStart => Start + BorderFrom * BorderScale;
    private float MiddleLength => End - Start - (BorderFrom + BorderTo) * BorderScale;

    private int Repeats => IsTiled ? Math.Max(1, (int)MathF.Round(MiddleLength / Middle)) : 1;

    /// <summary>Two borders and what lies between them, or one part without borders.</summary>
    public int Count => HasBorders ? 2 + Repeats : 1;

    /// <summary>A part, cut at two places of the rectangle; null when nothing is left of it.</summary>
    public Part? Cut(int index, float min, float max)
    {
        if (!HasBorders)
            return Cut(From, To, Start + (End - Start) * From / Size, Start + (End - Start) * To / Size, min, max);
        float scale = BorderScale;
        if (index == 0)
            return Cut(
                From,
                Math.Min(To, BorderFrom),
                Start + From * scale,
                Start + Math.Min(To, BorderFrom) * scale,
                min,
                max
            );
        float last = Size - BorderTo;
        if (index == Count - 1)
            return Cut(
                Math.Max(From, last),
                To,
                End - (Size - Math.Max(From, last)) * scale,
                End - (Size - To) * scale,
                min,
                max
            );
        float length = MiddleLength / Repeats;
        float start = MiddleStart + length * (index - 1);
        // clear edges were trimmed, beyond them lie other pictures
        float from = Math.Max(BorderFrom, From),
            to = Math.Min(last, To);
        return Cut(
            from,
            to,
            start + (from - BorderFrom) * length / Middle,
            start + (to - BorderFrom) * length / Middle,
            min,
            max
        );
    }

    /// <summary>The texture place below a point of the rectangle, for pictures without borders.</summary>
    public float UvBelow(float place) => UvAt(Math.Clamp((place - Start) * Size / (End - Start), From, To));

    private float UvAt(float pixel) => UvFrom + (UvTo - UvFrom) * (pixel - From) / (To - From);

    private Part? Cut(float from, float to, float start, float end, float min, float max)
    {
        float left = Math.Max(start, min),
            right = Math.Min(end, max);
        if (to <= from || right <= left)
            return null;
        float perPixel = (to - from) / (end - start);
        return new Part(left, right, UvAt(from + (left - start) * perPixel), UvAt(from + (right - start) * perPixel));
    }
}
