namespace Marchwyn.Engine.Audio;

/// <summary>
/// One sound that plays. While it is free it belongs to the game's thread, which fills and starts it; from then on
/// it belongs to the audio thread, until that sets it free again. No lock is needed.
/// </summary>
internal sealed class Voice
{
    private const int Free = 0;
    private const int Playing = 1;
    private const int Stopping = 2;

    // a click or a blow that comes later than this no longer fits what is seen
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

    /// <summary>Tells apart the sounds that one after the other use this voice.</summary>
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

        // a sound begins with its own attack; entered in the middle, it has to be faded in
        heard = seconds > 0 ? 0 : volume * channel.Gain;
        Serial++;
        Volatile.Write(ref state, Playing);
    }

    /// <summary>Lets it fade within a few milliseconds.</summary>
    public void Stop() => Interlocked.CompareExchange(ref state, Stopping, Playing);

    /// <summary>Adds the next samples to what its group gathers.</summary>
    public void Mix(Span<float> output)
    {
        if (sound.Samples is not { } samples)
        {
            waited += output.Length / 2;
            if (!IsPlaying || (waited > LongestWait && !loops && sound.IsShort))
                Volatile.Write(ref state, Free);
            return;
        }

        // a sound that is made to loop has no end of its own: played once, it has to be faded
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

    /// <summary>Goes on by so many seconds unheard, whether or not its sound is rendered.</summary>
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
