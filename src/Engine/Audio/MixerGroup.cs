namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Audio.Synthesis;

/// <summary>Sounds that are made louder, softer or thinner together. Groups lie in a tree; the mixer's root is heard.</summary>
public sealed class MixerGroup
{
    /// <summary>From here down nothing is heard.</summary>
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

    /// <summary>Under these names the game sets <see cref="Volume"/> and <see cref="HighPass"/> through the mixer.</summary>
    public string? VolumeName { get; set; }
    public string? HighPassName { get; set; }

    /// <summary>In decibels: 0 = as it is, <see cref="Off"/> = silent.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            gain = value <= Off ? 0 : MathF.Pow(10, value / 20);
        }
    }

    /// <summary>Takes the deep tones away: 0 = none (up to 10 Hz), 1 = all (up to 22,000 Hz), evenly in between.</summary>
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

    /// <summary>Adds what its sounds have gathered here to what lies above.</summary>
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
