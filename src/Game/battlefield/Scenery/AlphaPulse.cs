/*
 * Each frame rewrites only the alpha of the object's sprite from a sine of the cyclic time. The
 * phase is the X position at creation, so sprites at different X are out of step.
 */
namespace Marchwyn.Environment;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Pulses a sprite's alpha, with a phase that depends on its position.</summary>
public sealed class AlphaPulse : Component
{
    private SpriteRenderer renderer;
    private float phase;

    public float Low { get; set; } = 0.35f;
    public float High { get; set; } = 1;
    public float Seconds { get; set; } = 3;

    protected override void Created()
    {
        renderer = Object.GetRequired<SpriteRenderer>();
        phase = Object.Position.X;
    }

    protected override void Frame()
    {
        // The sine is mapped to 0 to 1; at its midpoint of 0.5, the default range gives an alpha
        // of 0.675.
        float pulse = 0.5f + 0.5f * MathF.Sin(Time.Cyclic / Seconds * MathF.Tau + phase);
        renderer.Color = renderer.Color.WithAlpha(Low + (High - Low) * pulse);
    }
}
