namespace Marchwyn.UI;

/// <summary>Keeps a widget in motion while nothing happens: it swells, rolls, rises and fades a little, on and on.</summary>
public sealed class Lively : Component
{
    private IColored? picture;
    private Vector3 scale;
    private float alpha;
    private Vector2 shift;

    /// <summary>How long one round takes.</summary>
    public float Seconds { get; set; } = 3;

    /// <summary>Where in its round it begins, from 0 to 1: neighbours look better when they don't move in step.</summary>
    public float Start { get; set; }

    /// <summary>How much larger it gets: 0.05 is a calm breath.</summary>
    public float Swell { get; set; }

    /// <summary>How far it rolls to either side.</summary>
    public float Degrees { get; set; }

    /// <summary>How far it wanders, in pixels to the right and up.</summary>
    public Vector2 Rise { get; set; }

    /// <summary>How much of its colour it loses at most, from 0 to 1.</summary>
    public float Fade { get; set; }

    protected override void Created()
    {
        picture = (IColored?)Get<Image>() ?? Get<Text>();
        scale = Object.LocalScale;
        alpha = picture?.Color.A ?? 1;
    }

    protected override void Frame()
    {
        float wave = MathF.Sin((Time.Now / Seconds + Start) * MathF.Tau);
        if (Swell != 0)
            Object.LocalScale = scale * (1 + Swell * (0.5f + 0.5f * wave));
        if (Degrees != 0)
            Object.LocalAngles = new Vector3(0, 0, Degrees * wave);
        if (Fade != 0 && picture is not null)
            picture.Color = picture.Color.WithAlpha(alpha * (1 - Fade * (0.5f - 0.5f * wave)));
        if (Rise == default)
            return;
        // others may move the widget meanwhile, so only the difference counts
        var next = Rise * wave;
        Object.LocalPosition += new Vector3(next - shift, 0);
        shift = next;
    }
}
