/*
 * Moves two timers to and fro between -π and π, each at its own speed, and maps the sine of one
 * and the cosine of the other to the range of the texture offset.
 */
namespace Marchwyn.UI;

/// <summary>Slowly oscillates its image's texture offset.</summary>
public sealed class DisortionAnimation : Component
{
    private Image disortion;
    private float timerX = -1;
    private float timerY = -1;
    private bool increaseX = true;
    private bool increaseY = true;

    public float MultiplierX { get; set; } = 0.02f;
    public float MinX { get; set; } = 0.01f;
    public float MaxX { get; set; } = 0.02f;
    public float MultiplierY { get; set; } = 0.0002f;
    public float MinY { get; set; } = 0.01f;
    public float MaxY { get; set; } = 0.02f;

    protected override void Created() => disortion = Object.GetRequired<Image>();

    protected override void Frame()
    {
        AdvanceTimer(ref timerY, ref increaseY, MultiplierY);
        AdvanceTimer(ref timerX, ref increaseX, MultiplierX);
        disortion.TextureOffset = new Vector2(
            Helpers.FXLinear(MathF.Sin(timerX), -1, 1, MinX, MaxX, false),
            Helpers.FXLinear(MathF.Cos(timerY), -1, 1, MinY, MaxY, false)
        );
    }

    private static void AdvanceTimer(ref float timer, ref bool increase, float speed)
    {
        timer = Math.Clamp(timer + (increase ? speed : -speed) * Time.Delta, -MathF.PI, MathF.PI);
        // Clamp returns the limit itself, so the exact comparison holds: at π the timer turns to
        // fall, at -π to rise. At a speed of 0.02 one way takes about 314 seconds.
        if (MathF.Abs(timer) == MathF.PI)
            increase = timer < 0;
    }
}
