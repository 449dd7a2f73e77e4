namespace Marchwyn.Engine.Audio.Synthesis;

using NAudio.Dsp;

/// <summary>Measures how loud a sound is to an ear, and brings it to a given loudness without clipping.</summary>
internal static class Loudness
{
    private const int Window = Mixer.Rate / 5;

    /// <summary>Decibels below full scale: what the louder parts of the sound reach over a fifth of a second.</summary>
    public static float Measure(float[] left, float[] right)
    {
        var windows = new double[left.Length / Window + 1];
        foreach (float[] side in new[] { left, right })
        {
            // the ear's weighting: little for deep tones, more for high ones
            var deep = BiQuadFilter.HighPassFilter(Mixer.Rate, 60, 0.5f);
            var bright = BiQuadFilter.HighShelf(Mixer.Rate, 1700, 1, 4);
            for (int i = 0; i < side.Length; i++)
            {
                float heard = bright.Transform(deep.Transform(side[i]));
                windows[i / Window] += heard * heard / (2.0 * Window);
            }
        }
        Array.Sort(windows);
        return (float)(10 * Math.Log10(windows[^(1 + windows.Length / 10)] + 1e-12));
    }

    public static void Bring(Tape tape, float loudness)
    {
        float gain = MathF.Pow(10, (loudness - Measure(tape.Left, tape.Right)) / 20);
        foreach (float[] side in new[] { tape.Left, tape.Right })
        {
            for (int i = 0; i < side.Length; i++)
                side[i] = Soften(side[i] * gain);
        }
    }

    /// <summary>Leaves what is below 0.7 as it is and bends what is above, so that it never reaches 1.</summary>
    public static float Soften(float sample)
    {
        const float Knee = 0.7f;
        float over = MathF.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), sample);
    }
}
