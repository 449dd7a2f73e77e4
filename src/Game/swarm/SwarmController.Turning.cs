namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private bool isRotationActive;
    private Quaternion targetQuaternion = Quaternion.Identity;
    private float targetQuaternionSpeed;

    /// <summary>Turns the drawn heading towards where the swarm walks.</summary>
    public void SetRotation()
    {
    }

    public Quaternion GetCurrentRotation() => SwarmCenterGo.Rotation;
}
