namespace Marchwyn.Modes;

/// <summary>A number that is either a constant or the value of a shared variable.</summary>
public sealed class FloatReference
{
    public FloatReference() { }

    public FloatReference(float value) => ConstantValue = value;

    public bool UseConstant { get; set; } = true;
    public float ConstantValue { get; set; }
    public FloatVariable? Variable { get; set; }

    public float Value =>
        UseConstant ? ConstantValue : Variable?.Value ?? throw new InvalidOperationException("no variable is set");

    public static implicit operator float(FloatReference reference) => reference.Value;
}
