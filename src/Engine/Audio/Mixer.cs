namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Mixes all playing sounds into one stereo stream. The main thread starts and changes sounds; the audio output calls
/// <see cref="Read"/> from a single thread of its choice.
/// </summary>
public sealed class Mixer
{
    /// <summary>Samples per second, per channel.</summary>
    public const int SampleRate = 48000;

    internal const int BlockFrames = 256;

    private readonly Voice[] voices = [.. Enumerable.Range(0, 64).Select(_ => new Voice())];
    private readonly RandomNumbers pitchRandom = new(1);
    private MixerGroup[] groups = [new() { Name = "Master" }];
    private volatile bool hasOutput;
    private volatile bool isPaused;
    private float pauseGain = 1;
    private float limiterGain = 1;

    /// <summary>
    /// Set by the audio output on the main thread, while it doesn't read. Without one, sounds advance with the frame
    /// clock, so that they take the same time on a machine without a sound device.
    /// </summary>
    public bool HasOutput
    {
        get => hasOutput;
        set
        {
            if (value && !hasOutput)
                PrepareOutput();
            hasOutput = value;
        }
    }

    public MixerGroup Root => groups[0];

    /// <summary>Pauses all sounds, with a short fade.</summary>
    public bool IsPaused
    {
        get => isPaused;
        set => isPaused = value;
    }

    public MixerGroup? FindGroup(string name) => Array.Find(groups, group => group.Name == name);

    public void Add(MixerGroup group, MixerGroup? parent = null)
    {
        group.Parent = parent ?? Root;
        groups = [.. groups, group];
    }

    /// <summary>Reads a named parameter: a volume in decibels, or a high-pass amount from 0 to 1.</summary>
    public float Get(string parameter) =>
        Find(parameter) is var (group, isHighPass)
            ? isHighPass
                ? group.HighPass
                : group.Volume
            : 0;

    public void Set(string parameter, float value)
    {
        if (Find(parameter) is not var (group, isHighPass))
            Log.WarnOnce($"the mixer has no parameter {parameter}");
        else if (isHighPass)
            group.HighPass = value;
        else
            group.Volume = value;
    }

    /// <summary>Fills the span with the next interleaved stereo samples, between -1 and 1.</summary>
    public void Read(Span<float> output)
    {
        while (output.Length > 0)
        {
            var block = output[..Math.Min(output.Length, 2 * BlockFrames)];
            block.Clear();
            if (!isPaused || pauseGain > 0)
                ReadBlock(block);
            output = output[block.Length..];
        }
    }

    internal Voice? Start(Sound sound, SoundChannel channel, float volume = 1, float seconds = 0, bool loops = false)
    {
        if (HasOutput)
            sound.RequestLoad();
        foreach (var voice in voices)
        {
            if (!voice.IsFree)
                continue;
            voice.Start(
                sound,
                channel,
                volume,
                MathF.Pow(2, sound.PitchVariation * pitchRandom.Range(-1f, 1f) / 12),
                seconds,
                loops
            );
            return voice;
        }
        return null; // all voices are busy: drop the sound
    }

    internal void StopAll(SoundChannel channel, float fadeSeconds)
    {
        foreach (var voice in voices)
        {
            if (voice.Channel == channel)
                voice.Stop(fadeSeconds);
        }
    }

    /// <summary>Called once per frame; advances the voices when there is no audio output.</summary>
    internal void Update(double seconds)
    {
        if (HasOutput)
            return;
        foreach (var voice in voices)
        {
            if (!voice.IsFree)
                voice.Skip(seconds);
        }
    }

    private void PrepareOutput()
    {
        // sounds that are in their middle fade in
        pauseGain = 0;
        foreach (var voice in voices)
        {
            if (!voice.IsFree)
                voice.RequestLoad();
        }
    }

    private void ReadBlock(Span<float> output)
    {
        int frames = output.Length / 2;
        var snapshot = groups;
        foreach (var group in snapshot)
            group.ClearBuffer(frames);
        foreach (var voice in voices)
        {
            if (!voice.IsFree)
                voice.Mix((voice.Channel?.Group ?? snapshot[0]).GetBuffer(frames));
        }

        // children come after their parents in the array, so mix from the end
        for (int i = snapshot.Length - 1; i > 0; i--)
            snapshot[i].MixInto(frames, snapshot[i].Parent!.GetBuffer(frames)); // only the root has no parent
        snapshot[0].MixInto(frames, output);

        float step = ((isPaused ? 0 : 1) - pauseGain) / frames;
        for (int i = 0; i < output.Length; i += 2)
        {
            pauseGain += step;
            float gain = pauseGain * Limit(Math.Max(Math.Abs(output[i]), Math.Abs(output[i + 1])));
            output[i] *= gain;
            output[i + 1] *= gain;
        }
        pauseGain = isPaused ? 0 : 1;
    }

    /// <summary>The gain that keeps a crowded mix below full scale: it drops at once and recovers in 0.2 s.</summary>
    private float Limit(float peak)
    {
        const float Ceiling = 0.85f;
        limiterGain += (1 - limiterGain) / (0.2f * SampleRate);
        if (peak * limiterGain > Ceiling)
            limiterGain = Ceiling / peak;
        return limiterGain;
    }

    private (MixerGroup Group, bool IsHighPass)? Find(string parameter)
    {
        foreach (var group in groups)
        {
            if (group.VolumeName == parameter || group.HighPassName == parameter)
                return (group, group.HighPassName == parameter);
        }
        return null;
    }
}
