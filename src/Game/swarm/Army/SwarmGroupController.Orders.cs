namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

public sealed partial class SwarmGroupController
{
    private Vector3 currentTargetPosition;

    /// <summary>An order of the army's player or bot: a shot while it aims, else a march.</summary>
    public void MoveToPoint(Vector3 tapPosition)
    {
        if (!view.IsMine)
            return;
        if (currentSwarmState == SwarmState.HeroRangeAttack)
            UseHeroSkill(tapPosition);
        else if (currentSwarmState == SwarmState.RangeAttack)
            UseActiveSkill(ActiveSkillType.RangeAttack, tapPosition);
        else
        {
            networkSwarmGroup.SendOnSwarmMove(tapPosition with { Y = 0 });
            return;
        }
        if (isPlayerGroup && InputController.Instance.Exists())
            InputController.Instance.ActionFreezeCoolDownIsActive = true;
    }

    /// <summary>Gathers all swarms at the point.</summary>
    public void MoveToSwarmCenter(Vector3 tapPosition) => networkSwarmGroup.SendOnSwarmStop(tapPosition);

    public void RequestOnMoveToPoint(Vector3 targetPosition)
    {
        currentTargetPosition = targetPosition;
        Move(targetPosition);
    }

    public void Move(Vector3 targetPoint)
    {
        foreach (var swarm in swarms)
            swarm.MoveToPoint(targetPoint);
        OnNewSwarmGroupMoveOrder?.Invoke(groupID, targetPoint);
    }

    public void RequestOnStoppGroupMovement(Vector3 tapPosition) => StoppGroupMovement(tapPosition);

    public void StoppGroupMovement(Vector3 tapPosition)
    {
        foreach (var swarm in swarms)
            swarm.MoveToGroupCenter(tapPosition);
    }

    public void SetCurrentTargetPosition(Vector3 targetPosition) => currentTargetPosition = targetPosition;
}
