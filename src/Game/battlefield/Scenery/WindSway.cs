/*
 * Each frame adds the wind's lean at the plant's position to the rest of a shake, and gives the
 * sprite renderer the tangent of that angle. Shake only stores the strength and the start time.
 */
namespace Marchwyn.Environment;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Bends a plant in the wind, and shakes it when something hits it.</summary>
public sealed class WindSway : Component
{
    private const float ShakeSeconds = 0.7f;

    private SpriteRenderer renderer;
    /// <summary>
    /// Makes the progress infinite, so that nothing shakes before the first hit.
    /// </summary>
    private float shakeStartTime = float.NegativeInfinity;
    private float shakeDegrees;

    /// <summary>How far it leans in a strong gust.</summary>
    public float Degrees { get; set; } = 1.6f;

    public void Shake(float degrees = 7)
    {
        shakeDegrees = degrees;
        shakeStartTime = Time.Now;
    }

    protected override void Created() => renderer = Object.GetRequired<SpriteRenderer>();

    protected override void Frame()
    {
        if (!renderer.IsInView)
            return;
        float lean = Wind.At(Object.Position) * Degrees;
        float shakeProgress = (Time.Now - shakeStartTime) / ShakeSeconds;
        // The squared factor lets the swing die out smoothly: halfway through, 7 degrees have
        // shrunk to at most 1.75.
        if (shakeProgress < 1)
            lean += shakeDegrees * (1 - shakeProgress) * (1 - shakeProgress) * MathF.Sin(shakeProgress * 22);
        renderer.Lean = MathF.Tan(float.DegreesToRadians(lean));
    }
}
