namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private Vector3 currentTargetPosition;

    /// <summary>An order of the army's player or bot: a shot while it aims, else a march.</summary>
    public void MoveToPoint(Vector3 tapPosition)
    {
    }

    /// <summary>Gathers all swarms at the point.</summary>
    public void MoveToSwarmCenter(Vector3 tapPosition)
    {
    }

    public void RequestOnMoveToPoint(Vector3 targetPosition)
    {
    }

    public void Move(Vector3 targetPoint)
    {
    }

    public void RequestOnStoppGroupMovement(Vector3 tapPosition) => StoppGroupMovement(tapPosition);

    public void StoppGroupMovement(Vector3 tapPosition)
    {
    }

    public void SetCurrentTargetPosition(Vector3 targetPosition) => currentTargetPosition = targetPosition;
}
