namespace Marchwyn.ActiveSkills;

/// <summary>
/// Lets attack objects be created over the network: for the creator's own army, and no stronger than a card, a hero's
/// record or the tuning allows. The army's own card is not asked, because it may have broken by the time a late joiner checks.
/// </summary>
public sealed partial class AttackCreationRules : Component
{
    private const string Unreadable = "its values cannot be read";
    private const string TooStrong = "no card has such values";
    private const float Tolerance = 0.01f;

    private static readonly (string Template, CreationRule Rule)[] Rules =
    [
        (UnitCreator.RangeAttackTargetZonePref, CheckRangeAttack),
        (UnitCreator.DragonAttackTargetZonePref, CheckFireball),
        (UnitCreator.EpicDragonAttackTargetZonePref, CheckFireball),
        (UnitCreator.EpicSplitEnergyBulletPref, CheckEnergyBullet),
        (UnitCreator.HeroRangeAttackTargetZonePref, CheckLightning),
        (UnitCreator.TeleporterAttackTargetZonePref, CheckLanding),
        (UnitCreator.PoisonCloudPref, CheckPoisonCloud),
        (UnitCreator.TerrorGoatPref, CheckTerrorGoat),
        (UnitCreator.PowerUpBombImpactZonePref, CheckBomb),
    ];

    /// <summary>A player attacks with his own army, and the master with bots, in the name of the room.</summary>
    public static string? CheckArmy(ObjectRecord creation, RoomPlayer sender, int armyId)
    {
        // a bot may have left before its attack has ended
        bool isOwn =
            creation.Owner == 0
                ? SwarmsController.Instance.GetSwarmGroupByID(armyId)?.IsPlayerGroup() != true
                : armyId == sender.Actor;
        return isOwn ? null : $"army {armyId} is not the creator's";
    }

    protected override void Enabled()
    {
        foreach (var (template, rule) in Rules)
            Multiplayer.CreationRules[template] = rule;
    }

    protected override void Disabled()
    {
        foreach (var (template, _) in Rules)
            Multiplayer.CreationRules.Remove(template);
    }

    private static string? CheckRangeAttack(ObjectRecord creation, RoomPlayer sender)
    {
        if (
            creation.Values is not [int damage, float size, float delay, byte stars, int armyId, int direction]
            || !Enum.IsDefined((Enums.Direction)direction)
        )
            return Unreadable;
        var balancing = Balancing.Instance;
        bool isWithinRecords =
            IsWithin(size, ActiveSkillRangeAttack.GetImpactRadius(balancing.SwarmRadius.Count - 1))
            && IsAbout(delay, balancing.RangeAttackDelay)
            && AnyCard(ActiveSkillType.RangeAttack, card => card.Stars == stars && IsWithin(damage, card.Damage));
        return isWithinRecords ? CheckArmy(creation, sender, armyId) : TooStrong;
    }

    private static string? CheckFireball(ObjectRecord creation, RoomPlayer sender)
    {
        if (
            creation.Values is not [Vector3 direction, int damage, float speed, int armyId, .. ([] or [bool])]
            || !IsHeading(direction)
        )
            return Unreadable;
        return AnyCard(ActiveSkillType.Dragon, card => IsWithin(damage, card.Damage) && IsWithin(speed, card.Speed))
            ? CheckArmy(creation, sender, armyId)
            : TooStrong;
    }

    private static string? CheckEnergyBullet(ObjectRecord creation, RoomPlayer sender)
    {
        if (
            creation.Values is not [Vector3 direction, int duration, float speed, float scale, int armyId, int damage]
            || !IsHeading(direction)
        )
            return Unreadable;
        bool isWithinRecords =
            IsWithin(scale, Balancing.Instance.EpicSplitEnergyBallScaleFactor)
            && AnyCard(
                ActiveSkillType.Split,
                card =>
                    IsWithin(duration, card.Duration) && IsWithin(speed, card.Speed) && IsWithin(damage, card.Damage)
            );
        return isWithinRecords ? CheckArmy(creation, sender, armyId) : TooStrong;
    }

    private static bool AnyCard(ActiveSkillType type, Predicate<ActiveSkillData> matches) =>
        SkillCardController.Instance.GetAllSkillDatas().Any(card => card.SkillType == type && matches(card));

    private static bool IsWithin(float value, float max) => value >= 0 && value <= max + Tolerance;

    /// <summary>A projectile with any other direction would be too fast, or never reach the border.</summary>
    private static bool IsHeading(Vector3 direction) =>
        Math.Abs(direction.Y) < Tolerance && Math.Abs(direction.Length() - 1) < Tolerance;
}
