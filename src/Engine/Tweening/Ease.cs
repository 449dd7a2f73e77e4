namespace Marchwyn.Engine.Tweening;

/// <summary>Easing functions.</summary>
public enum Ease
{
    OutQuad,
    Linear,
    InQuad,
    InOutQuad,
    InSine,
    OutSine,
    InOutSine,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
}

public static class Easing
{
    private const float Overshoot = 1.70158f;

    /// <summary>The eased progress at the normalised time t.</summary>
    public static float At(this Ease ease, float t) =>
        ease switch
        {
            Ease.Linear => t,
            Ease.InQuad => Quad(t),
            Ease.OutQuad => 1 - Quad(1 - t),
            Ease.InOutQuad => Both(t, Quad),
            Ease.InSine => Sine(t),
            Ease.OutSine => 1 - Sine(1 - t),
            Ease.InOutSine => Both(t, Sine),
            Ease.InQuint => Quint(t),
            Ease.OutQuint => 1 - Quint(1 - t),
            Ease.InOutQuint => Both(t, Quint),
            Ease.InExpo => Expo(t),
            Ease.OutExpo => 1 - Expo(1 - t),
            Ease.InOutExpo => Both(t, Expo),
            Ease.InBack => Back(t),
            Ease.OutBack => 1 - Back(1 - t),
            Ease.InOutBack => Both(t, Back),
            Ease.InBounce => 1 - Bounce(1 - t),
            Ease.OutBounce => Bounce(t),
            Ease.InOutBounce => Both(t, static x => 1 - Bounce(1 - x)),
            _ => t,
        };

    /// <summary>Eases in over the first half, and mirrors that in the second.</summary>
    private static float Both(float t, Func<float, float> rise) => t < 0.5f ? rise(2 * t) / 2 : 1 - rise(2 - 2 * t) / 2;

    private static float Quad(float t) => t * t;

    private static float Quint(float t) => t * t * t * t * t;

    private static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    private static float Expo(float t) =>
        t <= 0 ? 0
        : t >= 1 ? 1
        : MathF.Pow(2, 10 * (t - 1));

    private static float Back(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    private static float Bounce(float t)
    {
        const float height = 7.5625f,
            width = 2.75f;
        if (t < 1 / width)
            return height * t * t;
        if (t < 2 / width)
            return height * (t -= 1.5f / width) * t + 0.75f;
        if (t < 2.5f / width)
            return height * (t -= 2.25f / width) * t + 0.9375f;
        return height * (t -= 2.625f / width) * t + 0.984375f;
    }
}
