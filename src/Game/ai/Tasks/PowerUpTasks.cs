/*
 * Lets a bot use power-ups and ask about the one its army holds. The conditions read the army's
 * CurrentPowerUpManager, while the two actions that use a power-up send a request through the army
 * and succeed once it is sent, without waiting for its effect. ActionGetBombDropPoint uses nothing
 * itself: it writes a point to a shared variable for a later task.
 */
namespace Marchwyn.AI;

/// <summary>Uses the held power-up, unless another one is still running.</summary>
public sealed class ActionUsePowerUp : ArmyAction
{
    protected override bool Execute(SwarmGroupController army)
    {
        // Failing before anything is sent lets a selector in the tree go on to its next branch.
        if (army.CurrentPowerUpManager.IsPowerUpActive || !army.CurrentPowerUpManager.HasPowerUp())
            return false;
        army.SendUsePowerUp();
        return true;
    }
}

/// <summary>Uses a power-up that the army need not hold: the bots' counterpart of the mine marathon's button.</summary>
public sealed class ActionAiUserPowerUpInstant : ArmyAction
{
    public PowerUp.PowerUpType PowerUpType { get; set; }

    protected override bool Execute(SwarmGroupController army)
    {
        // The type is passed along because the held power-up plays no part; conditions on when to
        // use it belong in the tree.
        army.SendUsePowerUp(PowerUpType);
        return true;
    }
}

public sealed class ActionGetBombDropPoint : ArmyAction
{
    public SharedVector3 TargetVector { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        TargetVector.Value = army.GetBombDropPointBehindSwarms();
        return true;
    }
}

public sealed class HasPowerUp : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.CurrentPowerUpManager.HasPowerUp();
}

public sealed class HasPowerUpLongerThen : ArmyCondition
{
    /// <summary>Seconds.</summary>
    public float Duration { get; set; } = 20;

    /// <summary>
    /// The comparison is strict: with the default, exactly 20 seconds still fails.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        army.CurrentPowerUpManager.GetTimeSincePowerUpConquer() > Duration;
}

public sealed class HasSpecificPowerUp : ArmyCondition
{
    /// <summary>None matches an army that holds nothing.</summary>
    public PowerUp.PowerUpType RequiredPowerUp { get; set; }

    protected override bool IsMet(SwarmGroupController army) =>
        army.CurrentPowerUpManager.CurrentPowerUpType == RequiredPowerUp;
}

public sealed class IsPowerUpActive : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) => army.CurrentPowerUpManager.IsPowerUpActive;
}
