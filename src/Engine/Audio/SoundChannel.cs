namespace Marchwyn.Engine.Audio;

/// <summary>What all sounds of one source share. The game writes it, the audio thread reads it.</summary>
internal sealed class SoundChannel
{
    private volatile float gain = 1;
    private volatile float pitch = 1;
    private volatile MixerGroup? group;

    public float Gain
    {
        get => gain;
        set => gain = value;
    }
    public float Pitch
    {
        get => pitch;
        set => pitch = value;
    }

    /// <summary>Null = the mixer's root.</summary>
    public MixerGroup? Group
    {
        get => group;
        set => group = value;
    }
}
