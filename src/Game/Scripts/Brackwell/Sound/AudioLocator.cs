namespace Marchwyn.Brackwell.Sound;

/// <summary>The service locator for the audio controller.</summary>
public static class AudioLocator
{
    private static readonly NullAudioController Silence = new();

    public static Audio GetAudio() => Silence;
}
