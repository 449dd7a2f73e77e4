namespace Marchwyn.ActiveSkills;

/// <summary>
/// What the rest of the game asks of a kind of skill card. The cards' numbers are in content/cards, and the names of
/// their icons, texts and clip follow from the type.
/// </summary>
internal sealed class SkillCardKind
{
    /// <summary>All kinds, in the order of every list of cards.</summary>
    public static readonly SkillCardKind[] All =
    [
        new()
        {
            Type = ActiveSkillType.RangeAttack,
            GetSkill = static army => army.GetRequired<ActiveSkillRangeAttack>(),
            Color = Color.Hex("#5dbcff"),
            AttackRules = [(UnitCreator.RangeAttackTargetZonePref, RangeAttackTargetZone.CheckCreation)],
        },
        new()
        {
            Type = ActiveSkillType.Schild,
            GetSkill = static army => army.GetRequired<ActiveSkillShield>(),
            Color = Color.Hex("#ffc46b"),
            GetPower = static card => Math.Min(card.Stars, SwarmShields.MaxShields),
        },
        new()
        {
            Type = ActiveSkillType.Split,
            GetSkill = static army => army.GetRequired<ActiveSkillSplit>(),
            Color = Color.Hex("#a48bff"),
            AttackRules = [(UnitCreator.EpicSplitEnergyBulletPref, EpicSplitEnergyBulletTargetZone.CheckCreation)],
            IsForNewBots = false,
        },
        new()
        {
            Type = ActiveSkillType.Dragon,
            GetSkill = static army => army.GetRequired<ActiveSkillDragon>(),
            Color = Color.Hex("#ff8c74"),
            AttackRules =
            [
                (UnitCreator.DragonAttackTargetZonePref, DragonAttackTargetZone.CheckCreation),
                (UnitCreator.EpicDragonAttackTargetZonePref, DragonAttackTargetZone.CheckCreation),
            ],
        },
        new()
        {
            Type = ActiveSkillType.Sword,
            GetSkill = static army => army.GetRequired<ActiveSkillSword>(),
            Color = Color.Hex("#5fd6c9"),
        },
        new()
        {
            Type = ActiveSkillType.Speed,
            GetSkill = static army => army.GetRequired<ActiveSkillSpeed>(),
            Color = Color.Hex("#7fdb7a"),
            PowerUnit = "%",
        },
    ];

    public required ActiveSkillType Type { get; init; }

    /// <summary>Finds the army's component that a card of this kind activates.</summary>
    public required Func<SceneObject, ActiveSkill> GetSkill { get; init; }

    /// <summary>The colour of the window behind the card's picture.</summary>
    public required Color Color { get; init; }

    /// <summary>The number that says how strong a card is; the text CardStat.Power.TYPE says what it counts.</summary>
    public Func<ActiveSkillData, int> GetPower { get; init; } = static card => card.Damage;
    public string PowerUnit { get; init; } = "";

    /// <summary>The networked objects with which the skill attacks, and who may create them.</summary>
    public (string Template, CreationRule Rule)[] AttackRules { get; init; } = [];

    /// <summary>Bots may enter the match with it. Later they choose their cards by the tuning's sets.</summary>
    public bool IsForNewBots { get; init; } = true;

    /// <summary>Null for a hero's skill and for none.</summary>
    public static SkillCardKind? Find(ActiveSkillType type)
    {
        foreach (var kind in All)
            if (kind.Type == type)
                return kind;
        return null;
    }
}
