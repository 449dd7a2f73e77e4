namespace Marchwyn.Engine.Audio.Synthesis;

using NAudio.Dsp;

/// <summary>Measures perceived loudness and normalises to it without clipping.</summary>
internal static class Loudness
{
    private const int Window = Mixer.Rate / 5;

    /// <summary>The loudness in decibels relative to full scale: the 90th percentile of 0.2 s windows.</summary>
    public static float Measure(float[] left, float[] right)
    {
        var windows = new double[left.Length / Window + 1];
        foreach (float[] side in new[] { left, right })
        {
            // perceptual weighting: cut the bass, boost the treble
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

    /// <summary>Passes samples below 0.7 unchanged and compresses larger ones so that they never reach 1.</summary>
    public static float Soften(float sample)
    {
        const float Knee = 0.7f;
        float over = MathF.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), sample);
    }
}
