/*
 * Covers a bot's use of its hero skill, from choosing a kind to triggering it. Conditions ask the
 * army whether the skill fits and may be used; the actions that trigger it call UseHeroSkill and
 * return its result as their own. Points pass between tasks through shared variables, so a task
 * that computes a point has to run before the one that uses it.
 */
namespace Marchwyn.AI;

public sealed class ActionSetAiHeroSkill : BotAction
{
    public SharedAiHeroSkill AiHeroSkill { get; set; } = new();
    public AiVision.AiHeroSkill AiHeroSkillToSet { get; set; }

    protected override bool Execute()
    {
        AiHeroSkill.Value = AiHeroSkillToSet;
        return true;
    }
}

/// <summary>
/// Reads the kind from a shared variable, so ActionSetAiHeroSkill can choose it while the tree
/// runs; IsHeroSkillReady makes the same test with a value fixed on the task.
/// </summary>
public sealed class HasHeroSkill : ArmyCondition
{
    public SharedAiHeroSkill HeroSkillType { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) => army.HasAiHeroSkill(HeroSkillType);
}

/// <summary>Tests only the hero's kind; <see cref="CanUserHeroSkill"/> tests the readiness.</summary>
public sealed class IsHeroSkillReady : ArmyCondition
{
    public AiVision.AiHeroSkill HeroSkillType { get; set; }

    protected override bool IsMet(SwarmGroupController army) => army.HasAiHeroSkill(HeroSkillType);
}

/// <summary>Whether the hero's skill is ready, and the live mission allows it.</summary>
public sealed class CanUserHeroSkill : ArmyCondition
{
    /// <summary>
    /// The pattern on HeroSkillData fails for an army without skill data before SkillType is read
    /// from it.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        !army.IsGoldenGoat
        && army.HeroSkillData is { } skill
        && LiveMissionController.Instance.IsActiveSkillUsable(skill.SkillType)
        && army.CanUseHeroSkill(skill.SkillType);
}

public sealed class ActionUseHeroSkill : ArmyAction
{
    protected override bool Execute(SwarmGroupController army) => army.UseHeroSkill(null);
}

public sealed class ActionFireHeroRangeAttack : ArmyAction
{
    public SharedVector3 RangeAttackTargetPoint { get; set; } = new();

    /// <summary>
    /// An unset point fails the task before the skill is requested.
    /// </summary>
    protected override bool Execute(SwarmGroupController army) =>
        RangeAttackTargetPoint.Value.IsSet() && army.UseHeroSkill(RangeAttackTargetPoint.Value);
}

/// <summary>Picks a random point of the arena within the bot's sight.</summary>
public sealed class ActionCalcTeleportPoint : ArmyAction
{
    public SharedVector3 TeleportPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        // Without a perception the radius is 0, so the point is the group's own centre. With a
        // range of 40, a random draw of 0.25 gives a distance of 40 * sqrt(0.25) = 20.
        var offset = BotAim.GetRandomOffset(army.AiVision.OrNull()?.GetVisibilityRange() ?? 0);
        // Clamped after the offset is added, because an army near the edge can draw a point
        // outside the arena.
        TeleportPoint.Value = EnvironmentController.Instance.ClampPointToEnvironment(army.GetGroupCenter() + offset);
        return true;
    }
}

public sealed class ActionTeleportToPoint : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army) => army.UseHeroSkill(MovementTargetPoint.Value);
}

public sealed class IsAiStillTeleporting : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.IsStillTeleporting;
}
