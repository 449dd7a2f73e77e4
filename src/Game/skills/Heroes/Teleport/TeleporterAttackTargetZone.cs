namespace Marchwyn.ActiveSkills;

/// <summary>The shock wave around an army that has landed. It hits every enemy swarm that has touched the zone.</summary>
public sealed class TeleporterAttackTargetZone : TimedAttackZone, IContactEntered
{
    private const float LingerSeconds = 2;

    /// <summary>The marker and its countdown.</summary>
    public SceneObject Warning { get; set; }
    public SceneObject ShockWave { get; set; }

    /// <summary>The zone stays until its shock wave has passed.</summary>
    public override void ApplyDamage()
    {
        HitOnce();
        Warning.SetActive(false);
        CallLater(nameof(DestroyTargetZone), LingerSeconds);
    }

    public void ContactEntered(ContactShape other) => AddTarget(other);

    protected override void ReadCreationData(IReadOnlyList<object?> values)
    {
        if (values is not [int damage, float size, float delay, int armyId])
            throw new ArgumentException($"{this} was created with the wrong values", nameof(values));
        (Damage, Size, Delay, SwarmGroupID) = (damage, size, delay, armyId);
    }

    protected override void PlayImpactEffects() => ShockWave.SetActive(true);

    protected override void Hit()
    {
        if (TutorialController.Instance.IsInTutorial)
            Damage = TutorialDamage;
        Targets.RemoveAll(swarm => swarm.GetGroupId() == SwarmGroupID);
        HitTargets(
            SwarmController.HitByType.Teleporter,
            LeaderboardController.PointIncreaseSource.RangeAttack,
            gainsSoldiers: false
        );
        foreach (var bomb in Bombs)
            bomb.TriggerBombByTeleporter(SwarmGroupID);
        if (SpriteRenderer.IsInView)
            CameraShake.Instance.BlastShake();
    }
}
