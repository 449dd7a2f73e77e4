namespace Marchwyn.AI;

/// <summary>Starts the action's cool-down.</summary>
public sealed class ActionUpdateAiActionCooldown : ArmyAction
{
    public SharedAiAction AiAction { get; set; } = new();
    public float Factor { get; set; } = 1;

    protected override bool Execute(SwarmGroupController army)
    {
        army.AiVision.OrNull()?.SetAiActionCooldown(AiAction.Value, Factor);
        return true;
    }
}

public sealed class IsAiActionCooldownOver : ArmyCondition
{
    public SharedAiAction AiAction { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) =>
        !IsLockedPowerUp(army.CurrentPowerUpManager)
        && army.AiVision.OrNull()?.IsAiActionCooldownOver(AiAction.Value) == true;

    private bool IsLockedPowerUp(PowerUpManager powerUps) =>
        AiAction.Value == AiVision.AiAction.PowerUp
        && powerUps.HasPowerUp()
        && !LiveMissionController.Instance.IsPowerUpUsable(powerUps.CurrentPowerUpType);
}

public sealed class SkillLongerReadyThan : ArmyCondition
{
    public SharedAiAction AiAction { get; set; } = new();
    public float MinSecondsPassed { get; set; }

    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } vision
        && Time.Now >= vision.GetReadyTimeOfAiSkill(AiAction.Value) + MinSecondsPassed;
}
