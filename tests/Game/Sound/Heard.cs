/*
 * Reads what was played from the state of the audio service and the mixer, so tests can ask for it
 * without listening to any output.
 */
namespace Marchwyn.Tests.Game.Sound;

using Marchwyn.Brackwell.Sound;
using Marchwyn.Engine.Runtime;

/// <summary>What the audio service plays.</summary>
internal static class Heard
{
    private static AudioController Audio => (AudioController)AudioLocator.GetAudio();

    /// <summary>
    /// Null stands for a sound without a play time. Single throws if the table lacks the id or has
    /// it twice.
    /// </summary>
    public static float? LastTime(SoundId id) =>
        Audio.SoundEffectGroups.SelectMany(group => group.Sounds).Single(row => row.Id == id).LastPlayTime;

    /// <summary>The piece on the audible layer, and its source's volume.</summary>
    public static (string Piece, float Volume) Music()
    {
        var mixer = World.Current.Mixer;
        // The louder layer counts, and the main one if both are equal.
        var source =
            mixer.Get("VolumeBattleMusic") > mixer.Get("VolumeMainMusic")
                ? Audio.MusicBattleAudioSource
                : Audio.MusicMainAudioSource;
        return (source.IsPlaying ? source.Sound!.Name : "", MathF.Round(source.Volume, 2));
    }
}
