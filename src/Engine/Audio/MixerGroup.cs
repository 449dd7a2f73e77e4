namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Audio.Synthesis;

/// <summary>
/// A mixer bus: sounds that share a volume and a high-pass filter. Groups form a tree whose root is the output.
/// </summary>
public sealed class MixerGroup
{
    /// <summary>Volumes at or below this are silent.</summary>
    public const float SilentDecibels = -80;

    private const float MinCutoff = 10;
    private const float MaxCutoff = 22000;

    private readonly float[] buffer = new float[2 * Mixer.BlockFrames];
    private volatile float gain = 1;
    private volatile float cutoff = MinCutoff;
    private float currentGain = 1;
    private StateVariableFilter left;
    private StateVariableFilter right;

    public string Name { get; init; } = "group";
    public MixerGroup? Parent { get; internal set; }

    /// <summary>
    /// The parameter names under which the mixer exposes <see cref="Volume"/> and <see cref="HighPass"/>.
    /// </summary>
    public string? VolumeName { get; set; }
    public string? HighPassName { get; set; }

    /// <summary>In decibels: 0 = unchanged, <see cref="SilentDecibels"/> = silent.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            gain = value <= SilentDecibels ? 0 : MathF.Pow(10, value / 20);
        }
    }

    /// <summary>The high-pass cutoff, linear from 0 (10 Hz, off) to 1 (22,000 Hz).</summary>
    public float HighPass
    {
        get;
        set
        {
            field = value;
            cutoff = MinCutoff + Math.Clamp(value, 0, 1) * (MaxCutoff - MinCutoff);
        }
    }

    internal Span<float> ClearBuffer(int frames)
    {
        var samples = buffer.AsSpan(0, 2 * frames);
        samples.Clear();
        return samples;
    }

    internal Span<float> GetBuffer(int frames) => buffer.AsSpan(0, 2 * frames);

    /// <summary>Filters and scales this group's buffer and adds it to the output.</summary>
    internal void MixInto(int frames, Span<float> output)
    {
        float targetGain = gain;
        float step = (targetGain - currentGain) / frames;
        bool isFiltered = cutoff > MinCutoff;
        if (isFiltered)
        {
            left.SetCutoff(cutoff);
            right.SetCutoff(cutoff);
        }
        for (int i = 0; i < 2 * frames; i += 2)
        {
            currentGain += step;
            output[i] += currentGain * (isFiltered ? left.HighPass(buffer[i]) : buffer[i]);
            output[i + 1] += currentGain * (isFiltered ? right.HighPass(buffer[i + 1]) : buffer[i + 1]);
        }
        currentGain = targetGain;
    }
}
