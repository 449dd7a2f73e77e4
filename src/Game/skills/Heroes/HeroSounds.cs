/*
 * Pairs each Vikings hero with the sounds for selecting, equipping, move orders, the skill and
 * levelling up. The sets are built once, when the class is initialised, and GetHeroSoundSet maps a
 * hero's id to one of them. Hero plays its lines from a set of the nested type declared here, and
 * picks one of the move orders at random.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>The heroes' standard voice lines. A hero's record carries a set of its own.</summary>
public static class HeroSounds
{
    /// <summary>
    /// One instance is shared by all callers, and its properties have setters, so a change made
    /// through any reference is heard wherever this set is used. The same holds for the other sets.
    /// </summary>
    public static HeroSoundSet NurgrimSoundSet { get; } =
        new()
        {
            Selected = SoundId.HeroNurgrimSelect,
            Equipt = SoundId.HeroNurgrimEquip,
            MoveOrders = [SoundId.HeroNurgrimTap01, SoundId.HeroNurgrimTap02, SoundId.HeroNurgrimTap03],
            Skill = SoundId.HeroNurgrimSkill,
            LevelUp = SoundId.HeroNurgrimLevelUp,
        };

    public static HeroSoundSet MjoelnarSoundSet { get; } =
        new()
        {
            Selected = SoundId.HeroMjolnarSelect,
            Equipt = SoundId.HeroMjolnarEquip,
            MoveOrders = [SoundId.HeroMjolnarTap01, SoundId.HeroMjolnarTap02, SoundId.HeroMjolnarTap03],
            Skill = SoundId.HeroMjolnarSkill,
            LevelUp = SoundId.HeroMjolnarLevelUp,
        };

    public static HeroSoundSet BjoernSoundSet { get; } =
        new()
        {
            Selected = SoundId.HeroBjornSelect,
            Equipt = SoundId.HeroBjornEquip,
            MoveOrders = [SoundId.HeroBjornTap01, SoundId.HeroBjornTap02, SoundId.HeroBjornTap03],
            Skill = SoundId.HeroBjornSkill,
            LevelUp = SoundId.HeroBjornLevelUp,
        };

    public static HeroSoundSet VoodooSoundSet { get; } =
        new()
        {
            Selected = SoundId.HeroVoodooSelect,
            Equipt = SoundId.HeroVoodooEquip,
            MoveOrders = [SoundId.HeroVoodooTap01, SoundId.HeroVoodooTap02, SoundId.HeroVoodooTap03],
            Skill = SoundId.HeroVoodooSkill,
            LevelUp = SoundId.HeroVoodooLevelUp,
        };

    public static HeroSoundSet TeleporterSoundSet { get; } =
        new()
        {
            Selected = SoundId.HeroTeleporterSelect,
            Equipt = SoundId.HeroTeleporterEquip,
            MoveOrders = [SoundId.HeroTeleporterTap01, SoundId.HeroTeleporterTap02, SoundId.HeroTeleporterTap03],
            Skill = SoundId.HeroTeleporterSkill,
            LevelUp = SoundId.HeroTeleporterLevelUp,
        };

    public static HeroSoundSet TerrorGoatSoundSet { get; } =
        new()
        {
            Selected = SoundId.HeroTerrorGoatSelect,
            Equipt = SoundId.HeroTerrorGoatEquip,
            MoveOrders = [SoundId.HeroTerrorGoatTap01, SoundId.HeroTerrorGoatTap02, SoundId.HeroTerrorGoatTap03],
            Skill = SoundId.HeroTerrorGoatSkill,
            LevelUp = SoundId.HeroTerrorGoatLevelUp,
        };

    /// <summary>
    /// Returns the shared set itself, not a copy, or null when the id has no set. A new hero needs
    /// its own arm in the switch; without it the hero gets null, and Hero's play methods then stay
    /// silent.
    /// </summary>
    public static HeroSoundSet? GetHeroSoundSet(Hero.HeroIds id)
    {
        // Only numbers outside the enum are logged, for example 106. None is a defined member, so
        // it passes this check and yields null without a warning.
        if (!Enum.IsDefined(id))
            DebugController.LogWarning($"No HeroSoundSet defined for HeroID {id}");
        return id switch
        {
            Hero.HeroIds.Vikings_Nurgrim => NurgrimSoundSet,
            Hero.HeroIds.Vikings_Mjoelnar => MjoelnarSoundSet,
            Hero.HeroIds.Vikings_Bjoern => BjoernSoundSet,
            Hero.HeroIds.Vikings_Voodoo => VoodooSoundSet,
            Hero.HeroIds.Vikings_Teleporter => TeleporterSoundSet,
            Hero.HeroIds.Vikings_TerrorGoat => TerrorGoatSoundSet,
            _ => null,
        };
    }

    /// <summary>A hero's voice lines.</summary>
    public sealed class HeroSoundSet
    {
        public SoundId Selected { get; set; }
        public SoundId Equipt { get; set; }

        /// <summary>One of them, at random, answers a move order.</summary>
        public SoundId[] MoveOrders { get; set; } = [];
        public SoundId Skill { get; set; }
        public SoundId LevelUp { get; set; }
    }
}
