namespace Marchwyn.ActiveSkills;

/// <summary>
/// A projectile that flies straight on every client. The master applies its effect once: at the first enemy swarm that
/// it meets, or at the arena's border.
/// </summary>
public abstract class FlyingAttackZone : AttackZone, IContactEntered
{
    private const float FxDelaySeconds = 0.5f;
    private const float ExplosionHeight = 6;

    private Vector3 direction;
    private float speed;

    /// <summary>The projectile's full visual, shown once it has left its own swarm.</summary>
    public SceneObject FxObject { get; set; }

    protected bool IsEffectApplied { get; set; }

    public virtual void ContactEntered(ContactShape other)
    {
        if (!Multiplayer.Client.IsMaster || IsEffectApplied || other.GetVulnerableEnemy(SwarmGroupID) is not { } swarm)
            return;
        Targets.Add(swarm);
        UseEffect();
    }

    public void UseEffect()
    {
        if (!Multiplayer.Client.IsMaster || IsEffectApplied)
            return;
        IsEffectApplied = true;
        ApplyEffect();
    }

    /// <summary>Runs once, on the master; it ends with the call that removes the projectile.</summary>
    protected abstract void ApplyEffect();

    protected void Launch(Vector3 flightDirection, float unitsPerStep)
    {
        direction = flightDirection;
        speed = unitsPerStep;
        Object.IsInterpolated = true;
        CallLater(nameof(ShowFx), FxDelaySeconds);
    }

    protected void Explode(FXPool.PoolType effect, Vector3 position)
    {
        FXPool.SpawnAt(effect, position with { Y = ExplosionHeight });
        DestroyTargetZone();
    }

    protected override void FixedStep()
    {
        var next = Object.Position + direction * speed;
        Object.Position = next;
        if (EnvironmentController.Instance.GetEnvironemtBorderCollisionNormal(next) != Vector3.Zero)
            UseEffect();
    }

    private void ShowFx() => FxObject.SetActive(true);
}
