namespace Marchwyn.Engine.Audio;

/// <summary>
/// One playing sound. A free voice belongs to the main thread, which sets it up and starts it; it then belongs to the
/// audio thread until that frees it. No lock is needed.
/// </summary>
internal sealed class Voice
{
    private const int Free = 0;
    private const int Playing = 1;
    private const int Stopping = 2;

    // an effect that starts later than this is out of sync with what is on screen
    private const int MaxWaitFrames = Mixer.SampleRate / 4;

    private int state;
    private Sound sound;

    // kept here, so that the sound may be unloaded while it plays
    private short[]? samples;
    private volatile SoundChannel? channel;
    private volatile int fadeOutFrames;
    private float baseVolume;
    private float detune;
    private double position;
    private bool hasRepeated;
    private float currentGain;
    private int waitedFrames;
    private volatile bool loops;

    public SoundChannel? Channel
    {
        get => channel;
        set => channel = value;
    }

    /// <summary>Incremented on each start, to detect that the voice has been reused.</summary>
    public int Generation { get; private set; }

    public bool IsFree => Volatile.Read(ref state) == Free;
    public bool IsPlaying => Volatile.Read(ref state) == Playing;
    public bool Loops
    {
        get => loops;
        set => loops = value;
    }
    public float Seconds => (float)(Volatile.Read(ref position) / Mixer.SampleRate);

    public void Start(Sound source, SoundChannel channel, float volume, float pitch, float seconds, bool isLooping)
    {
        sound = source;
        samples = source.Samples;
        Channel = channel;
        fadeOutFrames = 0;
        baseVolume = volume;
        detune = pitch;
        position = Math.Max(0, seconds) * Mixer.SampleRate;
        loops = isLooping;
        hasRepeated = false;
        waitedFrames = 0;

        // a sound has its own attack; starting mid-sound needs a fade-in
        currentGain = seconds > 0 ? 0 : volume * channel.Gain;
        Generation++;
        Volatile.Write(ref state, Playing);
    }

    public void RequestLoad() => sound.RequestLoad();

    /// <summary>Fades out over this time, or at least a few milliseconds.</summary>
    public void Stop(float fadeSeconds)
    {
        if (!IsPlaying)
            return;
        fadeOutFrames = (int)(fadeSeconds * Mixer.SampleRate);
        Interlocked.CompareExchange(ref state, Stopping, Playing);
    }

    /// <summary>Adds the next samples to its group's buffer.</summary>
    public void Mix(Span<float> output)
    {
        if ((this.samples ??= sound.Samples) is not { } samples)
        {
            waitedFrames += output.Length / 2;
            if (!IsPlaying || (waitedFrames > MaxWaitFrames && !loops && sound.IsShort))
                Release();
            return;
        }

        // a sound written as a loop has no natural end, so fade it out when it is played once
        bool isEnding = !loops && sound.IsLooping && sound.Frames - position < 2 * output.Length;
        int blockFrames = output.Length / 2;
        float targetGain = baseVolume * Channel!.Gain; // a started voice has a channel
        if (!IsPlaying)
        {
            int remaining = fadeOutFrames -= blockFrames;
            isEnding |= remaining <= 0;
            targetGain = isEnding ? 0 : currentGain * remaining / (remaining + blockFrames);
        }
        float step = ((isEnding ? 0 : targetGain) - currentGain) / blockFrames;
        if (!TryAddSamples(output, samples, step) || isEnding)
            Release();
    }

    /// <summary>Resamples a block at the playback rate; returns false when the sound has ended within it.</summary>
    private bool TryAddSamples(Span<float> output, short[] samples, float gainStep)
    {
        double playbackRate = Channel!.Pitch * detune; // a started voice has a channel
        int storedFrames = samples.Length / 2;
        int frames = Math.Min(sound.Frames, storedFrames);
        int tail = storedFrames - frames;
        double cursor = position;
        for (int i = 0; i < output.Length; i += 2)
        {
            if (cursor >= frames)
            {
                if (!loops)
                    return false;
                cursor %= frames;
                hasRepeated = true;
            }

            int first = (int)cursor;
            float fraction = (float)(cursor - first);
            if (hasRepeated && first < tail)
                first += frames;
            int next =
                first + 1 < storedFrames ? first + 1
                : loops ? tail
                : first;
            currentGain += gainStep;
            float gain = currentGain / short.MaxValue;
            output[i] += gain * (samples[2 * first] + fraction * (samples[2 * next] - samples[2 * first]));
            output[i + 1] +=
                gain * (samples[2 * first + 1] + fraction * (samples[2 * next + 1] - samples[2 * first + 1]));
            cursor += playbackRate;
        }
        Volatile.Write(ref position, cursor);
        return true;
    }

    /// <summary>Advances without producing output, whether or not the sound is rendered.</summary>
    public void Skip(double seconds)
    {
        position += seconds * Mixer.SampleRate * Channel!.Pitch * detune; // a started voice has a channel
        double end = sound.Seconds * Mixer.SampleRate;
        if (!IsPlaying || (position >= end && !loops))
            Release();
        else if (position >= end)
            (position, hasRepeated) = (position % end, true);
    }

    private void Release()
    {
        samples = null;
        Volatile.Write(ref state, Free);
    }
}
