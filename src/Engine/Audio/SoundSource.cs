namespace Marchwyn.Engine.Audio;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Plays one main sound (music, a loop) that can be queried and seeked, and any number of one-shots over it. All of
/// them stop when the component is disabled.
/// </summary>
public sealed class SoundSource : Component
{
    private readonly SoundChannel channel = new();
    private Voice? voice;
    private int voiceGeneration;
    private float startSeconds;

    /// <summary>The main sound, for <see cref="Play"/>. Assigning a different one stops the current one.</summary>
    public Sound? Sound
    {
        get;
        set
        {
            if (field != value)
                StopMainVoice();
            field = value;
        }
    }

    /// <summary>0 = silent, 1 = the sound's original volume.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            UpdateChannel();
        }
    } = 1;

    /// <summary>1 = the original pitch, 2 = an octave higher and twice as fast.</summary>
    public float Pitch
    {
        get;
        set
        {
            field = value;
            UpdateChannel();
        }
    } = 1;

    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            UpdateChannel();
        }
    }

    public bool Loops
    {
        get;
        set
        {
            field = value;
            if (IsPlaying)
                voice!.Loops = value; // IsPlaying implies a voice
        }
    }

    /// <summary>The mixer group to play through; null = the root.</summary>
    public MixerGroup? Group
    {
        get => channel.Group;
        set => channel.Group = value;
    }

    public bool PlaysWhenEnabled { get; set; }

    /// <summary>How long a sound that is stopped, replaced or rewound takes to die away.</summary>
    public float FadeOutSeconds { get; set; }

    /// <summary>Whether the main sound is playing; one-shots don't count.</summary>
    public bool IsPlaying => voice is { IsPlaying: true } && voice.Generation == voiceGeneration;

    /// <summary>The playback position in seconds. Set while stopped, it is where the next play starts.</summary>
    public float Position
    {
        get => IsPlaying ? voice!.Seconds : startSeconds; // IsPlaying implies a voice
        set
        {
            startSeconds = value;
            if (IsPlaying)
                Play();
        }
    }

    /// <summary>Plays the main sound from <see cref="Position"/>, restarting it if it is playing.</summary>
    public void Play()
    {
        StopMainVoice();
        if (Sound == null || !IsRunning)
            return;
        voice = World.Current.Mixer.Start(Sound, channel, 1, startSeconds, Loops);
        voiceGeneration = voice?.Generation ?? 0;
        startSeconds = 0;
    }

    /// <summary>Goes on playing another source's main sound, with its settings and without a gap.</summary>
    public void TakeOverFrom(SoundSource other)
    {
        Stop();
        (Sound, Loops, Volume, Pitch, Group) = (other.Sound, other.Loops, other.Volume, other.Pitch, other.Group);
        if (!other.IsPlaying)
            return;
        (voice, voiceGeneration, other.voice) = (other.voice, other.voiceGeneration, null);
        voice!.Channel = channel; // IsPlaying implies a voice
    }

    /// <summary>Plays a one-shot over whatever is playing.</summary>
    public void PlayOnce(Sound sound, float volume = 1)
    {
        if (IsRunning)
            World.Current.Mixer.Start(sound, channel, volume);
    }

    /// <summary>Stops the main sound and all one-shots.</summary>
    public void Stop()
    {
        World.Current.Mixer.StopAll(channel, FadeOutSeconds);
        voice = null;
        startSeconds = 0;
    }

    protected internal override void Enabled()
    {
        if (PlaysWhenEnabled)
            Play();
    }

    protected internal override void Disabled() => Stop();

    private void StopMainVoice()
    {
        if (IsPlaying)
            voice!.Stop(FadeOutSeconds); // IsPlaying implies a voice
        voice = null;
    }

    private void UpdateChannel()
    {
        channel.Gain = IsMuted ? 0 : Math.Max(0, Volume);
        channel.Pitch = Math.Clamp(Pitch, 0.01f, 10);
    }
}
