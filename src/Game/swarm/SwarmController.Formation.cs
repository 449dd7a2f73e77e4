namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    public void ChangeFormation() => MoveBoidsIntoFormation();

    public void MoveBoidsIntoFormation()
    {
    }

    public void CheckVisibleBoidPositions()
    {
    }

    /// <summary>Shows all units with the swarm, or puts them away.</summary>
    public void SetParentingToBoids(bool setToActive)
    {
    }

    public void SetBoidToInvisibleState(Boid boid, Vector3 targetPosition, Vector3 localPosition)
    {
    }
}
