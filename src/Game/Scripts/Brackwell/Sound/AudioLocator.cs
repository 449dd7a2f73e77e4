/*
 * Keeps one audio service for the whole program. Provide stores it, and GetAudio checks at each
 * call that it still exists, so callers get the silent one before a service is registered and
 * after it has been destroyed.
 */
namespace Marchwyn.Brackwell.Sound;

/// <summary>Hands out the audio service, or a silent one while none is registered.</summary>
public static class AudioLocator
{
    private static readonly NullAudioController NullService = new();
    private static Audio? registeredService;

    public static Audio GetAudio() => registeredService.Exists() ? registeredService : NullService;

    public static void Provide(Audio? service)
    {
        if (service.Exists() && service is not NullAudioController)
        {
            registeredService = service;
            return;
        }
        DebugController.LogWarning("Audio-Service not set, returning NULL-Service!");
        DebugController.LogWarning("The audio controller's object must be placed in the scene.");
        registeredService = NullService;
    }
}
