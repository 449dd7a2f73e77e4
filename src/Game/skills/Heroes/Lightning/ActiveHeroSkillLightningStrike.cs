namespace Marchwyn.ActiveSkills;

using System.ComponentModel.DataAnnotations;
using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Calls lightning down on a ground point. A player aims first and fires with a tap; bots fire at once.</summary>
public sealed class ActiveHeroSkillLightningStrike : ActiveSkill
{
    public const float StrikeDelaySeconds = 1;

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

    public static float GetStrikeRadius(ActiveSkillData record) =>
        Balancing.Instance.HeroAttackRadius * record.Optional;

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        if (param is Vector3 target)
            return StartFireHeroRangeAttack(target);
        StartPrepareHeroRangeAttack();
        return true;
    }

    public void StartPrepareHeroRangeAttack() => View.Call(nameof(RequestOnHeroRangeAttack), CallTarget.All);

    public bool StartFireHeroRangeAttack(Vector3 targetPos)
    {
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
        if (!army.IsPlayerGroup())
            army.AiVision.OrNull()?.SetAiActionCooldown(AiVision.AiAction.RangeAttack, 1);
        return true;
    }

    public void FireHeroRangeAttack(Enums.EffectType skillEffectType, bool isFullUpgrade)
    {
        var army = SwarmGroupController;
        foreach (var swarm in army.GetSwarms())
            swarm.SetHeroSkillFx(skillEffectType, isFullUpgrade, 0);
        EndAiming();
        OnHeroRangeAttackFired?.Invoke(army.GetGroupCenter(), army.GetGroupID(), IsMine(), army.IsPlayerGroup());
        StartCoolDown();
    }

    /// <summary>Starts or aborts the aiming.</summary>
    [RemoteCall(From = Sender.Owner)]
    private void RequestOnHeroRangeAttack()
    {
        if (!AcceptsCall())
            return;
        var army = SwarmGroupController;
        if (army.GetCurrentSwarmState() == SwarmState.HeroRangeAttack)
        {
            EndAiming();
            OnHeroRangeAttackAborted?.Invoke(army.GetGroupID(), IsMine(), army.IsPlayerGroup());
            return;
        }
        if (!army.IsGoldenGoat)
            army.SetCurrentSwarmState(SwarmState.HeroRangeAttack);
        if (army.IsMine())
            OnZoomOutCameraForRangeAttack?.Invoke(true, 1);
        OnHeroRangeAttackInitialized?.Invoke(army.GetGroupCenter(), IsMine(), army.IsPlayerGroup());
        foreach (var swarm in army.GetSwarms())
            swarm.SwitchRangeAttack(SwarmState.HeroRangeAttack);
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestFireHeroRangeAttack([AllowedValues(Effect)] byte skillID, bool isFullUpgrade)
    {
        if (AcceptsCall())
            FireHeroRangeAttack((Enums.EffectType)skillID, isFullUpgrade);
    }

    private void EndAiming()
    {
        SwarmGroupController.ReturnToNormalState();
        if (SwarmGroupController.IsMine())
            OnZoomInCameraForRangeAttack?.Invoke();
    }
}
