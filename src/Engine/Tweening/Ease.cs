/*
 * Maps a normalised time to eased progress. Most families define only their "in" curve: "out" is
 * that curve turned round, 1 - f(1 - t), and InOut joins two half-size copies, so InOutQuad at
 * 0.75 gives 1 - Quad(0.5) / 2 = 0.875. Bounce is the exception, written as an "out" curve and
 * turned round for "in". Values without a case of their own run linearly.
 */
namespace Marchwyn.Engine.Tweening;

/// <summary>Easing functions.</summary>
public enum Ease
{
    /// <summary>
    /// Comes first and so has the value 0, which makes it the default of an unset Ease.
    /// </summary>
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
    public static float Evaluate(this Ease ease, float t) =>
        ease switch
        {
            Ease.Linear => t,
            Ease.InQuad => Quad(t),
            Ease.OutQuad => 1 - Quad(1 - t),
            Ease.InOutQuad => InOut(t, Quad),
            Ease.InSine => Sine(t),
            Ease.OutSine => 1 - Sine(1 - t),
            Ease.InOutSine => InOut(t, Sine),
            Ease.InQuint => Quint(t),
            Ease.OutQuint => 1 - Quint(1 - t),
            Ease.InOutQuint => InOut(t, Quint),
            Ease.InExpo => Expo(t),
            Ease.OutExpo => 1 - Expo(1 - t),
            Ease.InOutExpo => InOut(t, Expo),
            Ease.InBack => Back(t),
            Ease.OutBack => 1 - Back(1 - t),
            Ease.InOutBack => InOut(t, Back),
            Ease.InBounce => 1 - Bounce(1 - t),
            Ease.OutBounce => Bounce(t),
            Ease.InOutBounce => InOut(t, static x => 1 - Bounce(1 - x)),
            _ => t,
        };

    /// <summary>Eases in over the first half, and mirrors that in the second.</summary>
    private static float InOut(float t, Func<float, float> easeIn) =>
        t < 0.5f ? easeIn(2 * t) / 2 : 1 - easeIn(2 - 2 * t) / 2;

    private static float Quad(float t) => t * t;

    private static float Quint(float t) => t * t * t * t * t;

    private static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    /// <summary>
    /// The power alone would give about 0.001 at 0, so the ends are set exactly.
    /// </summary>
    private static float Expo(float t) =>
        t <= 0 ? 0
        : t >= 1 ? 1
        : MathF.Pow(2, 10 * (t - 1));

    /// <summary>
    /// Dips below 0 before it rises: at t = 0.5 it gives about -0.088. Callers must bear results
    /// outside 0 to 1.
    /// </summary>
    private static float Back(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    /// <summary>
    /// Four parabolas that meet at 1. Each later branch first shifts t to its own lowest point, and
    /// the second factor already uses the shifted t; the second arc bottoms out at 0.75 when t =
    /// 1.5 / 2.75.
    /// </summary>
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
