/*
 * Lets an army aim at a ground point and strike it with delayed lightning. UseAt leads to
 * StartFireHeroRangeAttack, which creates the target zone on the calling client and then sends a
 * remote call to all; the receivers show the effects, end the aiming and start the cooldown. The
 * damage comes from HeroRangeAttackTargetZone, not from this class. Aiming travels in the same
 * way, through SendAiming and RequestOnHeroRangeAttack. The static events tell listeners about
 * each stage, whichever army it concerns.
 */
namespace Marchwyn.ActiveSkills;

using System.ComponentModel.DataAnnotations;
using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Calls lightning down on a ground point.</summary>
public sealed class ActiveHeroSkillLightningStrike : AimedSkill
{
    public const float StrikeDelaySeconds = 1;

    /// <summary>
    /// A byte constant, because an attribute argument must be constant and AllowedValues compares
    /// boxed values: an int with the same number would not equal the byte parameter.
    /// </summary>
    private const byte Effect = (byte)Enums.EffectType.LightningStrike;

    public delegate void OnHeroRangeAttackInitializedHandler(Vector3 origin, bool isMine, bool isPlayerGroup);

    public static event OnHeroRangeAttackInitializedHandler? OnHeroRangeAttackInitialized;

    public delegate void OnHeroRangeAttackAbortedHandler(int groupID, bool isMine, bool isPlayerGroup);

    public static event OnHeroRangeAttackAbortedHandler? OnHeroRangeAttackAborted;

    public delegate void OnHeroRangeAttackFiredHandler(Vector3 origin, int groupID, bool isMine, bool isPlayerGroup);

    public static event OnHeroRangeAttackFiredHandler? OnHeroRangeAttackFired;

    public delegate void OnZoomOutCameraForRangeAttackHandler(bool isHeroRangeAttack, int zoomFactor);

    public static event OnZoomOutCameraForRangeAttackHandler? OnZoomOutCameraForRangeAttack;

    public delegate void OnZoomInCameraForRangeAttackHandler();

    public static event OnZoomInCameraForRangeAttackHandler? OnZoomInCameraForRangeAttack;

    protected override SwarmState AimingState => SwarmState.HeroRangeAttack;

    /// <summary>
    /// The record's Optional value is a factor here, not a length: a base radius of 10 and an
    /// Optional of 1.5 give 15.
    /// </summary>
    public static float GetStrikeRadius(ActiveSkillData record) =>
        Balancing.Instance.HeroAttackRadius * record.Optional;

    /// <summary>
    /// The zone is created here and not in the remote call, which runs on all clients and would
    /// create one zone for each of them.
    /// </summary>
    public bool StartFireHeroRangeAttack(Vector3 targetPos)
    {
        // True from three stars on; it selects the stronger effects on the swarms and at the
        // impact.
        bool isFullUpgrade = ActiveSkillData.Stars > 2;
        var army = SwarmGroupController;
        UnitCreator.Instance.CreateHeroRangeAttackTargetZone(
            targetPos,
            ActiveSkillData.Damage,
            GetStrikeRadius(ActiveSkillData),
            StrikeDelaySeconds,
            Enums.EffectType.LightningStrike,
            isFullUpgrade,
            army.GetGroupID()
        );
        View.Call(nameof(RequestFireHeroRangeAttack), CallTarget.All, Effect, isFullUpgrade);
        // Only an army that no player leads has its AI's range attack put on hold.
        if (!army.IsPlayerGroup())
            army.AiVision.OrNull()?.SetAiActionCooldown(AiVision.AiAction.RangeAttack, 1);
        return true;
    }

    /// <summary>
    /// Runs on each client that accepts the call, about when the zone appears and so before the
    /// lightning hits, which waits for StrikeDelaySeconds.
    /// </summary>
    public void FireHeroRangeAttack(Enums.EffectType skillEffectType, bool isFullUpgrade)
    {
        var army = SwarmGroupController;
        foreach (var swarm in army.GetSwarms())
            swarm.SetHeroSkillFx(skillEffectType, isFullUpgrade, 0);
        EndAiming();
        army.ReportHeroSkillUsed();
        OnHeroRangeAttackFired?.Invoke(army.GetGroupCenter(), army.GetGroupID(), IsMine(), army.IsPlayerGroup());
        StartCoolDown();
    }

    protected override bool UseAt(Vector3 target) => StartFireHeroRangeAttack(target);

    protected override void SendAiming(bool isAiming) =>
        View.Call(nameof(RequestOnHeroRangeAttack), CallTarget.All, isAiming);

    protected override void RaiseAimingStarted(SwarmGroupController army)
    {
        // The camera belongs to the local player, so it must not react when somebody else's army
        // aims.
        if (army.IsMine())
            OnZoomOutCameraForRangeAttack?.Invoke(true, 1);
        OnHeroRangeAttackInitialized?.Invoke(army.GetGroupCenter(), IsMine(), army.IsPlayerGroup());
        foreach (var swarm in army.GetSwarms())
            swarm.SwitchRangeAttack(SwarmState.HeroRangeAttack);
    }

    protected override void RaiseAimingAborted(SwarmGroupController army) =>
        OnHeroRangeAttackAborted?.Invoke(army.GetGroupID(), IsMine(), army.IsPlayerGroup());

    protected override void RaiseZoomIn() => OnZoomInCameraForRangeAttack?.Invoke();

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnHeroRangeAttack(bool isAiming)
    {
        if (AcceptsCall())
            SetAiming(isAiming);
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestFireHeroRangeAttack([AllowedValues(Effect)] byte skillID, bool isFullUpgrade)
    {
        if (AcceptsCall())
            FireHeroRangeAttack((Enums.EffectType)skillID, isFullUpgrade);
    }
}
