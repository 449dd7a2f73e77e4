/*
 * Describes where a rectangle is attached to its parent and reads that from text. TryParse first
 * looks the text up among the names, ignoring case, and only then reads it as four numbers: the x
 * and y of Min, then those of Max. Parse relies on it and turns a failure into a FormatException.
 */
namespace Marchwyn.Engine.UI.Layout;

using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>
/// Two normalised points in the parent, from (0, 0) at the lower left to (1, 1) at the upper right, that a rectangle is
/// attached to. Where they differ, the rectangle stretches with the parent.
/// </summary>
[Expected(
    "topLeft, top, topRight, left, center, right, bottomLeft, bottom, bottomRight, stretch, stretchTop, stretchBottom, "
        + "stretchLeft, stretchRight, stretchWide, stretchTall or four numbers from 0 to 1"
)]
public readonly record struct Anchor(Vector2 Min, Vector2 Max) : IParsable<Anchor>
{
    public static readonly Anchor Center = new(new Vector2(0.5f), new Vector2(0.5f));
    public static readonly Anchor Stretch = new(Vector2.Zero, Vector2.One);

    /// <summary>
    /// Must stay below Center and Stretch: static fields are initialised in the order of their
    /// declaration, and the table copies both.
    /// </summary>
    private static readonly Dictionary<string, Anchor> Named = new(StringComparer.OrdinalIgnoreCase)
    {
        ["topLeft"] = At(0, 1),
        ["top"] = At(0.5f, 1),
        ["topRight"] = At(1, 1),
        ["left"] = At(0, 0.5f),
        ["center"] = Center,
        ["right"] = At(1, 0.5f),
        ["bottomLeft"] = At(0, 0),
        ["bottom"] = At(0.5f, 0),
        ["bottomRight"] = At(1, 0),
        ["stretch"] = Stretch,
        ["stretchTop"] = new(new Vector2(0, 1), Vector2.One),
        ["stretchBottom"] = new(Vector2.Zero, new Vector2(1, 0)),
        ["stretchLeft"] = new(Vector2.Zero, new Vector2(0, 1)),
        ["stretchRight"] = new(new Vector2(1, 0), Vector2.One),
        ["stretchWide"] = new(new Vector2(0, 0.5f), new Vector2(1, 0.5f)),
        ["stretchTall"] = new(new Vector2(0.5f, 0), new Vector2(0.5f, 1)),
    };

    /// <summary>The default pivot for this anchor.</summary>
    public Vector2 Pivot => (Min + Max) / 2;

    public static Anchor At(float x, float y) => new(new Vector2(x, y), new Vector2(x, y));

    public static Anchor Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var anchor) ? anchor : throw new FormatException($"'{text}' is not an anchor");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Anchor anchor)
    {
        // Null ends here too: the second lookup finds no name, returns false and sets the anchor
        // to its default.
        if (text is null || Named.TryGetValue(text, out anchor))
            return Named.TryGetValue(text ?? "", out anchor);
        anchor = default;
        Span<float> parts = stackalloc float[4];
        int count = 0;
        // The count is checked before the write, so a fifth part fails instead of running past the
        // buffer. Empty parts are not removed, so a double space passes an empty part to the
        // number parser.
        foreach (var part in text.AsSpan().Split(' '))
            if (count == 4 || !InvariantNumber.TryParse(text.AsSpan(part), out parts[count++]))
                return false;
        // "0 0.5 1 0.5" gives Min (0, 0.5) and Max (1, 0.5), the same as stretchWide. With fewer
        // than four numbers the anchor is still filled in, but the result is false.
        anchor = new Anchor(new Vector2(parts[0], parts[1]), new Vector2(parts[2], parts[3]));
        return count == 4;
    }
}
