/*
 * Finds its boid once on creation, then hands it each collect sprite id.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Forwards animation events to its boid.</summary>
public sealed class BoidAnimationTrigger : Component
{
    /// <summary>
    /// Null until Created runs; calls before that do nothing.
    /// </summary>
    private Boid? boid;

    [PublicAPI]
    public void SetCollectSprite(int spriteId) => boid?.SetCollectSprite(spriteId);

    protected override void Created() => boid = GetInParents<Boid>();
}
