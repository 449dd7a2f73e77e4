namespace Marchwyn.ActiveSkills;

/// <summary>A cloud that gathers, and then wounds the enemy swarms in it with a pulse every second.</summary>
public sealed class PoisonCloudZone : AttackZone
{
    private const float DamageApplyInterval = 1;
    private const float FadeSeconds = 2;

    private float spawnTime;
    private float timeToActivate;
    private float lifeTime;

    public ParticleSystem PoisionCloudFx { get; set; }

    /// <summary>The cloud's edge on the ground; it is shown for as long as the cloud lives.</summary>
    public SpriteRenderer Marker { get; set; }

    /// <summary>Grows to fill the marker while the cloud gathers.</summary>
    public SceneObject Countdown { get; set; }

    /// <summary>The marker's colour for the local player's own clouds, which cannot hurt him.</summary>
    public Color HarmlessColor { get; set; }

    public override void OnNetworkInstantiate(MessageInfo info)
    {
        if (View.CreationData is not [int damage, float life, float radius, float armingSeconds, int armyId])
            throw new ArgumentException($"{this} was created with the wrong values", nameof(info));
        (Damage, lifeTime, timeToActivate, SwarmGroupID) = (damage, life, armingSeconds, armyId);
        spawnTime = Time.Now;
        Object.LocalScale = new Vector3(radius);
        if (armyId == Multiplayer.Client.LocalPlayer.Actor)
            Marker.Color = HarmlessColor;
        StartRoutine(ApplyDamage());
    }

    /// <summary>The cloud is armed.</summary>
    public bool IsActive() => Time.Now >= spawnTime + timeToActivate;

    public bool LifeTimeEnded() => Time.Now >= spawnTime + lifeTime;

    public void SetFxActiveState(bool active)
    {
        Marker.IsEnabled = active;
        if (active)
            PoisionCloudFx.Play();
        else
            PoisionCloudFx.Stop();
    }

    public void DisablePoisonCloud() => DestroyTargetZone();

    public void OnColiderEnteredPoisonZone(ContactShape collider)
    {
        if (
            collider.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm
            && swarm.GetGroupId() != SwarmGroupID
            && !Targets.Contains(swarm)
        )
            Targets.Add(swarm);
    }

    public void OnColiderLeftPoisonZone(ContactShape collider)
    {
        if (collider.Get<WholeSwarmCollider>() is { } whole)
            Targets.Remove(whole.CurrentSwarmController);
    }

    private IEnumerator<Wait> ApplyDamage()
    {
        while (!IsActive() && !LifeTimeEnded())
        {
            Countdown.LocalScale = new Vector3((Time.Now - spawnTime) / timeToActivate);
            yield return Wait.NextFrame;
        }
        Countdown.SetActive(false);
        PoisionCloudFx.Object.SetActive(true);
        while (!LifeTimeEnded())
        {
            HitTargets(
                SwarmController.HitByType.PoisonCloud,
                LeaderboardController.PointIncreaseSource.RangeAttack,
                gainsSoldiers: false
            );
            yield return Wait.Seconds(DamageApplyInterval);
        }
        SetFxActiveState(false);
        CallLater(nameof(DisablePoisonCloud), FadeSeconds);
    }
}
