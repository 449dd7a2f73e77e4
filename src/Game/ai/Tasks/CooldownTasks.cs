namespace Marchwyn.AI;

/// <summary>The action was just done: the next one of its kind has to wait.</summary>
public sealed class ActionUpdateAiActionCooldown : ArmyAction
{
    public SharedAiAction AiAction { get; set; } = new();
    public float Factor { get; set; } = 1;

    protected override bool Act(SwarmGroupController army)
    {
        army.AiVision.OrNull()?.SetAiActionCooldown(AiAction.Value, Factor);
        return true;
    }
}

public sealed class IsAiActionCooldownOver : ArmyCondition
{
    public SharedAiAction AiAction { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull()?.IsAiActionCooldownOver(AiAction.Value) == true;
}

public sealed class SkillLongerReadyThan : ArmyCondition
{
    public SharedAiAction AiAction { get; set; } = new();
    public float MinSecondsPassed { get; set; }

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } eyes && Time.Now >= eyes.GetReadyTimeOfAiSkill(AiAction.Value) + MinSecondsPassed;
}
