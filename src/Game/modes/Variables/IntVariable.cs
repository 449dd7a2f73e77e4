namespace Marchwyn.Modes;

/// <summary>A number that components share by naming the same file in content/variables. It is not saved.</summary>
[ContentFolder("variables")]
public sealed class IntVariable
{
    public int Value { get; set; }

    public void SetValue(int value) => Value = value;

    [PublicAPI]
    public void SetValue(IntVariable value) => Value = value.Value;

    [PublicAPI]
    public void ApplyChange(int amount) => Value += amount;

    [PublicAPI]
    public void ApplyChange(IntVariable amount) => Value += amount.Value;

    public override string ToString() => $"{Value}";
}
