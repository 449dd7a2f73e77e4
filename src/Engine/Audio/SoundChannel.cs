namespace Marchwyn.Engine.Audio;

/// <summary>
/// The settings shared by all voices of one source. Written by the main thread, read by the audio thread.
/// </summary>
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
