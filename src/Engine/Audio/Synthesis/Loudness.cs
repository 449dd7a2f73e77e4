namespace Marchwyn.Engine.Audio.Synthesis;

using NAudio.Dsp;

/// <summary>Measures perceived loudness and normalises to it without clipping.</summary>
internal static class Loudness
{
    private const int WindowSamples = Mixer.SampleRate / 5;

    /// <summary>The loudness in decibels relative to full scale: the 90th percentile of 0.2 s windows.</summary>
    public static float Measure(float[] left, float[] right)
    {
        var windows = new double[left.Length / WindowSamples + 1];
        foreach (float[] channel in new[] { left, right })
        {
            // perceptual weighting: cut the bass, boost the treble
            var highPass = BiQuadFilter.HighPassFilter(Mixer.SampleRate, 60, 0.5f);
            var highShelf = BiQuadFilter.HighShelf(Mixer.SampleRate, 1700, 1, 4);
            for (int i = 0; i < channel.Length; i++)
            {
                float weighted = highShelf.Transform(highPass.Transform(channel[i]));
                windows[i / WindowSamples] += weighted * weighted / (2.0 * WindowSamples);
            }
        }
        Array.Sort(windows);
        return (float)(10 * Math.Log10(windows[^(1 + windows.Length / 10)] + 1e-12));
    }

    public static void Normalize(RenderBuffer buffer, float loudness)
    {
        float gain = MathF.Pow(10, (loudness - Measure(buffer.Left, buffer.Right)) / 20);
        foreach (float[] channel in new[] { buffer.Left, buffer.Right })
        {
            for (int i = 0; i < channel.Length; i++)
                channel[i] = SoftClip(channel[i] * gain);
        }
    }

    /// <summary>Passes samples below 0.7 unchanged and compresses larger ones so that they never reach 1.</summary>
    public static float SoftClip(float sample)
    {
        const float Knee = 0.7f;
        float excess = MathF.Abs(sample) - Knee;
        return excess <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(excess / (1 - Knee)), sample);
    }
}
