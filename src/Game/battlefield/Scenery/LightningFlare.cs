/*
 * Turns the particle system's delay and cycle length into a flare strength each frame and writes
 * it to the current world's single flare. Every cycle begins at full strength and falls to zero
 * within FlareSeconds.
 */
namespace Marchwyn.Environment;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Makes the lightning of its object's particle system throw shadows.</summary>
public sealed class LightningFlare : Component
{
    private const float FlareSeconds = 0.5f;

    private ParticleSystem lightning;
    private float start;
    private bool isLit;

    protected override void Created() => lightning = Object.GetRequired<ParticleSystem>();

    protected override void Enabled() => start = Time.Now + lightning.Delay;

    protected override void Disabled() => Light(0);

    protected override void Frame()
    {
        // Before the start, the age equals FlareSeconds, which gives strength 0; 0.125 seconds
        // into a cycle the strength is 0.75.
        float age = Time.Now < start ? FlareSeconds : (Time.Now - start) % lightning.Seconds;
        Light(Math.Max(0, 1 - age / FlareSeconds));
    }

    private void Light(float strength)
    {
        // another one may be flaring
        if (strength > 0 || isLit)
            World.Current.Flare = new Flare(Object.Position, strength);
        // Remembering the lit state lets one final zero through, which puts out its own flare.
        isLit = strength > 0;
    }
}
