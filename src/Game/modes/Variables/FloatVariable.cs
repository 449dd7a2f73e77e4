/*
 * Holds one mutable float that all holders of the same instance see. The overloads that take
 * another variable read its number once and keep no link to it.
 */
namespace Marchwyn.Modes;

/// <summary>The counterpart of <see cref="IntVariable"/> for fractions.</summary>
[ContentFolder("variables")]
public sealed class FloatVariable
{
    public float Value { get; set; }

    [PublicAPI]
    public void SetValue(float value) => Value = value;

    [PublicAPI]
    public void SetValue(FloatVariable value) => Value = value.Value;

    [PublicAPI]
    public void ApplyChange(float amount) => Value += amount;

    [PublicAPI]
    public void ApplyChange(FloatVariable amount) => Value += amount.Value;

    public override string ToString() => $"{Value}";
}
