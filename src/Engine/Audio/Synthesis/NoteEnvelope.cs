/*
 * Shapes a generator's raw samples into one note. Update has to run before the first sample and
 * then once per block: it sets the frequency and the filter cutoffs and works out a gain step.
 * Apply adds that step for each sample, so the gain meets its target as the block ends. Filters
 * and gain carry state from sample to sample, so a note must keep using the same variable, not a
 * copy.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>The modulation of one note over time: amplitude envelope, pitch bend, vibrato and filter sweeps.</summary>
internal struct NoteEnvelope(SoundLayer layer, float heldSeconds, float baseFrequency, float vibratoPhase)
{
    private readonly bool decaysNaturally = layer.Wave is Wave.String or Wave.Struck;
    private StateVariableFilter lowPass;
    private StateVariableFilter highPass;
    private float gain;
    private float gainStep;

    public float Frequency { get; private set; }

    /// <summary>Updates all parameters for the next block of samples.</summary>
    public void Update(float time, int samples)
    {
        float bend = layer.Bend?.Evaluate(time) ?? 0;
        if (layer.Vibrato > 0)
        {
            // vibrato fades in after the note's onset
            float depth = layer.Vibrato * Math.Clamp((time - 0.15f) * 3, 0, 1);
            bend += depth * MathF.Sin(MathF.Tau * (layer.VibratoRate * time + vibratoPhase));
        }
        Frequency = baseFrequency * MathF.Pow(2, bend / 12);
        if (layer.LowPass != null)
            lowPass.SetCutoff(layer.LowPass.Evaluate(time), layer.Resonance);
        if (layer.HighPass != null)
            highPass.SetCutoff(layer.HighPass.Evaluate(time), layer.Resonance);

        float targetGain = Amplitude(time + samples / (float)Mixer.SampleRate) * (layer.Swell?.Evaluate(time) ?? 1);
        gainStep = (targetGain - gain) / samples;
    }

    public float Apply(float sample)
    {
        if (layer.LowPass != null)
            sample = lowPass.LowPass(sample);
        if (layer.HighPass != null)
            sample = highPass.HighPass(sample);
        // Drive acts before the gain, so the amount of distortion doesn't follow the envelope. At
        // 0.5 the result is tanh(5.5 * sample) / 2.
        if (layer.Drive > 0)
            sample = MathF.Tanh(sample * (1 + 9 * layer.Drive)) / (1 + 2 * layer.Drive);
        gain += gainStep;
        return sample * gain;
    }

    private readonly float Amplitude(float time)
    {
        float amplitude = Math.Min(1, time / Math.Max(layer.Attack, 1e-4f));
        // exp(-6.9) is about 0.001, so Decay is the time until a thousandth of the distance to
        // Sustain is left.
        if (layer.Decay > 0 && !decaysNaturally && time > layer.Attack)
            amplitude = layer.Sustain + (1 - layer.Sustain) * MathF.Exp(-6.9f * (time - layer.Attack) / layer.Decay);
        if (time <= heldSeconds)
            return amplitude;

        // a fourth power sounds like natural decay, but reaches exactly zero
        float remaining = Math.Max(0, 1 - (time - heldSeconds) / Math.Max(layer.Release, 1e-4f));
        // Multiplying keeps a note released during its attack from jumping. Halfway through the
        // release the factor is 0.5^4 = 0.0625.
        return amplitude * remaining * remaining * remaining * remaining;
    }
}
