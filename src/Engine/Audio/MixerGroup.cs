namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Audio.Synthesis;

/// <summary>
/// A mixer bus: sounds that share a volume and a high-pass filter. Groups form a tree whose root is the output.
/// </summary>
public sealed class MixerGroup
{
    /// <summary>Volumes at or below this are silent.</summary>
    public const float Off = -80;

    private const float LowestBorder = 10;
    private const float HighestBorder = 22000;

    private readonly float[] buffer = new float[2 * Mixer.BlockFrames];
    private volatile float gain = 1;
    private volatile float border = LowestBorder;
    private float heardGain = 1;
    private Filter left;
    private Filter right;

    public string Name { get; init; } = "group";
    public MixerGroup? Parent { get; internal set; }

    /// <summary>
    /// The parameter names under which the mixer exposes <see cref="Volume"/> and <see cref="HighPass"/>.
    /// </summary>
    public string? VolumeName { get; set; }
    public string? HighPassName { get; set; }

    /// <summary>In decibels: 0 = unchanged, <see cref="Off"/> = silent.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            gain = value <= Off ? 0 : MathF.Pow(10, value / 20);
        }
    }

    /// <summary>The high-pass cutoff, linear from 0 (10 Hz, off) to 1 (22,000 Hz).</summary>
    public float HighPass
    {
        get;
        set
        {
            field = value;
            border = LowestBorder + Math.Clamp(value, 0, 1) * (HighestBorder - LowestBorder);
        }
    }

    internal Span<float> Begin(int frames)
    {
        var samples = buffer.AsSpan(0, 2 * frames);
        samples.Clear();
        return samples;
    }

    internal Span<float> Samples(int frames) => buffer.AsSpan(0, 2 * frames);

    /// <summary>Filters and scales this group's buffer and adds it to the output.</summary>
    internal void Pass(int frames, Span<float> above)
    {
        float aim = gain;
        float step = (aim - heardGain) / frames;
        bool isThin = border > LowestBorder;
        if (isThin)
        {
            left.Set(border);
            right.Set(border);
        }
        for (int i = 0; i < 2 * frames; i += 2)
        {
            heardGain += step;
            above[i] += heardGain * (isThin ? left.High(buffer[i]) : buffer[i]);
            above[i + 1] += heardGain * (isThin ? right.High(buffer[i + 1]) : buffer[i + 1]);
        }
        heardGain = aim;
    }
}
