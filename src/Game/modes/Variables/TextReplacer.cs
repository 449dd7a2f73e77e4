namespace Marchwyn.Modes;

/// <summary>Shows a shared variable in a text widget.</summary>
public sealed class TextReplacer : Component
{
    private double shownNumber;

    public Text Text { get; set; }
    public bool AlwaysUpdate { get; set; }

    /// <summary>Any shared object. Content sets it through one of the typed members.</summary>
    public object? Variable { get; set; }

    public IntVariable? IntVariable
    {
        get => Variable as IntVariable;
        set => Variable = value;
    }

    public FloatVariable? FloatVariable
    {
        get => Variable as FloatVariable;
        set => Variable = value;
    }

    [PublicAPI]
    public StringVariable? StringVariable
    {
        get => Variable as StringVariable;
        set => Variable = value;
    }

    /// <summary>NaN, which equals nothing, for a variable that is not a number.</summary>
    private double Number => (double?)IntVariable?.Value ?? FloatVariable?.Value ?? double.NaN;

    protected override void Enabled() => Show();

    protected override void Frame()
    {
        // formatting a number allocates
        if (AlwaysUpdate && Number != shownNumber)
            Show();
    }

    private void Show()
    {
        shownNumber = Number;
        Text.Value = Variable?.ToString() ?? "";
    }
}
