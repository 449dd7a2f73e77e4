namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>A plucked string: a noise burst circulating in a damped delay line.</summary>
internal sealed class PluckedString : Tone
{
    private readonly float[] loop;
    private readonly float keep;
    private readonly float dull;
    private readonly float tuning;
    private int place;
    private float last;
    private float allpassIn;
    private float allpassOut;

    public PluckedString(float hertz, SoundLayer layer, RandomNumbers random)
    {
        float seconds = layer.Decay > 0 ? layer.Decay : 2;
        dull = 0.5f * (1 - 0.85f * layer.Bright);

        // the damping filter delays by a fraction of a sample; the all-pass supplies the remaining fraction
        float length = Rate / Math.Clamp(hertz, 25, 6000) - dull;
        int whole = (int)(length - 0.3f);
        float rest = length - whole;
        tuning = (1 - rest) / (1 + rest);
        keep = MathF.Pow(0.001f, 1 / (seconds * hertz));

        loop = new float[whole];
        Pluck(layer.Bright, random);
    }

    public override float Next(float hertz)
    {
        float current = loop[place];
        float dulled = keep * ((1 - dull) * current + dull * last);
        last = current;
        float tuned = tuning * (dulled - allpassOut) + allpassIn;
        allpassIn = dulled;
        allpassOut = tuned;
        loop[place] = tuned;
        if (++place == loop.Length)
            place = 0;
        return current;
    }

    // low-passed noise, comb-filtered as if plucked at a fifth of the length
    private void Pluck(float bright, RandomNumbers random)
    {
        float softened = 0;
        float softness = 0.15f + 0.8f * bright;
        var noise = new float[loop.Length];
        for (int i = 0; i < noise.Length; i++)
            noise[i] = softened += softness * (random.Range(-1f, 1f) - softened);

        int pick = Math.Max(1, noise.Length / 5);
        float mean = 0;
        for (int i = 0; i < noise.Length; i++)
            mean += loop[i] = noise[i] - noise[(i + noise.Length - pick) % noise.Length];
        mean /= noise.Length;

        float power = 0;
        for (int i = 0; i < noise.Length; i++)
        {
            loop[i] -= mean;
            power += loop[i] * loop[i];
        }
        float scale = 0.35f / MathF.Sqrt(power / noise.Length + 1e-9f);
        for (int i = 0; i < noise.Length; i++)
            loop[i] *= scale;
    }
}
