/*
 * Holds the padding of a LayoutContainer and reads it from text. One, two or four numbers
 * separated by spaces are accepted; TryParse reports anything else as false, which Parse turns
 * into a FormatException.
 */
namespace Marchwyn.Engine.UI.Layout;

using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>Distances from the four sides of a rectangle, inwards.</summary>
[Expected("one number for all sides, two for left and right and for top and bottom, or four: left top right bottom")]
public readonly record struct Insets(float Left, float Top, float Right, float Bottom) : IParsable<Insets>
{
    public Insets(float all)
        : this(all, all, all, all) { }

    public float Horizontal => Left + Right;
    public float Vertical => Top + Bottom;
    /// <summary>
    /// Grid adds this to each cell's corner, since positions count from the lower left.
    /// </summary>
    public Vector2 LowerLeft => new(Left, Bottom);

    public static Insets Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var insets)
            ? insets
            : throw new FormatException($"'{text}' is not valid for insets");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Insets insets)
    {
        insets = default;
        var numbers = new List<float>(4);
        // Removing empty entries lets repeated, leading and trailing spaces pass. Null is read
        // like a text without numbers and fails at the count check.
        foreach (string part in (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!InvariantNumber.TryParse(part, out float number))
                return false;
            numbers.Add(number);
        }
        // The order of four is clockwise from the left: "1 2 3 4" sets Left 1, Top 2, Right 3 and
        // Bottom 4.
        insets = numbers switch
        {
            [var all] => new Insets(all),
            [var x, var y] => new Insets(x, y, x, y),
            [var left, var top, var right, var bottom] => new Insets(left, top, right, bottom),
            _ => default,
        };
        return numbers.Count is 1 or 2 or 4;
    }
}
