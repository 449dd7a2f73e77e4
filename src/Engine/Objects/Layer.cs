namespace Marchwyn.Engine;

using System.Diagnostics.CodeAnalysis;

/// <summary>What kind of thing an object is, for contacts, picking and cameras. At most 64 in a game.</summary>
[Expected("the name of a layer from layers.xml")]
public readonly record struct Layer : IParsable<Layer>
{
    private static readonly List<string> Names = ["Default"];
    private static bool isComplete;

    private readonly byte index;

    private Layer(int index) => this.index = (byte)index;

    public string Name => Names[index];
    internal ulong Bit => 1UL << index;

    /// <summary>The layer of this name; code may name new ones, content only those that were declared.</summary>
    public static Layer Named(string name)
    {
        int found = Names.IndexOf(name);
        if (found >= 0)
            return new Layer(found);
        if (Names.Count == 64)
            throw new InvalidOperationException($"layer '{name}' is one too many: there are 64 already");
        Names.Add(name);
        return new Layer(Names.Count - 1);
    }

    internal static void Declare(IEnumerable<string> names)
    {
        foreach (string name in names)
            Named(name);
        isComplete = true;
    }

    public static Layer Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var layer) ? layer : throw new FormatException($"there is no layer '{text}'");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Layer layer)
    {
        layer = default;
        if (string.IsNullOrEmpty(text) || (isComplete && !Names.Contains(text)))
            return false;
        layer = Named(text);
        return true;
    }

    public override string ToString() => Name;
}

/// <summary>A set of layers.</summary>
[Expected("names of layers from layers.xml, or 'all'")]
public readonly record struct Layers(ulong Bits) : IParsable<Layers>
{
    public static readonly Layers All = new(ulong.MaxValue);
    public static readonly Layers None = default;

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
        layers = new Layers(bits);
        return true;
    }
}
