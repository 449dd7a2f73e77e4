namespace Marchwyn.Engine.Audio.Synthesis;

/// <summary>A feedback delay network of eight lines with high-frequency damping.</summary>
internal sealed class Reverb
{
    // about 25 to 60 ms, coprime so that the echoes never coincide
    private static readonly int[] DelayLengths = [1187, 1447, 1637, 1873, 2131, 2333, 2593, 2887];
    private static readonly int[] DiffuserLengths = [113, 229, 353, 541];

    private readonly float[][] delayLines = [.. DelayLengths.Select(length => new float[length])];
    private readonly float[][] diffusers = [.. DiffuserLengths.Select(length => new float[length])];
    private readonly float[] feedback;
    private readonly float[] damped = new float[8];
    private readonly float[] outputs = new float[8];
    private int time;

    public Reverb(float seconds) =>
        feedback = [
            .. DelayLengths.Select(length => MathF.Pow(0.001f, length / (Math.Max(0.05f, seconds) * Mixer.SampleRate))),
        ];

    /// <summary>Adds the reverb of a buffer's send channel to its left and right channels.</summary>
    public static void Apply(RenderBuffer buffer, float seconds)
    {
        var reverb = new Reverb(seconds);
        for (int i = 0; i < buffer.Length; i++)
        {
            reverb.Next(buffer.ReverbSend[i], out float left, out float right);
            buffer.Left[i] += left;
            buffer.Right[i] += right;
        }
    }

    private void Next(float input, out float left, out float right)
    {
        input = Diffuse(input);
        float sum = 0;
        for (int i = 0; i < 8; i++)
        {
            float echo = delayLines[i][time % DelayLengths[i]];
            damped[i] += 0.55f * (echo - damped[i]);
            outputs[i] = damped[i] * feedback[i];
            sum += outputs[i];
        }

        // energy-preserving feedback matrix: each line receives a part of all the others
        sum *= 0.25f;
        for (int i = 0; i < 8; i++)
            delayLines[i][time % DelayLengths[i]] = outputs[i] - sum + (i % 2 == 0 ? input : -input);
        time++;

        left = 0.5f * (outputs[0] + outputs[2] - outputs[5] - outputs[7]);
        right = 0.5f * (outputs[1] + outputs[3] - outputs[4] - outputs[6]);
    }

    // all-pass filters smear transients
    private float Diffuse(float input)
    {
        const float Coefficient = 0.65f;
        for (int i = 0; i < diffusers.Length; i++)
        {
            ref float stored = ref diffusers[i][time % DiffuserLengths[i]];
            float output = stored - Coefficient * input;
            stored = input + Coefficient * output;
            input = output;
        }
        return input;
    }
}
