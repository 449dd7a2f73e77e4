namespace Marchwyn.AI;

/// <summary>Whether the army should give up conquering an object of this kind.</summary>
public sealed class HasToAbortConquer : ArmyCondition
{
    public SharedSwarmController AttackerSwarm { get; set; } = new();
    public SharedConquerObjectType Type { get; set; } = new();

    /// <summary>In a mission about camps, an army above this level leaves the camps.</summary>
    public int WeakGroupStrength { get; set; } = 1;

    protected override bool IsMet(SwarmGroupController army)
    {
        if (army.AiVision.OrNull() is not { } vision)
            return false;
        if (Type.Value == ConquerObjectType.Unknown)
        {
            DebugController.LogWarning("Type of ConquerObject not set!");
            return true;
        }
        if (!TutorialController.Instance.IsInTutorial)
        {
            AttackerSwarm.Value = vision.GetClosestThreateningEnemy();
            if (AttackerSwarm.Value is not null)
                return true;
        }
        return vision.IsDoingEvasiveMovement || HasReachedGoal(army, vision);
    }

    private bool HasReachedGoal(SwarmGroupController army, AiVision vision)
    {
        switch (Type.Value)
        {
            case ConquerObjectType.RuneStone:
                return true;
            case ConquerObjectType.MercenaryCamp:
                if (!LiveMissionController.Instance.Rules.IsAboutCamps)
                    return vision.GetClosestThreateningEnemy() is not null;
                return army.GetGroupStrength() > WeakGroupStrength || vision.IsAnWeakEnemyVisible();
            case ConquerObjectType.PowerUp:
                return army.CurrentPowerUpManager.HasPowerUp() || vision.IsAnWeakEnemyVisible();
            default:
                DebugController.LogWarning(
                    $"Unable to calculate abort condition for ConquerTask of Type '{Type.Value}' as target,"
                        + " procedure not defined!"
                );
                return false;
        }
    }
}
