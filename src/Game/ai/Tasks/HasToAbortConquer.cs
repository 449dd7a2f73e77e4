namespace Marchwyn.AI;

/// <summary>Whether the army has better things to do than to conquer something of this kind.</summary>
public sealed class HasToAbortConquer : ArmyCondition
{
    public SharedSwarmController AttackerSwarm { get; set; } = new();
    public SharedConquerObjectType Type { get; set; } = new();

    /// <summary>In the race for the camps, whoever is stronger leaves them.</summary>
    public int WeakGroupStrength { get; set; } = 1;

    protected override bool Holds(SwarmGroupController army)
    {
        if (army.AiVision.OrNull() is not { } eyes)
            return false;
        if (Type.Value == ConquerObjectType.Unknown)
        {
            DebugController.LogWarning("Type of ConquerObject not set!");
            return true;
        }
        if (TutorialController.Instance.OrNull() is not { IsInTutorial: true })
        {
            AttackerSwarm.Value = eyes.GetClosestThreateningEnemy();
            if (AttackerSwarm.Value is not null)
                return true;
        }
        return eyes.IsDoingEvasiveMovement || HasDoneEnough(army, eyes);
    }

    private bool HasDoneEnough(SwarmGroupController army, AiVision eyes)
    {
        switch (Type.Value)
        {
            case ConquerObjectType.RuneStone:
                return true;
            case ConquerObjectType.MercenaryCamp:
                if (
                    LiveMissionController.Instance.OrNull() is { } missions
                    && missions.GetCurrentLiveMissionType() != LiveMissionType.CampRace
                )
                    return eyes.GetClosestThreateningEnemy() is not null;
                return army.GetGroupStrength() > WeakGroupStrength || eyes.IsAnWeakEnemyVisible();
            case ConquerObjectType.PowerUp:
                return army.CurrentPowerUpManager.HasPowerUp() || eyes.IsAnWeakEnemyVisible();
            default:
                DebugController.LogWarning(
                    $"Unable to calculate abort condition for ConquerTask of Type '{Type.Value}' as target, procedure not defined!"
                );
                return false;
        }
    }
}
