/*
 * Holds the padding of an Arranger and reads it from text. TryParse collects the numbers and lets
 * their count decide which sides they apply to; Parse wraps it and throws a FormatException on
 * failure.
 */
namespace Marchwyn.Engine.UI.Layout;

using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>Distances from the four sides of a rectangle, inwards.</summary>
[Expected("one number for all sides, two for left and right and for top and bottom, or four: left top right bottom")]
public readonly record struct Edges(float Left, float Top, float Right, float Bottom) : IParsable<Edges>
{
    public Edges(float all)
        : this(all, all, all, all) { }

    public float Wide => Left + Right;
    public float High => Top + Bottom;
    /// <summary>
    /// The offset from the rectangle's lower left corner to the padded area's, as y points up.
    /// </summary>
    public Vector2 LowerLeft => new(Left, Bottom);

    public static Edges Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var edges) ? edges : throw new FormatException($"'{text}' is not valid for insets");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Edges edges)
    {
        edges = default;
        var numbers = new List<float>(4);
        foreach (string part in (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!PlainNumber.TryRead(part, out float number))
                return false;
            numbers.Add(number);
        }
        // "10 20" gives 10 at the left and right and 20 at the top and bottom. No numbers, three,
        // or more than four leave the default, and the return below reports failure.
        edges = numbers switch
        {
            [var all] => new Edges(all),
            [var x, var y] => new Edges(x, y, x, y),
            [var left, var top, var right, var bottom] => new Edges(left, top, right, bottom),
            _ => default,
        };
        return numbers.Count is 1 or 2 or 4;
    }
}
