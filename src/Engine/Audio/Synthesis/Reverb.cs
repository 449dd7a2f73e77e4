namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>A feedback delay network of eight lines with high-frequency damping.</summary>
internal sealed class Reverb
{
    // about 25 to 60 ms, coprime so that the echoes never coincide
    private static readonly int[] Lengths = [1187, 1447, 1637, 1873, 2131, 2333, 2593, 2887];
    private static readonly int[] Diffusers = [113, 229, 353, 541];

    private readonly float[][] echoes = [.. Lengths.Select(length => new float[length])];
    private readonly float[][] spread = [.. Diffusers.Select(length => new float[length])];
    private readonly float[] keep;
    private readonly float[] dark = new float[8];
    private readonly float[] returned = new float[8];
    private int time;

    public Reverb(float seconds) =>
        keep = [.. Lengths.Select(length => MathF.Pow(0.001f, length / (Math.Max(0.05f, seconds) * Mixer.Rate)))];

    /// <summary>Adds the reverb of a buffer's send channel to its left and right channels.</summary>
    public static void Answer(Tape tape, float seconds)
    {
        var room = new Reverb(seconds);

        // for loops, a first pass fills the delay lines so that the tail wraps around
        for (int round = tape.Loops ? 0 : 1; round < 2; round++)
        {
            for (int i = 0; i < tape.Length; i++)
            {
                room.Next(tape.Room[i], out float left, out float right);
                if (round == 0)
                    continue;
                tape.Left[i] += left;
                tape.Right[i] += right;
            }
        }
    }

    private void Next(float input, out float left, out float right)
    {
        input = Diffuse(input);
        float sum = 0;
        for (int i = 0; i < 8; i++)
        {
            float echo = echoes[i][time % Lengths[i]];
            dark[i] += 0.55f * (echo - dark[i]);
            returned[i] = dark[i] * keep[i];
            sum += returned[i];
        }

        // energy-preserving feedback matrix: each line receives a part of all the others
        sum *= 0.25f;
        for (int i = 0; i < 8; i++)
            echoes[i][time % Lengths[i]] = returned[i] - sum + (i % 2 == 0 ? input : -input);
        time++;

        left = 0.5f * (returned[0] + returned[2] - returned[5] - returned[7]);
        right = 0.5f * (returned[1] + returned[3] - returned[4] - returned[6]);
    }

    // all-pass filters smear transients
    private float Diffuse(float input)
    {
        const float Share = 0.65f;
        for (int i = 0; i < spread.Length; i++)
        {
            ref float stored = ref spread[i][time % Diffusers[i]];
            float output = stored - Share * input;
            stored = input + Share * output;
            input = output;
        }
        return input;
    }
}
