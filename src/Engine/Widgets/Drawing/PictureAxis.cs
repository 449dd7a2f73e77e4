namespace Marchwyn.Engine;

/// <summary>One direction of a picture that is spread over a length: where each part of it comes to lie.</summary>
/// <param name="From">Where the baked part begins, in pixels as drawn; <paramref name="To"/> where it ends.</param>
/// <param name="BorderFrom">The part at the beginning that keeps its size; <paramref name="BorderTo"/> the one at the end.</param>
/// <param name="Size">The whole picture's.</param>
/// <param name="Start">Where the length begins in the rectangle; <paramref name="End"/> where it ends.</param>
internal readonly record struct PictureAxis(
    float From, float To, float UvFrom, float UvTo, float BorderFrom, float BorderTo, float Size, float Start, float End)
{
    public readonly record struct Part(float From, float To, float UvFrom, float UvTo);

    private bool HasBorders => BorderFrom + BorderTo > 0;

    /// <summary>One of the three parts, cut at two places of the rectangle; null when nothing is left of it.</summary>
    public Part? Cut(int section, float min, float max)
    {
        float from = From, to = To;
        if (HasBorders)
        {
            from = section switch { 0 => From, 1 => Math.Max(From, BorderFrom), _ => Math.Max(From, Size - BorderTo) };
            to = section switch { 0 => Math.Min(To, BorderFrom), 1 => Math.Min(To, Size - BorderTo), _ => To };
        }
        else if (section != 1)
            return null;
        if (to <= from)
            return null;
        float first = Place(from), last = Place(to);
        float left = Math.Max(first, min), right = Math.Min(last, max);
        return right <= left ? null
            : new Part(left, right, UvAt(from + (to - from) * (left - first) / (last - first)),
                UvAt(from + (to - from) * (right - first) / (last - first)));
    }

    /// <summary>The texture place below a point of the rectangle, for pictures without borders.</summary>
    public float UvBelow(float place) => UvAt(Math.Clamp((place - Start) * Size / (End - Start), From, To));

    private float UvAt(float pixel) => UvFrom + (UvTo - UvFrom) * (pixel - From) / (To - From);

    private float Place(float pixel)
    {
        float length = End - Start;
        if (!HasBorders)
            return Start + length * pixel / Size;
        // borders that don't fit shrink alike
        float scale = Math.Min(1, length / (BorderFrom + BorderTo));
        if (pixel <= BorderFrom)
            return Start + pixel * scale;
        if (pixel >= Size - BorderTo)
            return End - (Size - pixel) * scale;
        float between = length - (BorderFrom + BorderTo) * scale;
        return Start + BorderFrom * scale + between * (pixel - BorderFrom) / (Size - BorderFrom - BorderTo);
    }
}
