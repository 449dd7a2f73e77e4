/*
 * Parses a range from text such as 2 or 1..5, samples it with the caller's random numbers and
 * writes it back as one number if both bounds are equal.
 */
namespace Marchwyn.Engine.Particles;

using System.Diagnostics.CodeAnalysis;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;

/// <summary>A range of floats to pick random values from.</summary>
[Expected("a number or a range such as 1..5")]
public readonly record struct FloatRange(float Min, float Max) : IParsable<FloatRange>
{
    public float Sample(RandomNumbers random) => random.Range(Min, Max);

    public static FloatRange Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var range) ? range : throw new FormatException($"'{text}' is not a range");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out FloatRange range)
    {
        range = default;
        string[] bounds = (text ?? "").Split("..");
        // A single number leaves one element, which is both first and last, so 2 becomes 2..2,
        // while 1..2..3 has three and is rejected.
        if (
            bounds.Length > 2
            || !InvariantNumber.TryParse(bounds[0], out float min)
            || !InvariantNumber.TryParse(bounds[^1], out float max)
        )
            return false;
        range = new FloatRange(min, max);
        // A reversed range such as 5..1 fails with the range already filled, so callers must check
        // the result.
        return min <= max;
    }

    public override string ToString() => Min == Max ? $"{Min}" : $"{Min}..{Max}";
}
