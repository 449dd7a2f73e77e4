/*
 * Lets an army aim and shoot a volley, and keeps the clients in step through two remote calls.
 * SendAiming leads to RequestOnRangeAttack, which switches aiming on or off on each client. UseAt
 * leads to FireRangeAttack with a target, which creates the damage zones once, on the shooting
 * client, and then sends RequestOnFiredRangeAttack. That call plays the shot for each swarm, ends
 * aiming and starts the cooldown everywhere. A live mission's loan replaces the card's cooldown
 * and spares its health.
 */
namespace Marchwyn.ActiveSkills;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>The army shoots a volley at a ground point.</summary>
public sealed class ActiveSkillRangeAttack : AimedSkill
{
    public delegate void OnZoomOutCameraForRangeAttackHandler(bool isHeroRangeAttack, int zoomFactor);

    public static event OnZoomOutCameraForRangeAttackHandler? OnZoomOutCameraForRangeAttack;

    public delegate void OnZoomInCameraForRangeAttackHandler();

    public static event OnZoomInCameraForRangeAttackHandler? OnZoomInCameraForRangeAttack;

    public delegate void OnRangeAttackInitializedHandler(int swarmID, bool isMine, bool isPlayerGroup);

    /// <summary>An army has started to aim; the id is the army's.</summary>
    public static event OnRangeAttackInitializedHandler? OnRangeAttackInitialized;

    public delegate void OnRangeAttackAbortedHandler(int groupID, bool isMine, bool isPlayerGroup);

    public static event OnRangeAttackAbortedHandler? OnRangeAttackAborted;

    public delegate void OnRangeAttackFiredHandler(Vector3 origin, int grouID, bool isMine, bool isPlayerGroup);

    public static event OnRangeAttackFiredHandler? OnRangeAttackFired;

    /// <summary>The zones of an epic shot.</summary>
    internal const int EpicVolleys = 3;

    /// <summary>
    /// RangeAttackTargetZone.CheckCreation limits the rate of shots with this. It is the shortest
    /// of the cards' cooldowns, so that the check does not refuse a faster card.
    /// </summary>
    internal static float ShortestCoolDown =>
        IsLent
            ? Balancing.Instance.LiveMissionRangeAttackCoolDown
            : SkillCardController.Instance.GetShortestCoolDown(ActiveSkillType.RangeAttack);

    /// <summary>A live mission's loan recharges fast and doesn't wear out.</summary>
    private static bool IsLent => LiveMissionController.Instance.Rules.LendsRangeAttack;

    protected override SwarmState AimingState => SwarmState.RangeAttack;

    /// <summary>
    /// Grows by one step for each level: a base of 2 and steps of 0.5 give 3.5 at level 3. The
    /// creation check calls it with the highest level to get the largest radius allowed.
    /// </summary>
    public static float GetImpactRadius(int armyLevel) =>
        Balancing.Instance.BaseRadius + armyLevel * Balancing.Instance.RadiusSteps;

    public override void InitSkillData(ActiveSkillData skillData)
    {
        base.InitSkillData(skillData);
        var army = SwarmGroupController;
        // Only the flag depends on the stars; the boids below are added for any card unless the
        // army is a golden goat's.
        army.HasCatapult = skillData.Stars is >= 1 and <= 4;
        if (army.IsGoldenGoat)
            return;
        foreach (var swarm in army.GetSwarms())
            swarm.AddSpecialBoid(BoidPool.PoolType.Catapult, army.GetGroupStrength());
    }

    public override void ResetSkillData()
    {
        base.ResetSkillData();
        SwarmGroupController.HasCatapult = false;
        foreach (var swarm in SwarmGroupController.GetSwarms())
            swarm.RemoveSpecialBoid(Boid.BoidType.Catapult);
    }

    public override void StartCoolDown()
    {
        // Chosen anew at each start and before the base runs, so the cooldown that begins is the
        // one for the rules in force now.
        CoolDownSeconds = IsLent ? Balancing.Instance.LiveMissionRangeAttackCoolDown : ActiveSkillData.CoolDown;
        base.StartCoolDown();
    }

    /// <summary>
    /// Vitality and energy damage are both the card's damage, and CreateZone passes on only the
    /// former. The radius follows the army's strength at the time of the call.
    /// </summary>
    public RangeAttackInfo GetRangeAttackInfo() =>
        new(
            ActiveSkillData.Damage,
            ActiveSkillData.Damage,
            GetImpactRadius(SwarmGroupController.GetGroupStrength()),
            GetRangeAttackArrowAirTime()
        );

    public float GetRangeAttackArrowAirTime() => Balancing.Instance.RangeAttackDelay;

    public void SendFireRangeAttack() => View.Call(nameof(RequestOnFiredRangeAttack), CallTarget.All);

