namespace Marchwyn.Battlefield;

/// <summary>Soldiers change sides: a cloud of lights that leaves the loser, faster and faster, and takes on the winner's colour.</summary>
public sealed class FightTransferFx : Component
{
    // they are many for a large band and few for a small one, but never as large as to hide the soldiers
    private const float SizeOfSmallest = 0.22f;
    private const float SizePerUnit = 0.012f;

    /// <summary>Over the soldiers' heads.</summary>
    private static readonly Vector3 Above = new(0, 4, 0);

    private float transformationTime;
    private bool animationIsActive;
    private SpriteRenderer spriteRenderer;
    private SwarmController? winningSwarm;
    private Tween? tweener;

    public bool ShowParticles { get; set; } = true;
    public float ColorTweenTime { get; set; } = 1.5f;

    /// <summary>How much faster it gets each second.</summary>
    public float TransformationSpeed { get; set; } = 0.3f;

    public void Init(SwarmController winner, SwarmController loser)
    {
        tweener?.Stop();
        (transformationTime, winningSwarm) = (0, winner);
        var way = winner.GetSwarmPosition() - loser.GetSwarmPosition();
        var rim = way.NormalizedOrZero() * loser.GetRadius() * 0.7f;
        Object.Position = loser.Object.Position + rim + Above;
        Object.LocalScale = new Vector3(SizeOfSmallest + SizePerUnit * loser.GetRadius());
        spriteRenderer.Color = ColorOf(loser);
        tweener = spriteRenderer.ColorTo(ColorOf(winner), ColorTweenTime).OnEnd(DeactivateObject);
        animationIsActive = true;
    }

    public void DeactivateObject()
    {
        tweener?.Stop();
        animationIsActive = false;
        winningSwarm = null;
        FXPool.Instance.OrNull()?.FreePooledObject(Object);
    }

    protected override void Created()
    {
        spriteRenderer = Object.Need<SpriteRenderer>();
        if (!ShowParticles)
            Object.GetInChildren<ParticleSystem>(inactiveToo: true)?.Object.SetActive(false);
    }

    protected override void Frame()
    {
        if (!animationIsActive || !winningSwarm.Exists())
            return;
        transformationTime += Time.Delta * TransformationSpeed;
        float share = Math.Min(transformationTime, 1);
        Object.Position = Vector3.Lerp(Object.Position, winningSwarm.Object.Position + Above, share);
    }

    private static Color ColorOf(SwarmController swarm) =>
        ArmyColors.OnLabel(
            swarm.ParentGroup.OrNull()?.GroupColor ?? Color.White,
            swarm.IsPlayerSwarm() && swarm.IsMine()
        );
}
