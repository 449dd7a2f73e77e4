namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Renders a score to samples.</summary>
internal static class Synthesizer
{
    /// <summary>Returns interleaved stereo samples; deterministic for a given score and seed.</summary>
    public static short[] Render(Score score, int seed)
    {
        var buffer = new RenderBuffer(Math.Max(1, (int)(score.Seconds * Mixer.SampleRate)), score.Loops);
        var renderer = new NoteRenderer(buffer, new RandomNumbers(seed));
        foreach (var part in score.Parts)
            renderer.Render(part, score.SecondsPerBeat);

        Reverb.Apply(buffer, score.ReverbSeconds);
        RemoveDcOffset(buffer.Left, score.Loops);
        RemoveDcOffset(buffer.Right, score.Loops);
        Loudness.Normalize(buffer, score.Loudness);
        if (!score.Loops)
            FadeOut(buffer);
        return Interleave(buffer);
    }

    // voices, strings and struck bodies produce offsets that come and go with their notes: a 20 Hz high-pass
    private static void RemoveDcOffset(float[] samples, bool loops)
    {
        const float Rate = MathF.Tau * 20 / Mixer.SampleRate;
        float offset = 0;
        if (loops)
            foreach (float sample in samples)
                offset += Rate * (sample - offset);
        for (int i = 0; i < samples.Length; i++)
            samples[i] -= offset += Rate * (samples[i] - offset);
    }

    private static void FadeOut(RenderBuffer buffer)
    {
        int count = Math.Min(buffer.Length, Mixer.SampleRate / 20);
        for (int i = 0; i < count; i++)
        {
            buffer.Left[^(i + 1)] *= i / (float)count;
            buffer.Right[^(i + 1)] *= i / (float)count;
        }
    }

    private static short[] Interleave(RenderBuffer buffer)
    {
        var samples = new short[2 * buffer.Length];
        for (int i = 0; i < buffer.Length; i++)
        {
            samples[2 * i] = (short)MathF.Round(buffer.Left[i] * short.MaxValue);
            samples[2 * i + 1] = (short)MathF.Round(buffer.Right[i] * short.MaxValue);
        }
        return samples;
    }
}
