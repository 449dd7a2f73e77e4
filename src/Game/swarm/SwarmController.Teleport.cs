namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    public void TeleportToPoint(Vector3 target, float animationSpeed, float waitingTime)
    {
    }
}
