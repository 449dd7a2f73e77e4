/*
 * Waits at the target point as a TimedAttackZone, then damages the swarms and sets off the bombs
 * it has gathered. The creation values supply damage, size, delay and the attacking army, and
 * choose the effect that is shown on impact.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>The place where lightning strikes. It hits the caller's own swarms too.</summary>
public sealed class HeroRangeAttackTargetZone : TimedAttackZone
{
    private Enums.EffectType effectType;
    private bool isFullUpgrade;

    public delegate void OnRangeAttackArrowsHitTargetAreaHandler(
        int attackerOwnerId,
        List<int> targets,
        Vector3 origin
    );

    /// <summary>The ids are actor numbers of owners; 0 stands for bots.</summary>
    [PublicAPI]
    public static event OnRangeAttackArrowsHitTargetAreaHandler? OnRangeAttackArrowsHitTargetArea;

    protected override void ReadCreationData(IReadOnlyList<object?> values)
    {
        // The types must match exactly, so an int in place of a float is refused. The seventh
        // value must be present but is ignored.
        if (values is not [int damage, float size, float delay, byte effect, bool isFull, int armyId, _])
            throw new ArgumentException($"{this} was created with the wrong values", nameof(values));
        (Damage, Size, Delay, SwarmGroupID) = (damage, size, delay, armyId);
        (effectType, isFullUpgrade) = ((Enums.EffectType)effect, isFull);
    }

    protected override void PlayImpactEffects()
    {
        if (effectType == Enums.EffectType.LightningStrike)
            FXPool.SpawnAt(
                isFullUpgrade ? FXPool.PoolType.HeroFX_LightningStrike_2 : FXPool.PoolType.HeroFX_LightningStrike_1,
                Object.Position
            );
    }

    protected override void Hit()
    {
        // The owners are copied into a new list before the hit, so what HitTargets does to Targets
        // cannot change what listeners receive. There is one entry per swarm: a player with three
        // swarms in the zone appears three times.
        var owners = Targets.ConvertAll(static swarm => swarm.Object.GetRequired<NetworkView>().OwnerActor);
        HitTargets(
            SwarmController.HitByType.HeroRangeAttack,
            LeaderboardController.PointIncreaseSource.RangeAttack,
            gainsSoldiers: true
        );
        foreach (var bomb in Bombs)
            bomb.TriggerRemotely(SwarmGroupID);
        if (SpriteRenderer.IsInView)
            CameraShake.Instance.BlastShake();
        OnRangeAttackArrowsHitTargetArea?.Invoke(View.OwnerActor, owners, Object.Position);
    }
}
