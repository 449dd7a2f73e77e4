/*
 * Gives a tone its course over one note, working at two speeds. Move, called at the start of each
 * block, sets pitch, cutoffs and the slope of the gain. Apply, called for each sample, filters,
 * distorts and finally scales. Strength supplies the level that Move steers towards.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>The modulation of one note over time: amplitude envelope, pitch bend, vibrato and filter sweeps.</summary>
internal struct NoteShape(SoundLayer layer, float held, float written, float tremble)
{
    /// <summary>
    /// For these waves Strength ignores Decay and Sustain and holds full level until the release,
    /// leaving the dying away to the tone itself.
    /// </summary>
    private readonly bool fadesByItself = layer.Wave is Wave.String or Wave.Struck;
    private Filter low;
    private Filter high;
    private float gain;
    private float gainStep;

    public float Hertz { get; private set; }

    /// <summary>Updates all parameters for the next block of samples.</summary>
    public void Move(float second, int samples)
    {
        float bend = layer.Bend?.At(second) ?? 0;
        if (layer.Vibrato > 0)
        {
            // vibrato fades in after the note's onset
            float depth = layer.Vibrato * Math.Clamp((second - 0.15f) * 3, 0, 1);
            // Depth is in semitones and tremble in whole cycles. With Vibrato 0.3 the depth is 0
            // up to 0.15 s and 0.3 from about 0.48 s.
            bend += depth * MathF.Sin(MathF.Tau * (layer.VibratoRate * second + tremble));
        }
        Hertz = written * MathF.Pow(2, bend / 12);
        if (layer.LowPass != null)
            low.Set(layer.LowPass.At(second), layer.Resonance);
        if (layer.HighPass != null)
            high.Set(layer.HighPass.At(second), layer.Resonance);

        // The strength is taken at the block's end because the ramp arrives there. As gain starts
        // at 0, even an instant attack rises over the first block instead of clicking.
        float aim = Strength(second + samples / (float)Mixer.Rate) * (layer.Swell?.At(second) ?? 1);
        gainStep = (aim - gain) / samples;
    }

    public float Apply(float sample)
    {
        if (layer.LowPass != null)
            sample = low.Low(sample);
        if (layer.HighPass != null)
            sample = high.High(sample);
        if (layer.Drive > 0)
            sample = MathF.Tanh(sample * (1 + 9 * layer.Drive)) / (1 + 2 * layer.Drive);
        gain += gainStep;
        return sample * gain;
    }

    private readonly float Strength(float second)
    {
        float strength = Math.Min(1, second / Math.Max(layer.Attack, 1e-4f));
        if (layer.Decay > 0 && !fadesByItself && second > layer.Attack)
            strength = layer.Sustain + (1 - layer.Sustain) * MathF.Exp(-6.9f * (second - layer.Attack) / layer.Decay);
        if (second <= held)
            return strength;

        // a fourth power sounds like natural decay, but reaches exactly zero
        float rest = Math.Max(0, 1 - (second - held) / Math.Max(layer.Release, 1e-4f));
        return strength * rest * rest * rest * rest;
    }
}
