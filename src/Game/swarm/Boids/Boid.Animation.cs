namespace Marchwyn.SwarmLogic;

public sealed partial class Boid
{
    public void SetAnimation(SwarmController.SwarmAnimation swarmAnimation, Vector3 moveToDirection, bool forceMoving)
    {
    }

    public void Kill(Vector3 swarmDirection, float deactivateBoidInSeconds)
    {
    }

    /// <summary>Goes back into the pool.</summary>
    public void DeactivateIn()
    {
    }

    public void LaunchFireball()
    {
    }

    public void SetCollectSprite(int spriteId)
    {
    }
}
