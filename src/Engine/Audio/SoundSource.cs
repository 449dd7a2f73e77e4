namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>
/// A place that sounds come from: one that is its own (music, a loop), which can be asked and moved about,
/// and any number played once on top of it. All of it ends with the component or its object.
/// </summary>
public sealed class SoundSource : Component
{
    private readonly SoundChannel channel = new();
    private Voice? voice;
    private int serial;
    private float beginning;

    /// <summary>What <see cref="Play"/> plays. Another one stops what plays now.</summary>
    public Sound? Sound
    {
        get;
        set
        {
            if (field != value)
                StopOwn();
            field = value;
        }
    }

    /// <summary>0 = silent, 1 = as loud as the sound was made.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            Tune();
        }
    } = 1;

    /// <summary>1 = as the sound was made, 2 = an octave higher and twice as fast.</summary>
    public float Pitch
    {
        get;
        set
        {
            field = value;
            Tune();
        }
    } = 1;

    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            Tune();
        }
    }

    public bool Loops
    {
        get;
        set
        {
            field = value;
            if (IsPlaying)
                voice!.Loops = value; // what plays has a voice
        }
    }

    /// <summary>The group that it is mixed with; none = straight to the ear.</summary>
    public MixerGroup? Group
    {
        get => channel.Group;
        set => channel.Group = value;
    }

    /// <summary>Plays by itself whenever it is enabled.</summary>
    public bool PlaysWhenEnabled { get; set; }

    /// <summary>Whether its own sound plays; sounds played once don't count.</summary>
    public bool IsPlaying => voice is { IsPlaying: true } && voice.Serial == serial;

    /// <summary>Seconds from the sound's beginning. Set while it stands still, it is where the next play begins.</summary>
    public float Position
    {
        get => IsPlaying ? voice!.Seconds : beginning; // what plays has a voice
        set
        {
            beginning = value;
            if (IsPlaying)
                Play();
        }
    }

    /// <summary>Plays its sound from <see cref="Position"/>; one that plays already begins anew.</summary>
    public void Play()
    {
        StopOwn();
        if (Sound == null || !IsRunning)
            return;
        voice = World.Current.Mixer.Start(Sound, channel, 1, beginning, Loops);
        serial = voice?.Serial ?? 0;
        beginning = 0;
    }

    /// <summary>Plays another sound once, over whatever plays.</summary>
    public void PlayOnce(Sound sound, float volume = 1)
    {
        if (IsRunning)
            World.Current.Mixer.Start(sound, channel, volume);
    }

    /// <summary>Ends everything that comes from here.</summary>
    public void Stop()
    {
        World.Current.Mixer.StopAll(channel);
        voice = null;
        beginning = 0;
    }

    protected internal override void Enabled()
    {
        if (PlaysWhenEnabled)
            Play();
    }

    protected internal override void Disabled() => Stop();

    private void StopOwn()
    {
        if (IsPlaying)
            voice!.Stop(); // what plays has a voice
        voice = null;
    }

    private void Tune()
    {
        channel.Gain = IsMuted ? 0 : Math.Max(0, Volume);
        channel.Pitch = Math.Clamp(Pitch, 0.01f, 10);
    }
}
