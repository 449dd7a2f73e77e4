namespace Marchwyn.ActiveSkills;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// A skill that a player aims first: a press starts the aiming, a tap on the ground uses the skill there, and another
/// press calls it off. Bots use it at once.
/// </summary>
public abstract class AimedSkill : ActiveSkill
{
    /// <summary>The army's state while its player aims.</summary>
    protected abstract SwarmState AimingState { get; }

    // a late joiner has missed the start of the aiming, and only knows of it from the swarms' streams
    private bool IsAiming =>
        SwarmGroupController.GetCurrentSwarmState() == AimingState
        || SwarmGroupController.GetSwarms().Exists(swarm => swarm.CurrentSwarmState == AimingState);

    public override void ResetSkillData()
    {
        // without the skill, no call could end the aiming any more
        if (SwarmGroupController.Exists())
            CancelAiming();
        base.ResetSkillData();
    }

    /// <summary>Calls the aiming off on this client, where something has ended it that all clients hear of.</summary>
    internal void CancelAiming() => SetAiming(false);

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        if (param is Vector3 target)
            return UseAt(target);
        SendAiming(!IsAiming);
        return true;
    }

    protected abstract bool UseAt(Vector3 target);

    protected abstract void SendAiming(bool isAiming);

    protected abstract void RaiseAimingStarted(SwarmGroupController army);

    protected abstract void RaiseAimingAborted(SwarmGroupController army);

    protected abstract void RaiseZoomIn();

    /// <summary>Starts the aiming or calls it off, on this client.</summary>
    protected void SetAiming(bool isAiming)
    {
        var army = SwarmGroupController;
        if (!isAiming)
        {
            if (!IsAiming)
                return;
            EndAiming();
            RaiseAimingAborted(army);
        }
        // the army may have died while the call was on its way
        else if (army.IsAlive() && army.GetCurrentSwarmState() != AimingState)
        {
            if (!army.IsGoldenGoat)
                army.SetCurrentSwarmState(AimingState);
            RaiseAimingStarted(army);
        }
    }

    protected void EndAiming()
    {
        // the army may have become the golden goat while its shot was on the way
        SwarmGroupController.ReturnToNormalState();
        if (SwarmGroupController.IsMine())
            RaiseZoomIn();
    }
}
