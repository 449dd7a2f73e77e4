namespace Marchwyn.SwarmLogic;

/// <summary>Passes an animation's calls on to its unit.</summary>
public sealed class BoidAnimationTrigger : Component
{
    private Boid? boid;

    public void SetCollectSprite(int spriteId) => boid?.SetCollectSprite(spriteId);

    protected override void Created() => boid = GetInParents<Boid>();
}
