namespace Marchwyn.Modes;

/// <summary>The counterpart of <see cref="IntVariable"/> for texts.</summary>
[ContentFolder("variables")]
public sealed class StringVariable
{
    public string Value { get; set; } = "";

    public override string ToString() => Value;
}
