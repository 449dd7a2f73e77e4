/*
 * Judges the creation over the network of hero skill objects and of the bomb. The rules table in
 * the other half of the class pairs each of these checks with a template. A check returns null to
 * allow the object, or the reason for refusing it. It first unpacks the values by type, then
 * compares them with the hero's records or the tuning, and only then asks CheckHero or CheckUse
 * about the army, its hero and its cooldown. Values that are out of bounds therefore never reach
 * TryUseSkill.
 */
namespace Marchwyn.ActiveSkills;

// The objects of the heroes' skills, and the bomb.
public sealed partial class AttackCreationRules
{
    private static string? CheckLightning(ObjectRecord creation, RoomPlayer sender)
    {
        // The pattern needs exactly seven values of these types, in this order. The byte, the bool
        // and the last int are checked for type only.
        if (creation.Values is not [int damage, float size, float delay, byte, bool, int armyId, int])
            return Unreadable;
        bool isWithinRecords =
            IsAbout(delay, ActiveHeroSkillLightningStrike.StrikeDelaySeconds)
            && AnyVersion(
                Hero.HeroIds.Vikings_Mjoelnar,
                record =>
                    IsWithin(damage, record.Damage)
                    && IsWithin(size, ActiveHeroSkillLightningStrike.GetStrikeRadius(record))
            );
        // An army that cannot be found passes CheckHero and is left to CheckUse, which refuses a
        // player's object but lets the room's through.
        return isWithinRecords
            ? CheckHero<ActiveHeroSkillLightningStrike>(creation, sender, armyId, ActiveSkillType.LightningStrike)
            : TooStrong;
    }

    private static string? CheckLanding(ObjectRecord creation, RoomPlayer sender)
    {
        if (creation.Values is not [int damage, float size, float delay, int armyId])
            return Unreadable;
        // The size limit is the same for all stars, so it stands outside AnyVersion.
        bool isWithinRecords =
            IsAbout(delay, ActiveHeroSkillTeleport.LandingDelaySeconds)
            && IsWithin(size, Balancing.Instance.SwarmRadius[^1] + ActiveHeroSkillTeleport.LandingReach)
            && AnyVersion(Hero.HeroIds.Vikings_Teleporter, record => IsWithin(damage, record.Damage));
        return isWithinRecords
            ? CheckHero<ActiveHeroSkillTeleport>(creation, sender, armyId, ActiveSkillType.Teleporter)
            : TooStrong;
    }

    private static string? CheckPoisonCloud(ObjectRecord creation, RoomPlayer sender)
    {
        if (creation.Values is not [int damage, float lifeTime, float radius, float armingSeconds, int armyId])
            return Unreadable;
        bool isWithinRecords =
            IsAbout(armingSeconds, Balancing.Instance.HeroPoisonCloudTimeTillActive)
            && AnyVersion(
                Hero.HeroIds.Vikings_Voodoo,
                record =>
                    IsWithin(damage, record.Damage)
                    && IsWithin(lifeTime, record.Duration)
                    && IsWithin(radius, record.Optional)
            );
        int clouds = ActiveHeroSkillPoisonCloud.GetAmount(hasMoreClouds: true);
        // The start is checked first, so a cloud that begins elsewhere does not reach TryUseSkill.
        return isWithinRecords
            ? CheckStart(creation, armyId)
                ?? CheckHero<ActiveHeroSkillPoisonCloud>(creation, sender, armyId, ActiveSkillType.PoisonCloud, clouds)
            : TooStrong;
    }

    private static string? CheckTerrorGoat(ObjectRecord creation, RoomPlayer sender)
    {
        if (creation.Values is not [int armyId])
            return Unreadable;
        // A missing army is refused here even for the room's objects, unlike in CheckHero.
        return SwarmsController.Instance.GetSwarmGroupByID(armyId) is { } army && !army.GroupTerrorGoat.Exists()
            ? CheckHero<ActiveHeroSkillTerrorGoat>(creation, sender, armyId, ActiveSkillType.TerrorGoat)
            : $"army {armyId} needs no goat";
    }

    private static string? CheckBomb(ObjectRecord creation, RoomPlayer sender)
    {
        if (creation.Values is not [int damage, float radius, float armingSeconds, int armyId])
            return Unreadable;
        var balancing = Balancing.Instance;
        bool isWithinTuning =
            IsWithin(damage, balancing.PowerUpBombDamage)
            && IsWithin(radius, balancing.PowerUpBombDamageImpactRadius)
            && IsAbout(armingSeconds, balancing.PowerUpBombTimeTillArmed);
        // A bomb belongs to no hero, so CheckHero is skipped and the cooldown comes from the
        // tuning.
        return isWithinTuning
            ? CheckStart(creation, armyId)
                ?? CheckUse(creation, sender, armyId, balancing.LiveMissionMineMarathonCoolDown)
            : "no bomb has such values";
    }

    /// <summary>Unlike its cards, an army keeps its hero for the whole match.</summary>
    private static string? CheckHero<TSkill>(
        ObjectRecord creation,
        RoomPlayer sender,
        int armyId,
        ActiveSkillType type,
        int objectsPerUse = 1
    )
        where TSkill : ActiveSkill =>
        SwarmsController.Instance.GetSwarmGroupByID(armyId) is { } army && army.GetActiveHeroSkill() is not TSkill
            ? $"army {armyId} has another hero"
            : CheckUse(creation, sender, armyId, type, objectsPerUse);

    /// <summary>
    /// Tries the records for 1, 2 and 3 stars. One record must satisfy the whole predicate, so a
    /// damage that only one version allows cannot be paired with a radius that only another allows.
    /// </summary>
    private static bool AnyVersion(Hero.HeroIds heroId, Predicate<ActiveSkillData> matches) =>
        Enumerable
            .Range(1, 3)
            .Any(stars => matches(SkillCardController.Instance.GetHeroSkillDataByHeroId(heroId, stars)));

    /// <summary>
    /// Bounds the value on both sides, unlike IsWithin: for an expected 2.5, 2.505 passes, but 2.45
    /// and 2.55 do not.
    /// </summary>
    internal static bool IsAbout(float value, float expected) => Math.Abs(value - expected) < Tolerance;
}
