/*
 * Parses a whole-number range from text such as 2 or 1..5, and samples it with both bounds
 * included.
 */
namespace Marchwyn.Engine.Particles;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>An inclusive range of integers to pick random values from.</summary>
[Expected("a whole number or a range such as 1..5")]
public readonly record struct IntRange(int Min, int Max) : IParsable<IntRange>
{
    /// <summary>
    /// The inclusive Max becomes the end of the range passed on, so 1..5 asks for Range(1, 6).
    /// </summary>
    public int Sample(RandomNumbers random) => random.Range(Min, Max + 1);

    public static IntRange Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var range) ? range : throw new FormatException($"'{text}' is not a range");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out IntRange range)
    {
        range = default;
        string[] bounds = (text ?? "").Split("..");
        // int.TryParse refuses empty text, so null, an empty string and a half-open range such as
        // 1.. all fail. Signs are accepted: -3..-1 splits into -3 and -1.
        if (
            bounds.Length > 2
            || !int.TryParse(bounds[0], CultureInfo.InvariantCulture, out int min)
            || !int.TryParse(bounds[^1], CultureInfo.InvariantCulture, out int max)
        )
            return false;
        range = new IntRange(min, max);
        return min <= max;
    }

    public override string ToString() => Min == Max ? $"{Min}" : $"{Min}..{Max}";
}
