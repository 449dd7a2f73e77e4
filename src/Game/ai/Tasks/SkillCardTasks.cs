namespace Marchwyn.AI;

/// <summary>Starts or completes a change of cards; fails without a perception.</summary>
public sealed class ActionChooseSkillCards : ArmyAction
{
    protected override bool Execute(SwarmGroupController army)
    {
        army.AiVision.OrNull()?.ChooseSkillCards();
        return army.AiVision.Exists();
    }
}

/// <summary>Like <see cref="ActionChooseSkillCards"/>, but it also succeeds without a perception.</summary>
public sealed class ActionSelectNewSkillCards : ArmyAction
{
    protected override bool Execute(SwarmGroupController army)
    {
        army.AiVision.OrNull()?.ChooseSkillCards();
        return true;
    }
}

public sealed class ActionSetSkillCardType : BotAction
{
    public SharedActiveSkillType SkillCardType { get; set; } = new();
    public ActiveSkillType SkillCardTypeToSet { get; set; }

    protected override bool Execute()
    {
        SkillCardType.Value = SkillCardTypeToSet;
        return true;
    }
}

/// <summary>Succeeds when the army has the card, ready or not: ask <see cref="CanUseSkillCard"/> first.</summary>
public sealed class ActionUseSkillCard : ArmyAction
{
    public SharedActiveSkillType SkillType { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (army.GetActiveSkill(SkillType.Value) is null)
            return false;
        army.UseActiveSkill(SkillType.Value, null);
        return true;
    }
}

public sealed class CanUseSkillCard : ArmyCondition
{
    public SharedActiveSkillType SkillType { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) => !army.IsGoldenGoat && army.CanUseSkill(SkillType.Value);
}

public sealed class HasSkillCard : ArmyCondition
{
    public SharedActiveSkillType SkillType { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) => army.HasActiveSkill(SkillType.Value, false);
}
