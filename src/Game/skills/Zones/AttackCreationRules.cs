namespace Marchwyn.ActiveSkills;

/// <summary>
/// Lets attack objects be created over the network: for the creator's own army, and neither stronger nor more often than a
/// card, a hero's record or the tuning allows. The army's own card is not asked, because it may have broken by the time a
/// late joiner checks.
/// </summary>
public sealed partial class AttackCreationRules : Component
{
    internal const string Unreadable = "its values cannot be read";
    internal const string TooStrong = "no card has such values";
    private const float Tolerance = 0.01f;

    /// <summary>Others see an army elsewhere after its player's game has hung.</summary>
    private const float MaxStartDistance = 100;

    private static readonly (string Template, CreationRule Rule)[] Rules =
    [
        .. SkillCardKind.All.SelectMany(static kind => kind.AttackRules),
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

    /// <summary>The same for the objects of a skill, for which a player has to wait until it is ready.</summary>
    internal static string? CheckUse(
        ObjectRecord creation,
        RoomPlayer sender,
        int armyId,
        ActiveSkillType skill,
        int objectsPerUse = 1
    ) => CheckUse(creation, sender, armyId, SkillCardController.Instance.GetShortestCoolDown(skill), objectsPerUse);

    /// <summary>For what an army throws or leaves behind: it starts there.</summary>
    internal static string? CheckStart(ObjectRecord creation, int armyId)
    {
        if (creation.Owner == 0 || SwarmsController.Instance.GetSwarmGroupByID(armyId) is not { } army)
            return null;
        // a joiner only knows where it is now
        bool isElsewhere = !SwarmGroupController.IsClientNew && !army.IsNear(creation.Position, MaxStartDistance);
        return isElsewhere ? $"army {armyId} is elsewhere" : null;
    }

    internal static string? CheckUse(
        ObjectRecord creation,
        RoomPlayer sender,
        int armyId,
        float coolDownSeconds,
        int objectsPerUse = 1
    )
    {
        if (CheckArmy(creation, sender, armyId) is { } refusal)
            return refusal;
        bool isReady =
            creation.Owner == 0
            || SwarmsController
                .Instance.GetSwarmGroupByID(armyId)
                ?.TryUseSkill(creation.Template, creation.SentAt, coolDownSeconds, objectsPerUse) == true;
        return isReady ? null : $"army {armyId} is not ready for another";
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

    internal static bool AnyCard(ActiveSkillType type, Predicate<ActiveSkillData> matches) =>
        SkillCardController.Instance.GetAllSkillDatas().Any(card => card.SkillType == type && matches(card));

    internal static bool IsWithin(float value, float max) => value >= 0 && value <= max + Tolerance;

    /// <summary>A projectile with any other direction would be too fast, or never reach the border.</summary>
    internal static bool IsHeading(Vector3 direction) =>
        Math.Abs(direction.Y) < Tolerance && Math.Abs(direction.Length() - 1) < Tolerance;
}