    /// <summary>An epic card adds two zones, nearer to the army and to either side of the line of fire.</summary>
    public void FireRangeAttack(Vector3 targetPos)
    {
        var center = SwarmGroupController.GetGroupCenter();
        // Reduced to one of four directions; the zone uses it only to turn its fireball effects.
        var direction = Helpers.GetFourDirectionFromAngle(AiVision.AngleBetween(center, targetPos));
        CreateZone(targetPos, direction);
        if (ActiveSkillData.IsEpicSkill())
        {
            var balancing = Balancing.Instance;
            // Points from the target back to the army. With a last swarm radius of 6 and a scale
            // of 0.5 the side zones lie 3 units from the target, turned by the spread angle to
            // each side. If the target is the army's center, this is zero and all three zones
            // coincide.
            var back =
                (center - targetPos).NormalizedOrZero()
                * balancing.SwarmRadius[^1]
                * balancing.EpicRangeAttackDistanceScale;
            CreateZone(targetPos + Helpers.TurnOnGround(back, balancing.EpicRangeAttackSpreadAngle), direction);
            CreateZone(targetPos + Helpers.TurnOnGround(back, -balancing.EpicRangeAttackSpreadAngle), direction);
        }
        SendFireRangeAttack();
        // Done here and not in the remote call, so that one shot wears the card once, on the
        // client that fired.
        if (!IsLent)
            ReduceSkillHealth();
    }

    /// <summary>Plays one swarm's shot.</summary>
    public void FireRangeAttack(SwarmController swarm)
    {
        // Comes before the visibility check, because a swarm off screen must leave its aiming
        // state too; only the animation and effect can be skipped.
        swarm.ChangeState(SwarmState.Normal);
        if (!swarm.IsVisible)
            return;
        swarm.SetAnimationToBoids(SwarmAnimation.RangeAttack, swarm.GetSwarmDirection());
        // Other numbers of stars give null, and then the swarm plays its animation without an
        // effect.
        FXPool.PoolType? effect = ActiveSkillData.Stars switch
        {
            1 => FXPool.PoolType.ArrowFireFX_1,
            2 or 3 => FXPool.PoolType.ArrowFireFX_2,
            4 => FXPool.PoolType.RangeAttackFireEpic,
            _ => null,
        };
        if (effect is { } type)
            FXPool.SpawnAt(type, swarm.GetSwarmPosition());
    }

    protected override bool UseAt(Vector3 target)
    {
        FireRangeAttack(target);
        return true;
    }

    protected override void SendAiming(bool isAiming) =>
        View.Call(nameof(RequestOnRangeAttack), CallTarget.All, isAiming);

    protected override void RaiseAimingStarted(SwarmGroupController army)
    {
        // The camera moves only for the player's own army, while the event and the swarms' state
        // change below apply to any army that aims.
        if (army.IsMine())
            OnZoomOutCameraForRangeAttack?.Invoke(false, 1);
        OnRangeAttackInitialized?.Invoke(army.GetGroupID(), IsMine(), army.IsPlayerGroup());
        foreach (var swarm in army.GetSwarms())
            swarm.SwitchRangeAttack(SwarmState.RangeAttack);
    }

    protected override void RaiseAimingAborted(SwarmGroupController army) =>
        OnRangeAttackAborted?.Invoke(army.GetGroupID(), IsMine(), army.IsPlayerGroup());

    protected override void RaiseZoomIn() => OnZoomInCameraForRangeAttack?.Invoke();

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnRangeAttack(bool isAiming)
    {
        if (AcceptsStateChange())
            SetAiming(isAiming);
    }

    /// <summary>
    /// Runs on each client, the shooter's included. The swarms shoot first and go back to their
    /// normal state, then aiming ends for the army. A call that is not accepted leaves all of this
    /// undone.
    /// </summary>
    [RemoteCall(From = Sender.Owner)]
    private void RequestOnFiredRangeAttack()
    {
        if (!AcceptsCall())
            return;
        var army = SwarmGroupController;
        foreach (var swarm in army.GetSwarms())
            FireRangeAttack(swarm);
        EndAiming();
        StartCoolDown();
        OnRangeAttackFired?.Invoke(army.GetGroupCenter(), army.GetGroupID(), IsMine(), army.IsPlayerGroup());
    }

    /// <summary>
    /// Called once for each zone, so every zone of an epic shot has the full damage and radius. The
    /// stars are cast because the zone's patterns match a byte in that place and would refuse an
    /// int.
    /// </summary>
    private void CreateZone(Vector3 position, Enums.Direction direction)
    {
        var shot = GetRangeAttackInfo();
        UnitCreator.Instance.CreateRangeAttackTargetZone(
            position,
            shot.DamageVitality,
            shot.ImpactRadius,
            shot.TimeTillImpact,
            (byte)ActiveSkillData.Stars,
            SwarmGroupController.GetGroupID(),
            direction
        );
    }

    /// <summary>The next shot, as bots need it for aiming.</summary>
    public readonly record struct RangeAttackInfo(
        int DamageVitality,
        int DamageEnergy,
        float ImpactRadius,
        float TimeTillImpact
    );
}
