namespace Marchwyn.Engine.Audio.Synthesis;

using Marchwyn.Engine.Data;

/// <summary>Renders a score to samples.</summary>
internal static class Synthesizer
{
    /// <summary>Returns interleaved stereo samples; deterministic for a given score and seed.</summary>
    public static short[] Render(Score score, int seed)
    {
        var tape = new Tape(Math.Max(1, (int)(score.Seconds * Mixer.Rate)), score.Loops);
        var player = new Performer(tape, new RandomNumbers(seed));
        foreach (var part in score.Parts)
            player.Play(part, score.SecondsPerBeat);

        Reverb.Answer(tape, score.Hall);
        Centre(tape.Left);
        Centre(tape.Right);
        Loudness.Bring(tape, score.Loudness);
        if (!score.Loops)
            FadeEnd(tape);
        return Interleave(tape);
    }

    // voices and struck bodies produce a DC offset
    private static void Centre(float[] samples)
    {
        float mean = samples.Average();
        for (int i = 0; i < samples.Length; i++)
            samples[i] -= mean;
    }

    private static void FadeEnd(Tape tape)
    {
        int count = Math.Min(tape.Length, Mixer.Rate / 20);
        for (int i = 0; i < count; i++)
        {
            tape.Left[^(i + 1)] *= i / (float)count;
            tape.Right[^(i + 1)] *= i / (float)count;
        }
    }

    private static short[] Interleave(Tape tape)
    {
        var samples = new short[2 * tape.Length];
        for (int i = 0; i < tape.Length; i++)
        {
            samples[2 * i] = (short)MathF.Round(tape.Left[i] * short.MaxValue);
            samples[2 * i + 1] = (short)MathF.Round(tape.Right[i] * short.MaxValue);
        }
        return samples;
    }
}
