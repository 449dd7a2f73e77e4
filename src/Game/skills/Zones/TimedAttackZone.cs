namespace Marchwyn.ActiveSkills;

/// <summary>
/// A circle on the ground that grows as a warning, and then hits everything in it, at the same room time on all
/// clients.
/// </summary>
public abstract class TimedAttackZone : AttackZone
{
    private const float HiddenScale = 0.001f;

    /// <summary>How far the owner's timer may be ahead of the master's.</summary>
    private const float ClockToleranceSeconds = 0.5f;

    private double hitTime = double.MaxValue;
    private bool hasHit;

    /// <summary>The marker on the ground; effects only play while a camera sees it.</summary>
    public Renderer SpriteRenderer { get; set; }

    /// <summary>How many seconds before the hit its effect starts.</summary>
    public float FxImpactOffset { get; set; } = 1;

    /// <summary>The radius.</summary>
    public float Size { get; protected set; }

    /// <summary>The seconds from the creation to the hit.</summary>
    public float Delay { get; protected set; } = 2.5f;

    public float SecondsUntilHit => (float)(hitTime - Time.ExactNow);

    protected List<BombImpactZone> Bombs { get; } = [];

    public sealed override void OnNetworkInstantiate(MessageInfo info)
    {
        ReadCreationData(View.CreationData);
        float age = Multiplayer.Client.IsOffline ? 0 : unchecked(Multiplayer.Client.Time - info.SentAt) / 1000f;
        hitTime = Time.ExactNow + Delay - age;
        Tweens.Number(HiddenScale, 1, Delay / 2, ScaleUp, this).Ease(Ease.OutBounce);
        CallLater(nameof(CreateFx), SecondsUntilHit - FxImpactOffset);
        CallLater(nameof(ApplyDamage), SecondsUntilHit);
    }

    public void ScaleUp(float value) => Object.LocalScale = new Vector3(Size * value);

    public void CreateFx()
    {
        if (SpriteRenderer.IsInView)
            PlayImpactEffects();
    }

    public virtual void ApplyDamage()
    {
        HitOnce();
        DestroyTargetZone();
    }

    /// <summary>Sets the army, the damage, the size and the delay.</summary>
    protected abstract void ReadCreationData(IReadOnlyList<object?> values);

    protected abstract void PlayImpactEffects();

    /// <summary>Runs once on every client, with the swarms and the bombs in the zone listed.</summary>
    protected abstract void Hit();

    protected override void Created()
    {
        base.Created();
        Object.LocalScale = new Vector3(HiddenScale);
    }

    /// <summary>On a fast link the owner's destruction arrives before this client's own timer has run out.</summary>
    protected override void Destroyed()
    {
        base.Destroyed();
        bool isInMatch = Multiplayer.Client.IsInRoom && View.IsCurrent && SwarmsController.Instance.Exists();
        if (isInMatch && Object.Scene is not { IsUnloading: true } && SecondsUntilHit < ClockToleranceSeconds)
            HitOnce();
    }

    protected void HitOnce()
    {
        if (hasHit)
            return;
        hasHit = true;
        // a query instead of contact events: a zone that arrives late is due before its first step
        foreach (var shape in AttackContacts.FindTargets(Object.Position, Size))
            AddTarget(shape);
        Hit();
    }

    protected void AddTarget(ContactShape shape)
    {
        if (shape.Get<BombTrigger>() is { } trigger)
            Bombs.Add(trigger.Bomb);
        else if (shape.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm && !Targets.Contains(swarm))
            Targets.Add(swarm);
    }
}
