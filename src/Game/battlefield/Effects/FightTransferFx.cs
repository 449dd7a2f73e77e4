/*
 * Init places the cloud at the loser's edge and starts the colour tween, which also sets the
 * effect's lifetime: its end calls DeactivateObject, which returns the object to the pool.
 * Meanwhile Frame pulls the cloud towards the winner's current position.
 */
namespace Marchwyn.Battlefield;

/// <summary>
/// Shows soldiers changing sides: a cloud of lights that accelerates from the loser to the winner and takes on the
/// winner's colour.
/// </summary>
public sealed class FightTransferFx : Component
{
    // the cloud grows with the swarm, but stays small enough not to hide the soldiers
    private const float BaseScale = 0.22f;
    /// <summary>
    /// A loser with a radius of 10 gives a scale of 0.22 + 0.12 = 0.34.
    /// </summary>
    private const float ScalePerRadius = 0.012f;

    /// <summary>Over the soldiers' heads.</summary>
    private static readonly Vector3 HeadOffset = new(0, 4, 0);

    private float transformationTime;
    private bool animationIsActive;
    private SpriteRenderer spriteRenderer;
    private SwarmController? winningSwarm;
    private NumberTween tweener;
    private Color startColor;
    private Color endColor;

    public bool ShowParticles { get; set; } = true;
    public float ColorTweenTime { get; set; } = 1.5f;

    /// <summary>The acceleration, as interpolation factor per second.</summary>
    public float TransformationSpeed { get; set; } = 0.3f;

    public void Init(SwarmController winner, SwarmController loser)
    {
        (transformationTime, winningSwarm) = (0, winner);
        var offset = winner.GetSwarmPosition() - loser.GetSwarmPosition();
        // Starts at 70 % of the loser's radius on the side facing the winner, or at the centre if
        // both positions coincide.
        var edgeOffset = offset.NormalizedOrZero() * loser.GetRadius() * 0.7f;
        Object.Position = loser.Object.Position + edgeOffset + HeadOffset;
        Object.LocalScale = new Vector3(BaseScale + ScalePerRadius * loser.GetRadius());
        (startColor, endColor) = (ColorOf(loser), ColorOf(winner));
        spriteRenderer.Color = startColor;
        tweener.Play(0, 1, ColorTweenTime);
        animationIsActive = true;
    }

    public void DeactivateObject()
    {
        tweener.Stop();
        animationIsActive = false;
        winningSwarm = null;
        FXPool.Instance.FreePooledObject(Object);
    }

    protected override void Created()
    {
        spriteRenderer = Object.GetRequired<SpriteRenderer>();
        // Created once and replayed by each Init; the callback reads the colour fields at every
        // step, so it follows the current pair of swarms.
        tweener = new NumberTween(this, blend => spriteRenderer.Color = Color.Lerp(startColor, endColor, blend));
        tweener.OnEnd(DeactivateObject);
        // ShowParticles is read only here, so changing it later has no effect on this object.
        if (!ShowParticles)
            Object.GetInChildren<ParticleSystem>(includeInactive: true)?.Object.SetActive(false);
    }

    protected override void Frame()
    {
        // If the winner vanishes, the cloud stays where it is until the colour tween ends.
        if (!animationIsActive || !winningSwarm.Exists())
            return;
        transformationTime += Time.Delta * TransformationSpeed;
        float progress = Math.Min(transformationTime, 1);
        // Interpolates from the current position, not from the start, so each frame covers a
        // growing share of the remaining way. After 0.5 seconds at the default speed the share is
        // 0.15 per frame.
        Object.Position = Vector3.Lerp(Object.Position, winningSwarm.Object.Position + HeadOffset, progress);
    }

    private static Color ColorOf(SwarmController swarm) =>
        ArmyColors.OnLabel(
            swarm.ParentGroup.OrNull()?.GroupColor ?? Color.White,
            swarm.IsPlayerSwarm() && swarm.IsMine()
        );
}
