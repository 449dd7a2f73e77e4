/*
 * Turns entries that content sets up into calls to the audio service. The list overload picks one
 * entry or plays them all, and each ends in the overload that takes an id, which chooses between a
 * delayed and an immediate call.
 */
namespace Marchwyn.Brackwell.Sound;

/// <summary>A sound as content attaches it to an object.</summary>
public sealed class SoundProperty
{
    public SoundId Id { get; set; }
    public float Delay { get; set; }

    /// <summary>0 plays at volume 1, and -1 at the sound table's volume.</summary>
    public float VolumeScaleOverride { get; set; }

    internal static SoundProperty PickRandom(List<SoundProperty> sounds) =>
        sounds[RandomNumbers.Shared.Range(0, sounds.Count)];

    internal static void Play(List<SoundProperty> sounds, Audio.PlayMode playMode)
    {
        // An empty list plays nothing in either mode; PickRandom itself needs at least one entry.
        if (playMode == Audio.PlayMode.PlayRandom && sounds.Count > 0)
            PickRandom(sounds).Play();
        else if (playMode == Audio.PlayMode.PlayAll)
            sounds.ForEach(static sound => sound.Play());
    }

    internal static void Play(SoundId id, float delay, float volume)
    {
        if (delay > 0)
            AudioLocator.GetAudio().PlayDelayedSound(id, delay, volume);
        else
            AudioLocator.GetAudio().PlaySound(id, volume);
    }

    private void Play() => Play(Id, Delay, VolumeScaleOverride);
}
