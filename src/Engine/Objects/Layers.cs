/*
 * Stores a set of layers as a 64-bit mask, one bit per layer index, so membership is a single AND.
 * Names become bits through Layer, whose registry decides which are accepted; declared layers must
 * therefore be registered before content is parsed.
 */
namespace Marchwyn.Engine.Objects;

using System.Diagnostics.CodeAnalysis;
using Marchwyn.Engine.Content;

/// <summary>A set of layers.</summary>
[Expected("names of layers from content/layers.xml, or 'all'")]
public readonly record struct Layers(ulong Bits) : IParsable<Layers>
{
    public static readonly Layers All = new(ulong.MaxValue);
    public static readonly Layers None = default;

    /// <summary>
    /// Unknown names are created as new layers, unlike in TryParse once layers have been declared.
    /// </summary>
    public static Layers Of(params ReadOnlySpan<string> names)
    {
        ulong bits = 0;
        foreach (string name in names)
            bits |= Layer.Named(name).Bit;
        return new Layers(bits);
    }

    public bool Has(Layer layer) => (Bits & layer.Bit) != 0;

    public static Layers Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var layers) ? layers : throw new FormatException($"'{text}' has an unknown layer");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Layers layers)
    {
        layers = default;
        if (text is null)
            return false;
        // Only the whole text counts as this keyword; in "all Default" it is looked up as a layer
        // name.
        if (text == "all")
        {
            layers = All;
            return true;
        }
        ulong bits = 0;
        foreach (string name in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!Layer.TryParse(name, provider, out var layer))
                return false;
            bits |= layer.Bit;
        }
        // Assigned only after every name has parsed, so failure leaves the empty set. Empty text
        // succeeds with no layers.
        layers = new Layers(bits);
        return true;
    }
}
