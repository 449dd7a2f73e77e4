namespace Marchwyn.Engine.Objects;

using System.Diagnostics.CodeAnalysis;
using Marchwyn.Engine.Content;

/// <summary>An object category for contacts, picking and cameras. A game has at most 64.</summary>
[Expected("the name of a layer from content/layers.xml")]
public readonly record struct Layer : IParsable<Layer>
{
    private static readonly List<string> Names = ["Default"];
    private static bool isDeclared;

    private readonly byte index;

    private Layer(int index) => this.index = (byte)index;

    public string Name => Names[index];
    internal ulong Bit => 1UL << index;

    /// <summary>The layer with this name. Code may create new layers; content may only use declared ones.</summary>
    public static Layer Named(string name)
    {
        int found = Names.IndexOf(name);
        if (found >= 0)
            return new Layer(found);
        if (Names.Count == 64)
            throw new InvalidOperationException($"layer '{name}' exceeds the limit of 64 layers");
        Names.Add(name);
        return new Layer(Names.Count - 1);
    }

    /// <summary>Declares the layers that content may use; an empty list allows any name.</summary>
    internal static void Declare(IReadOnlyList<string> names)
    {
        foreach (string name in names)
            Named(name);
        isDeclared = names.Count > 0;
    }

    public static Layer Parse(string text, IFormatProvider? provider) =>
        TryParse(text, provider, out var layer) ? layer : throw new FormatException($"there is no layer '{text}'");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Layer layer)
    {
        layer = default;
        if (string.IsNullOrEmpty(text) || (isDeclared && !Names.Contains(text)))
            return false;
        layer = Named(text);
        return true;
    }

    public override string ToString() => Name;
}
