namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Renders a score to samples.</summary>
internal static class Synthesizer
{
    /// <summary>
    /// Returns interleaved stereo samples; deterministic for a given score and seed. Those of a loop go on after its end
    /// with the beginning of the next round, in which the last one dies away.
    /// </summary>
    public static short[] Render(Score score, int seed)
    {
        int tail = score.Loops ? Math.Min(score.TailFrames, score.Frames) : 0;
        var buffer = new RenderBuffer(score.Frames + tail);
        var renderer = new NoteRenderer(buffer, new RandomNumbers(seed));
        foreach (var part in score.Parts)
            renderer.Render(part, score.SecondsPerBeat);

        Reverb.Apply(buffer, score.ReverbSeconds);
        foreach (float[] channel in (float[][])[buffer.Left, buffer.Right])
        {
            RemoveDcOffset(channel);
            FadeOut(channel.AsSpan(score.Frames));
            for (int i = 0; i < tail; i++)
                channel[score.Frames + i] += channel[i];
        }
        Loudness.Normalize(buffer, score.Loudness);
        if (!score.Loops)
        {
            FadeOut(buffer.Left);
            FadeOut(buffer.Right);
        }
        return Interleave(buffer);
    }

    // voices, strings and struck bodies produce offsets that come and go with their notes: a 20 Hz high-pass
    private static void RemoveDcOffset(float[] samples)
    {
        const float Rate = MathF.Tau * 20 / Mixer.SampleRate;
        float offset = 0;
        for (int i = 0; i < samples.Length; i++)
            samples[i] -= offset += Rate * (samples[i] - offset);
    }

    private static void FadeOut(Span<float> samples)
    {
        int count = Math.Min(samples.Length, Mixer.SampleRate / 20);
        for (int i = 0; i < count; i++)
            samples[^(i + 1)] *= i / (float)count;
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
