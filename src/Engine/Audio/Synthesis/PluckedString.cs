/*
 * Plays a string by reading a loop of samples and writing each one back slightly softer and
 * duller. The constructor derives the loop's length, tuning and loss from the frequency and layer,
 * then Pluck fills it with shaped noise. After that Next moves the sound on by one sample per
 * call, at the pitch set in the constructor.
 */
namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>A plucked string: a noise burst circulating in a damped delay line.</summary>
internal sealed class PluckedString : ToneGenerator
{
    private readonly float[] delayLine;
    private readonly float feedback;
    private readonly float damping;
    private readonly float tuning;
    private int index;
    private float last;
    private float allpassIn;
    private float allpassOut;

    public PluckedString(float frequency, SoundLayer layer, RandomNumbers random)
    {
        float seconds = layer.Decay > 0 ? layer.Decay : 2;
        damping = 0.5f * (1 - 0.85f * layer.Brightness);

        // the damping filter delays by a fraction of a sample; the all-pass supplies the remaining fraction
        float length = SampleRate / Math.Clamp(frequency, 25, 6000) - damping;
        // Taking off 0.3 keeps the remainder between 0.3 and 1.3 and so tuning between about -0.13
        // and 0.54. A length of 100.2 gives 99 samples, remainder 1.2 and tuning -0.09.
        int wholeSamples = (int)(length - 0.3f);
        float remainder = length - wholeSamples;
        tuning = (1 - remainder) / (1 + remainder);
        // The level falls to 0.001 (-60 dB) after seconds * frequency trips round the loop: 2 s at
        // 200 Hz is 400 trips at about 0.983 each.
        feedback = MathF.Pow(0.001f, 1 / (seconds * frequency));

        delayLine = new float[wholeSamples];
        Pluck(layer.Brightness, random);
    }

    public override float Next(float frequency)
    {
        float current = delayLine[index];
        float damped = feedback * ((1 - damping) * current + damping * last);
        last = current;
        float tuned = tuning * (damped - allpassOut) + allpassIn;
        allpassIn = damped;
        allpassOut = tuned;
        delayLine[index] = tuned;
        if (++index == delayLine.Length)
            index = 0;
        return current;
    }

    // low-passed noise, comb-filtered as if plucked at a fifth of the length
    private void Pluck(float brightness, RandomNumbers random)
    {
        float filtered = 0;
        float smoothing = 0.15f + 0.8f * brightness;
        var noise = new float[delayLine.Length];
        for (int i = 0; i < noise.Length; i++)
            noise[i] = filtered += smoothing * (random.Range(-1f, 1f) - filtered);

        // At least 1, since an offset of 0 would subtract the noise from itself and leave silence.
        int pick = Math.Max(1, noise.Length / 5);
        float mean = 0;
        for (int i = 0; i < noise.Length; i++)
            mean += delayLine[i] = noise[i] - noise[(i + noise.Length - pick) % noise.Length];
        mean /= noise.Length;

        float power = 0;
        for (int i = 0; i < noise.Length; i++)
        {
            delayLine[i] -= mean;
            power += delayLine[i] * delayLine[i];
        }
        // Brings the RMS level to 0.35 whatever the brightness; 1e-9 keeps the division finite
        // when the power is zero.
        float scale = 0.35f / MathF.Sqrt(power / noise.Length + 1e-9f);
        for (int i = 0; i < noise.Length; i++)
            delayLine[i] *= scale;
    }
}
