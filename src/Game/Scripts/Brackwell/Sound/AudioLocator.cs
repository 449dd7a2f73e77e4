namespace Marchwyn.Brackwell.Sound;

/// <summary>Where everybody asks for the one who plays sounds.</summary>
public static class AudioLocator
{
    private static readonly NullAudioController Silence = new();

    public static Audio GetAudio() => Silence;
}
