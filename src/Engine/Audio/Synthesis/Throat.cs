/*
 * Speaks a layer's word over one note, a sample per call of Next. Every 32 samples Move steps
 * along the word's timeline, glides the current sound towards the phoneme that is due and retunes
 * the resonances. In between, Cords supplies the pulse, which is mixed with noise and sent through
 * the five resonances in series, while hiss skips them. Filters, pulse and timeline all carry
 * state from call to call, so each note needs its own instance.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>A synthetic voice: glottal pulses and breath noise through formant filters.</summary>
internal sealed class Throat : Tone
{
    /// <summary>
    /// The glide and the burst's decay advance once per update, so changing this also changes their
    /// speed.
    /// </summary>
    private const int UpdateEvery = 32;

    // three formants define the vowel; the upper two are fixed
    private static readonly float[] Widths = [70, 100, 150, 220, 300];

    private readonly (Letter Phoneme, float Start)[] word;
    private readonly Resonance[] resonances = new Resonance[5];
    private readonly RandomNumbers random;
    private readonly float size;
    private readonly float rough;
    private readonly float effort;
    private Filter hiss;
    private Letter now;
    private float burst;
    private float lastPulse;
    private float period = 1;
    private float periodLength;
    private float strength = 1;
    private bool isEvenPeriod;
    private int count;
    private int spoken = -1;

    public Throat(SoundLayer layer, float seconds, RandomNumbers random)
    {
        word = Letter.Spell(layer.Say, seconds);
        // Starts on the first phoneme's formants but silent, so only the levels have to rise. The
        // word must have at least one entry.
        now = word[0].Phoneme with { Cords = 0, Breath = 0, Hiss = 0 };
        size = layer.Size * random.Range(0.95f, 1.05f);
        rough = layer.Rough;
        effort = 0.95f * layer.Bright;
        this.random = random;
        hiss.Set(5000);
    }

    public override float Next(float hertz)
    {
        // True on the very first call, which sets the resonances before they are used; until then
        // their gain is 0.
        if (count++ % UpdateEvery == 0)
            Move(count / (float)Rate);

        float noise = random.Range(-1f, 1f);
        float pulse = Cords(hertz);

        // vocal effort emphasises the high frequencies
        float sample =
            now.Cords * (pulse - effort * lastPulse) + (now.Breath + burst) * 0.25f * (1 - 0.8f * effort) * noise;
        lastPulse = pulse;
        // Indexing runs each struct in place; a copy would lose its filter state.
        for (int i = 0; i < resonances.Length; i++)
            sample = resonances[i].Next(sample);
        return sample + now.Hiss * 0.15f * hiss.High(noise);
    }

    // formants glide between phonemes in about 15 ms; plosives end with a noise burst
    private void Move(float second)
    {
        // A loop, so that phonemes shorter than one update are still passed in turn. The burst
        // fires as the phoneme after a plosive begins.
        while (spoken + 1 < word.Length && word[spoken + 1].Start <= second)
        {
            if (spoken >= 0 && word[spoken].Phoneme.Bursts)
                burst = 1.5f;
            spoken++;
        }
        burst *= 0.93f;

        const float Pace = 0.045f;
        var aim = word[spoken].Phoneme;
        // Each update covers 4.5% of the remaining distance for formants and 9% for levels: F1
        // going from 300 to 700 reads 318, then about 335.
        now = now with
        {
            F1 = now.F1 + Pace * (aim.F1 - now.F1),
            F2 = now.F2 + Pace * (aim.F2 - now.F2),
            F3 = now.F3 + Pace * (aim.F3 - now.F3),
            Cords = now.Cords + 2 * Pace * (aim.Cords - now.Cords),
            Breath = now.Breath + 2 * Pace * (aim.Breath - now.Breath),
            Hiss = now.Hiss + 2 * Pace * (aim.Hiss - now.Hiss),
        };
        ReadOnlySpan<float> places = [now.F1, now.F2, now.F3, 3500, 4500];
        for (int i = 0; i < places.Length; i++)
            resonances[i].Set(places[i] / size, Widths[i] * (1 + rough));
    }

    // the glottis opens slowly and closes abruptly; roughness jitters the periods and weakens every second one
    private float Cords(float hertz)
    {
        const float Open = 0.6f;
        period += 1 / Math.Max(1, periodLength);
        if (period >= 1)
        {
            period = Math.Clamp(period - 1, 0, 1);
            isEvenPeriod = !isEvenPeriod;
            // The pitch is read only here, so a change takes effect with the next period.
            // Roughness 0.2 varies the length by up to 1.6%.
            periodLength = Rate / hertz * (1 + (0.006f + 0.05f * rough) * random.Range(-1f, 1f));
            strength = (1 - 0.3f * rough * random.Value) * (isEvenPeriod ? 1 - 0.5f * rough : 1);
        }
        float t = period / Open;
        // Rises to a third at t = 1/3, crosses zero at 2/3 and falls to -1 before snapping to 0;
        // the two areas cancel, so a pulse adds no offset.
        return t < 1 ? strength * (2 * t - 3 * t * t) : 0;
    }

    private struct Resonance
    {
        private float gain;
        private float b;
        private float c;
        private float last;
        private float beforeLast;

        public void Set(float hertz, float width)
        {
            // Width sets how fast the ringing dies and hertz where it peaks. Only coefficients
            // change, so the stored outputs ring on through a retune.
            float shrink = MathF.Exp(-MathF.PI * width / Rate);
            c = -shrink * shrink;
            b = 2 * shrink * MathF.Cos(MathF.Tau * hertz / Rate);
            // Makes the gain 1 at 0 Hz, wherever the formant lies.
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
