namespace Marchwyn.Modes;

/// <summary>The counterpart of <see cref="IntVariable"/> for fractions.</summary>
[ContentFolder("variables")]
public sealed class FloatVariable
{
    public float Value { get; set; }

    public void SetValue(float value) => Value = value;

    public void SetValue(FloatVariable value) => Value = value.Value;

    public void ApplyChange(float amount) => Value += amount;

    public void ApplyChange(FloatVariable amount) => Value += amount.Value;

    public override string ToString() => $"{Value}";
}
