/*
 * Carries a fireball from its creation to its explosion. CheckCreation judges a creation record
 * and returns null or the reason to refuse it. OnNetworkInstantiate reads the same values,
 * launches the zone and, for a remote sender, makes up for the missing skill call. ApplyEffect
 * deals the damage and then has every client show the explosion and end the zone.
 */
namespace Marchwyn.ActiveSkills;

using static Marchwyn.ActiveSkills.AttackCreationRules;

/// <summary>A dragon's fireball. It sets off the bombs on its way and flies on.</summary>
public sealed class DragonAttackTargetZone : FlyingAttackZone
{
    /// <summary>
    /// Weaker fireballs are raised to this, so a side fireball sent with 7 hits with 10.
    /// </summary>
    private const int MinDamage = 10;
    private const float MinSpeed = 1;

    private bool isEpicFireball;

    public override void OnNetworkInstantiate(MessageInfo info)
    {
        if (View.CreationData is not [Vector3 direction, int damage, float speed, int armyId, ..])
            throw new InvalidOperationException($"{this} was created with the wrong values");
        (SwarmGroupID, Damage) = (armyId, Math.Max(damage, MinDamage));
        // The fifth value is optional, and a creation without it counts as a normal fireball.
        isEpicFireball = View.CreationData is [_, _, _, _, true];
        Launch(direction, Math.Max(speed, MinSpeed));
        // the skill sends no call of its own, so this is how the other clients learn that a dragon breathes
        if (info.Sender.IsLocal || Attacker is not { } army)
            return;
        army.ActiveSkillDragon.StartCoolDown();
        // A fireball starts at its swarm's position, so the nearest swarm of the army is taken as
        // the one that breathed it.
        if (army.GetSwarms().FindNearest(Object.Position) is { } swarm)
            swarm.SetAnimationToBoids(
                SwarmController.SwarmAnimation.Fire,
                swarm.SwarmDirection == Vector3.Zero ? direction : swarm.SwarmDirection
            );
    }

    public override void ContactEntered(ContactShape other)
    {
        // Only the master sets off the bomb; on other clients the contact takes the base's path.
        if (Multiplayer.Client.IsMaster && other.Get<BombTrigger>() is { } trigger)
            trigger.Bomb.TriggerRemotely(SwarmGroupID);
        else
            base.ContactEntered(other);
    }

    internal static string? CheckCreation(ObjectRecord creation, RoomPlayer sender)
    {
        if (
            creation.Values is not [Vector3 direction, int damage, float speed, int armyId, .. ([] or [bool])]
            || !IsHeading(direction)
        )
            return Unreadable;
        // One card must allow both values; the damage of one card can't be combined with the speed
        // of another.
        if (!AnyCard(ActiveSkillType.Dragon, card => IsWithin(damage, card.Damage) && IsWithin(speed, card.Speed)))
            return TooStrong;
        bool isEpic = creation.Template == UnitCreator.EpicDragonAttackTargetZonePref;
        // One use creates fireballs for each swarm, so the limit covers an army split as far as
        // possible: with 4 swarms, 12 epic fireballs or 4 normal ones.
        int fireballs = (isEpic ? ActiveSkillDragon.EpicFireballs : 1) * Balancing.Instance.MaxSplitAmount;
        return CheckStart(creation, armyId) ?? CheckUse(creation, sender, armyId, ActiveSkillType.Dragon, fireballs);
    }

    protected override void ApplyEffect()
    {
        foreach (var swarm in Targets)
            swarm.ParentGroup?.HandleRangeAttackZoneEntered();
        HitTargets(
            SwarmController.HitByType.Dragon,
            LeaderboardController.PointIncreaseSource.RangeAttack,
            gainsSoldiers: TutorialController.Instance.CurrentTutorialStep > TutorialSteps.IntroMatch
        );
        View.Call(nameof(RequestDestroyDragonAttack), CallTarget.All);
    }

    /// <summary>
    /// Accepted from the master only. It runs on each client, so all show the same end, in the look
    /// that isEpicFireball chose at creation.
    /// </summary>
    [RemoteCall(From = Sender.Master)]
    private void RequestDestroyDragonAttack() =>
        Explode(isEpicFireball ? FXPool.PoolType.FireballEpicDown : FXPool.PoolType.FireballDown, Object.Position);
}
