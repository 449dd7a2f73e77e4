/*
 * Produces one sample per call from a phase that runs from 0 to 1 each cycle. Next advances the
 * phase, then picks the waveform: sine can be phase-modulated by a second oscillator, saw and
 * square have their jumps smoothed by PolyBlep, and triangle integrates a square.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Sine, triangle, saw and square waves, band-limited so that high notes don't alias.</summary>
internal sealed class Oscillator(SoundLayer layer, RandomNumbers random) : ToneGenerator
{
    private readonly Wave wave = layer.Wave;
    private readonly float width = layer.Width;
    /// <summary>
    /// Copies starting in phase would reinforce each other at the onset, so they start at random
    /// points.
    /// </summary>
    private float phase = layer.Copies > 1 ? random.Value : 0;
    private float modulatorPhase;
    private float age;
    private float modulationIndex;
    /// <summary>
    /// The integrator's running sum. Half a cycle lasts 0.5 / step samples and adds 4 * step each,
    /// so it climbs by 2, from about -1 to 1.
    /// </summary>
    private float triangle;
    private int count;

    public override float Next(float frequency)
    {
        // Below half a cycle per sample, the two smoothed zones in PolyBlep can't overlap.
        float step = Math.Min(frequency / SampleRate, 0.45f);
        phase += step;
        phase -= MathF.Floor(phase);
        return wave switch
        {
            Wave.Sine => MathF.Sin(MathF.Tau * phase + Modulate(step)),
            Wave.Saw => 2 * phase - 1 - PolyBlep(phase, step),
            Wave.Square => Square(width, step),
            _ => Triangle(step),
        };
    }

    private float Modulate(float step)
    {
        if (layer.Fm == null)
            return 0;

        if (count++ % 32 == 0)
            modulationIndex = layer.Fm.Evaluate(age);
        age += 1f / SampleRate;
        modulatorPhase += step * layer.FmRatio;
        modulatorPhase -= MathF.Floor(modulatorPhase);
        return modulationIndex * MathF.Sin(MathF.Tau * modulatorPhase);
    }

    private float Square(float dutyCycle, float step)
    {
        float falling = phase - dutyCycle;
        falling -= MathF.Floor(falling);
        // The last term removes the constant offset: at a duty cycle of 0.25 the levels become 1.5
        // and -0.5, which average zero.
        return (phase < dutyCycle ? 1 : -1) + PolyBlep(phase, step) - PolyBlep(falling, step) - (2 * dutyCycle - 1);
    }

    // a square wave through a leaky integrator, which keeps it centred on zero
    private float Triangle(float step) => triangle = (1 - step * 0.1f) * triangle + 4 * step * Square(0.5f, step);

    // smooths a discontinuity with two parabola pieces, one sample before it and one after
    private static float PolyBlep(float phase, float step)
    {
        if (phase < step)
        {
            float t = phase / step;
            return 2 * t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            float t = (phase - 1) / step;
            return t * t + 2 * t + 1;
        }
        return 0;
    }
}
