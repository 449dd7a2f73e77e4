namespace Marchwyn.UI;

/// <summary>Oscillates a widget's scale, rotation, position and alpha along a sine wave.</summary>
public sealed class WidgetOscillator : Component
{
    private IColored? graphic;
    private Vector3 baseScale;
    private float baseAlpha;
    private Vector2 appliedOffset;

    /// <summary>The duration of one cycle.</summary>
    public float PeriodSeconds { get; set; } = 3;

    /// <summary>The offset into the cycle, from 0 to 1, so that neighbours don't move in step.</summary>
    public float Phase { get; set; }

    /// <summary>The largest added scale: 0.05 is subtle.</summary>
    public float ScaleAmount { get; set; }

    /// <summary>The largest rotation to either side.</summary>
    public float Degrees { get; set; }

    /// <summary>The largest displacement, in pixels to the right and up.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The largest fraction of its alpha that it loses, from 0 to 1.</summary>
    public float FadeAmount { get; set; }

    protected override void Created()
    {
        graphic = (IColored?)Get<Image>() ?? Get<Text>();
        baseScale = Object.LocalScale;
        baseAlpha = graphic?.Color.A ?? 1;
    }

    protected override void Frame()
    {
        float wave = MathF.Sin((Time.Cyclic / PeriodSeconds + Phase) * MathF.Tau);
        if (ScaleAmount != 0)
            Object.LocalScale = baseScale * (1 + ScaleAmount * (0.5f + 0.5f * wave));
        if (Degrees != 0)
            Object.LocalAngles = new Vector3(0, 0, Degrees * wave);
        if (FadeAmount != 0 && graphic is not null)
            graphic.Color = graphic.Color.WithAlpha(baseAlpha * (1 - FadeAmount * (0.5f - 0.5f * wave)));
        if (Offset == default)
            return;
        // other code may move the widget too, so only the difference is applied
        var next = Offset * wave;
        Object.LocalPosition += new Vector3(next - appliedOffset, 0);
        appliedOffset = next;
    }
}
