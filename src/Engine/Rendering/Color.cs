/*
 * Holds a colour, mixes it and converts it to and from text and packed vertex form. Hex and Parse
 * both go through TryParse; packing and ToString share ToByte, which clamps, so components may
 * leave the range from 0 to 1 until then.
 */
namespace Marchwyn.Engine.Rendering;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Marchwyn.Engine.Content;

/// <summary>An RGBA colour with components from 0 to 1, not premultiplied.</summary>
[Expected("a colour such as #ffcc00 or #ffcc0080")]
public readonly record struct Color(float R, float G, float B, float A = 1) : IParsable<Color>
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// White without alpha, so that a Lerp from here to White changes only the alpha.
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);

    public static Color Hex(string text) => Parse(text, null);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// The fraction isn't clamped; beyond 0 to 1 it extrapolates.
    /// </summary>
    public static Color Lerp(Color a, Color b, float fraction) =>
        new(
            a.R + (b.R - a.R) * fraction,
            a.G + (b.G - a.G) * fraction,
            a.B + (b.B - a.B) * fraction,
            a.A + (b.A - a.A) * fraction
        );

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Packs the colour for a vertex: premultiplied, with red in the lowest byte.</summary>
    /// <param name="glow">0 = alpha blending, 1 = additive.</param>
    public uint Premultiplied(float glow = 0)
    {
        float a = Math.Clamp(A, 0, 1);
        uint alpha = ToByte(a);
        // Glow lowers only the alpha and leaves the premultiplied colour as it is. For (1, 0.5, 0,
        // 0.5) the bytes are 128, 64, 0 and 128; a glow of 0.5 makes the last one 64.
        if (glow > 0)
            alpha = (uint)(alpha * (1 - Math.Min(glow, 1)));
        return ToByte(R * a) | ToByte(G * a) << 8 | ToByte(B * a) << 16 | alpha << 24;
    }

    /// <summary>
    /// Adding a half rounds to the nearest byte: 0.5 gives 128.
    /// </summary>
    private static uint ToByte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);

    public static Color Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var color) ? color : throw new FormatException($"'{text}' is not a colour");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Color color)
    {
        color = default;
        if (
            text is not { Length: 7 or 9 }
            || text[0] != '#'
            || !uint.TryParse(
                text.AsSpan(1),
                NumberStyles.AllowHexSpecifier,
                CultureInfo.InvariantCulture,
                out uint bits
            )
        )
            return false;
        // Without alpha digits the colour is opaque: ffcc00 becomes ffcc00ff, so both lengths
        // unpack alike.
        if (text.Length == 7)
            bits = bits << 8 | 255;
        color = new Color(
            (bits >> 24) / 255f,
            (bits >> 16 & 255) / 255f,
            (bits >> 8 & 255) / 255f,
            (bits & 255) / 255f
        );
        return true;
    }

    /// <summary>
    /// Writes all eight digits, alpha included, in a form that Parse accepts.
    /// </summary>
    public override string ToString() => $"#{ToByte(R):x2}{ToByte(G):x2}{ToByte(B):x2}{ToByte(A):x2}";
}
