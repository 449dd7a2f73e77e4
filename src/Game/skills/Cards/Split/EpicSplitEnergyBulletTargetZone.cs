/*
 * Flies from a split until it meets a target or its time runs out. CheckCreation is the rule that
 * SkillCardKind registers for this object; it compares the creation values with the cards, and
 * OnNetworkInstantiate unpacks the same six values to launch the bullet. ApplyEffect damages or
 * stuns the targets and then calls for the bullet's end on all clients, where it explodes.
 */
namespace Marchwyn.ActiveSkills;

using static Marchwyn.ActiveSkills.AttackCreationRules;

/// <summary>The bullet of an epic split. It damages the first enemy that it meets, or stuns it if it has no damage.</summary>
public sealed class EpicSplitEnergyBulletTargetZone : FlyingAttackZone
{
    // factors on the values of the split's burst
    private const int DurationFactor = 2;
    private const float SpeedFactor = 2.5f;

    private int duration;
    private float timer;

    public override void OnNetworkInstantiate(MessageInfo info)
    {
        // The pattern needs exactly six values of these types in this order, as CheckCreation
        // does; an int in place of a float fails. Change both patterns together with the code that
        // creates the bullet.
        if (View.CreationData is not [Vector3 direction, int seconds, float speed, float scale, int armyId, int damage])
            throw new InvalidOperationException($"{this} was created with the wrong values");
        (duration, SwarmGroupID, Damage) = (DurationFactor * seconds, armyId, damage);
        ScaleUp(scale);
        Launch(direction, SpeedFactor * speed);
    }

    public void ScaleUp(float value) => Object.LocalScale = new Vector3(value);

    public void SendDestroyEnergyBullet() => View.Call(nameof(RequestDestroyEpicSplitEnergyBullet), CallTarget.All);

    public void SpawnEpicSplitEnergyBulletExplosion(Vector3 position) =>
        Explode(FXPool.PoolType.EpicSplitEnergyBulletExplosionFx, position);

    /// <summary>
    /// Returns the reason for a refusal, or null if there is none. The values are compared as sent,
    /// before DurationFactor and SpeedFactor are applied.
    /// </summary>
    internal static string? CheckCreation(ObjectRecord creation, RoomPlayer sender)
    {
        if (
            creation.Values is not [Vector3 direction, int duration, float speed, float scale, int armyId, int damage]
            || !IsHeading(direction)
        )
            return Unreadable;
        // One card must cover duration, speed and damage together, so the best values of different
        // cards cannot be combined.
        bool isWithinRecords =
            IsWithin(scale, Balancing.Instance.EpicSplitEnergyBallScaleFactor)
            && AnyCard(
                ActiveSkillType.Split,
                card =>
                    IsWithin(duration, card.Duration) && IsWithin(speed, card.Speed) && IsWithin(damage, card.Damage)
            );
        return isWithinRecords
            ? CheckStart(creation, armyId)
                ?? CheckUse(creation, sender, armyId, ActiveSkillType.Split, Balancing.Instance.MaxSplitAmount / 2)
            : TooStrong;
    }

    protected override void ApplyEffect()
    {
        if (Damage < 1)
            ApplyStun();
        else
            HitTargets(
                SwarmController.HitByType.EnergyBullet,
                LeaderboardController.PointIncreaseSource.RangeAttack,
                gainsSoldiers: false
            );
        SendDestroyEnergyBullet();
    }

    /// <summary>A bullet whose time is up has met nobody, so its effect only removes it.</summary>
    protected override void Frame()
    {
        // A burst of 2 seconds gives a duration of 4, so the bullet ends in the first frame at or
        // after 4 seconds.
        timer += Time.Delta;
        if (timer >= duration)
            UseEffect();
    }

    private void ApplyStun()
    {
        foreach (var swarm in Targets)
            swarm.ParentGroup?.SendStunnedSwarm(
                swarm.GetSwarmId(),
                SwarmGroupID,
                SwarmController.HitByType.EnergyBullet
            );
    }

    /// <summary>
    /// Only the master's call counts, and each client shows the explosion where its own copy of the
    /// bullet is.
    /// </summary>
    [RemoteCall(From = Sender.Master)]
    private void RequestDestroyEpicSplitEnergyBullet() => SpawnEpicSplitEnergyBulletExplosion(Object.Position);
}
