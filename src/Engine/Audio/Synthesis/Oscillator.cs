namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Sine, triangle, saw and square waves, band-limited so that high notes don't alias.</summary>
internal sealed class Oscillator(SoundLayer layer, RandomNumbers random) : Tone
{
    private readonly Wave wave = layer.Wave;
    private readonly float width = layer.Width;
    private float phase = layer.Copies > 1 ? random.Value : 0;
    private float shaker;
    private float age;
    private float index;
    private float triangle;
    private int count;

    public override float Next(float hertz)
    {
        float step = Math.Min(hertz / Rate, 0.45f);
        phase += step;
        phase -= MathF.Floor(phase);
        return wave switch
        {
            Wave.Sine => MathF.Sin(MathF.Tau * phase + Shake(step)),
            Wave.Saw => 2 * phase - 1 - Edge(phase, step),
            Wave.Square => Square(width, step),
            _ => Triangle(step),
        };
    }

    private float Shake(float step)
    {
        if (layer.Fm == null)
            return 0;

        if (count++ % 32 == 0)
            index = layer.Fm.At(age);
        age += 1f / Rate;
        shaker += step * layer.FmRatio;
        shaker -= MathF.Floor(shaker);
        return index * MathF.Sin(MathF.Tau * shaker);
    }

    private float Square(float share, float step)
    {
        float falling = phase - share;
        falling -= MathF.Floor(falling);
        return (phase < share ? 1 : -1) + Edge(phase, step) - Edge(falling, step) - (2 * share - 1);
    }

    // a square wave through a leaky integrator, which keeps it centred on zero
    private float Triangle(float step) => triangle = (1 - step * 0.1f) * triangle + 4 * step * Square(0.5f, step);

    // smooths a discontinuity with two parabola pieces, one sample before it and one after
    private static float Edge(float phase, float step)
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
