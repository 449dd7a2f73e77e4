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
    private const int LongestWait = Mixer.Rate / 4;

    private int state;
    private Sound sound;
    private float scale;
    private float detune;
    private double place;
    private float heard;
    private int waited;
    private volatile bool loops;

    public SoundChannel? SoundChannel { get; private set; }

    /// <summary>Incremented on each start, to detect that the voice has been reused.</summary>
    public int Serial { get; private set; }

    public bool IsFree => Volatile.Read(ref state) == Free;
    public bool IsPlaying => Volatile.Read(ref state) == Playing;
    public bool Loops
    {
        get => loops;
        set => loops = value;
    }
    public float Seconds => (float)(Volatile.Read(ref place) / Mixer.Rate);

    public void Start(Sound played, SoundChannel channel, float volume, float pitch, float seconds, bool endless)
    {
        sound = played;
        SoundChannel = channel;
        scale = volume;
        detune = pitch;
        place = Math.Max(0, seconds) * Mixer.Rate;
        loops = endless;
        waited = 0;

        // a sound has its own attack; starting mid-sound needs a fade-in
        heard = seconds > 0 ? 0 : volume * channel.Gain;
        Serial++;
        Volatile.Write(ref state, Playing);
    }

    /// <summary>Fades out within a few milliseconds.</summary>
    public void Stop() => Interlocked.CompareExchange(ref state, Stopping, Playing);

    /// <summary>Adds the next samples to its group's buffer.</summary>
    public void Mix(Span<float> output)
    {
        if (sound.Samples is not { } samples)
        {
            waited += output.Length / 2;
            if (!IsPlaying || (waited > LongestWait && !loops && sound.IsShort))
                Volatile.Write(ref state, Free);
            return;
        }

        // a sound written as a loop has no natural end, so fade it out when it is played once
        bool ends = !IsPlaying || (!loops && sound.IsEndless && samples.Length / 2 - place < 2 * output.Length);
        float step = ((ends ? 0 : scale * SoundChannel!.Gain) - heard) / (output.Length / 2); // a started voice has a channel
        double pace = SoundChannel!.Pitch * detune;
        int frames = samples.Length / 2;
        double at = place;
        for (int i = 0; i < output.Length; i += 2)
        {
            if (at >= frames)
            {
                if (!loops)
                {
                    ends = true;
                    break;
                }
                at %= frames;
            }

            int first = (int)at;
            int next =
                first + 1 < frames ? first + 1
                : loops ? 0
                : first;
            float share = (float)(at - first);
            heard += step;
            float gain = heard / short.MaxValue;
            output[i] += gain * (samples[2 * first] + share * (samples[2 * next] - samples[2 * first]));
            output[i + 1] += gain * (samples[2 * first + 1] + share * (samples[2 * next + 1] - samples[2 * first + 1]));
            at += pace;
        }
        Volatile.Write(ref place, at);
        if (ends)
            Volatile.Write(ref state, Free);
    }

    /// <summary>Advances without producing output, whether or not the sound is rendered.</summary>
    public void Skip(double seconds)
    {
        place += seconds * Mixer.Rate * SoundChannel!.Pitch * detune; // a started voice has a channel
        double end = sound.Seconds * Mixer.Rate;
        if (!IsPlaying || (place >= end && !loops))
            Volatile.Write(ref state, Free);
        else if (place >= end)
            place %= end;
    }
}
