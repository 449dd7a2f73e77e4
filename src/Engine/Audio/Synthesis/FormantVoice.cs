/*
 * Speaks a layer's phonemes one sample at a time. Next mixes glottal pulses with noise, sends the
 * mix through five resonators in series and adds frication noise after them. Once per control
 * interval it first calls Update, which moves the current sound towards the scheduled phoneme and
 * retunes the resonators. Filter memory, period and phoneme position carry over between calls, so
 * an instance serves one note, read in order.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>A synthetic voice: glottal pulses and breath noise through formant filters.</summary>
internal sealed class FormantVoice : ToneGenerator
{
    /// <summary>
    /// Update applies its smoothing and burst decay once per interval, so another value here also
    /// changes how fast phonemes glide and bursts fade.
    /// </summary>
    private const int ControlInterval = 32;

    // three formants define the vowel; the upper two are fixed
    private static readonly float[] Bandwidths = [70, 100, 150, 220, 300];

    private readonly (Phoneme Phoneme, float Start)[] phonemes;
    private readonly Resonator[] formants = new Resonator[5];
    private readonly RandomNumbers random;
    private readonly float size;
    private readonly float roughness;
    private readonly float effort;
    private StateVariableFilter hiss;
    private Phoneme current;
    private float burst;
    private float lastPulse;
    private float period = 1;
    private float periodLength;
    private float amplitude = 1;
    private bool isEvenPeriod;
    private int count;
    private int phonemeIndex = -1;

    public FormantVoice(SoundLayer layer, float seconds, RandomNumbers random)
    {
        phonemes = Phoneme.Schedule(layer.Say, seconds);
        // Starting from the first phoneme's formants but at zero levels lets the voice fade in
        // without sweeping its vowel.
        current = phonemes[0].Phoneme with { Voicing = 0, Aspiration = 0, Frication = 0 };
        size = layer.Size * random.Range(0.95f, 1.05f);
        roughness = layer.Roughness;
        effort = 0.95f * layer.Brightness;
        this.random = random;
        hiss.SetCutoff(5000);
    }

    public override float Next(float frequency)
    {
        if (count++ % ControlInterval == 0)
            Update(count / (float)SampleRate);

        float noise = random.Range(-1f, 1f);
        float pulse = GlottalPulse(frequency);

        // vocal effort emphasises the high frequencies
        float sample =
            current.Voicing * (pulse - effort * lastPulse)
            + (current.Aspiration + burst) * 0.25f * (1 - 0.8f * effort) * noise;
        lastPulse = pulse;
        for (int i = 0; i < formants.Length; i++)
            sample = formants[i].Next(sample);
        return sample + current.Frication * 0.15f * hiss.HighPass(noise);
    }

    // formants glide between phonemes in about 15 ms; plosives end with a noise burst
    private void Update(float time)
    {
        // Several short phonemes can pass in one update, and each plosive left behind still sets
        // the burst. The index starts at -1, so the first phoneme must have started by the first
        // update for the lookup below to be valid.
        while (phonemeIndex + 1 < phonemes.Length && phonemes[phonemeIndex + 1].Start <= time)
        {
            if (phonemeIndex >= 0 && phonemes[phonemeIndex].Phoneme.IsPlosive)
                burst = 1.5f;
            phonemeIndex++;
        }
        // A burst of 1.5 shrinks by 7% per update, to about 0.73 after ten.
        burst *= 0.93f;

        const float Smoothing = 0.045f;
        var target = phonemes[phonemeIndex].Phoneme;
        current = current with
        {
            F1 = current.F1 + Smoothing * (target.F1 - current.F1),
            F2 = current.F2 + Smoothing * (target.F2 - current.F2),
            F3 = current.F3 + Smoothing * (target.F3 - current.F3),
            Voicing = current.Voicing + 2 * Smoothing * (target.Voicing - current.Voicing),
            Aspiration = current.Aspiration + 2 * Smoothing * (target.Aspiration - current.Aspiration),
            Frication = current.Frication + 2 * Smoothing * (target.Frication - current.Frication),
        };
        ReadOnlySpan<float> frequencies = [current.F1, current.F2, current.F3, 3500, 4500];
        // Dividing by size shifts the formants together: at size 1.25, one of 500 Hz moves to 400
        // Hz.
        for (int i = 0; i < frequencies.Length; i++)
            formants[i].Set(frequencies[i] / size, Bandwidths[i] * (1 + roughness));
    }

    // the glottis opens slowly and closes abruptly; roughness jitters the periods and weakens every second one
    private float GlottalPulse(float frequency)
    {
        const float OpenPhase = 0.6f;
        period += 1 / Math.Max(1, periodLength);
        if (period >= 1)
        {
            period = Math.Clamp(period - 1, 0, 1);
            isEvenPeriod = !isEvenPeriod;
            // The frequency is read only when a period begins, so a pitch change waits for the
            // next pulse. The jitter is ±0.6% at roughness 0 and ±5.6% at 1.
            periodLength = SampleRate / frequency * (1 + (0.006f + 0.05f * roughness) * random.Range(-1f, 1f));
            amplitude = (1 - 0.3f * roughness * random.Value) * (isEvenPeriod ? 1 - 0.5f * roughness : 1);
        }
        float t = period / OpenPhase;
        // The slope of an airflow t² - t³: it peaks at t = 1/3, crosses zero at 2/3 and nears -1
        // before the jump to 0 that marks the closure.
        return t < 1 ? amplitude * (2 * t - 3 * t * t) : 0;
    }

    private struct Resonator
    {
        private float gain;
        private float b;
        private float c;
        private float last;
        private float beforeLast;

        public void Set(float frequency, float bandwidth)
        {
            float radius = MathF.Exp(-MathF.PI * bandwidth / SampleRate);
            c = -radius * radius;
            b = 2 * radius * MathF.Cos(MathF.Tau * frequency / SampleRate);
            // Makes the gain at 0 Hz exactly one, so retuning leaves the level of the lowest
            // frequencies alone.
            gain = 1 - b - c;
        }

        public float Next(float input)
        {
            float output = gain * input + b * last + c * beforeLast;
            beforeLast = last;
            last = output;
            return output;
        }
    }
}
