/*
 * Sets the sprite's alpha each frame from a sine of the current time, shifted by the X position at
 * creation. Colour changes made elsewhere survive, except for their alpha.
 */
namespace Marchwyn.Environment;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Lets a glow swell and fade, each one in its own time.</summary>
public sealed class Pulsing : Component
{
    private SpriteRenderer picture;
    private float phase;

    public float Low { get; set; } = 0.35f;
    public float High { get; set; } = 1;
    public float Seconds { get; set; } = 3;

    protected override void Created()
    {
        picture = Object.Need<SpriteRenderer>();
        phase = Object.Position.X;
    }

    protected override void Frame()
    {
        // One full swing takes Seconds; the result stays within 0 to 1, which keeps the alpha
        // between Low and High.
        float swell = 0.5f + 0.5f * MathF.Sin(Time.Now / Seconds * MathF.Tau + phase);
        picture.Color = picture.Color.WithAlpha(Low + (High - Low) * swell);
    }
}
