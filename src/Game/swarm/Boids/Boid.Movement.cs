namespace Marchwyn.SwarmLogic;

public sealed partial class Boid
{
    public void MoveTo(Vector3 position, Vector3 localPosition)
    {
    }

    public void SetPositionInstantly(Vector3 position, Vector3 localPosition, SceneObject newParent, bool parentToSwarm)
    {
    }

    public void SetPositionInstantly(Vector3 position, Vector3 localPosition)
    {
    }

    public void StartFlockingAfterCollect()
    {
    }

    /// <summary>A step on the way to its place.</summary>
    public void Move(Vector3 centerPosition, Vector3 localPosition, float parenSwarmRadius)
    {
    }
}
