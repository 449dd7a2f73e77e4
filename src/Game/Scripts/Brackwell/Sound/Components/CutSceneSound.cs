/*
 * Starts the scene's music when the component starts, and on PlayHeroSFX plays the cue of the hero
 * whose flag is set. Each cue layers one delayed sound over others that play at once, through the
 * service from AudioLocator.
 */
namespace Marchwyn.Brackwell.Sound;

/// <summary>The music and the hero's cue of a hero cut scene.</summary>
public sealed class CutSceneSound : Component
{
    public bool IsNugrimScene { get; set; }
    public bool IsBjornScene { get; set; }
    public bool IsMjolnarScene { get; set; }
    public bool IsVoodooScene { get; set; }
    public bool IsTeleporterScene { get; set; }
    public bool IsTerrorGoatScene { get; set; }

    public void PlayCutsceneBGM() => AudioLocator.GetAudio().PlaySound(SoundId.CutsceneBGM);

    /// <summary>Called by the cut scene's animation, at the cue.</summary>
    public void PlayHeroSFX()
    {
        // The flags are tested in this order and the first that is set wins; with none set there
        // is no cue.
        if (IsNugrimScene)
            PlayCue(SoundId.HeroNurgrimSkill, SoundId.BombXplosion);
        else if (IsBjornScene)
            PlayCue(SoundId.HeroBjornTap01, SoundId.HeroBjornSkill);
        else if (IsMjolnarScene)
            PlayCue(SoundId.HeroMjolnarTap03, SoundId.MjolnarActivated, SoundId.MjolnarLightning);
        else if (IsVoodooScene)
            PlayCue(SoundId.HeroVoodooTap01, SoundId.HeroVoodooSkill);
        else if (IsTeleporterScene)
            PlayCue(SoundId.HeroTeleporterTap01, SoundId.HeroTeleporterSkill);
        else if (IsTerrorGoatScene)
            PlayCue(SoundId.HeroTerrorGoatTap01, SoundId.HeroTerrorGoatSkill);
    }

    protected override void Started() => PlayCutsceneBGM();

    private static void PlayCue(SoundId delayed, params ReadOnlySpan<SoundId> immediate)
    {
        var audio = AudioLocator.GetAudio();
        // Half a second later at volume 1; the others follow the sound table. For Nugrim the
        // explosion comes first, then the hero.
        audio.PlayDelayedSound(delayed, 0.5f, 1);
        foreach (var sound in immediate)
            audio.PlaySound(sound);
    }
}
