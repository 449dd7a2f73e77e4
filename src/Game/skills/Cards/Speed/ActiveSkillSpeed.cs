namespace Marchwyn.ActiveSkills;

/// <summary>The army moves faster by the card's damage in percent, for as long as the cooldown lasts.</summary>
public sealed class ActiveSkillSpeed : ActiveSkill
{
    private const float OwnerCheckSeconds = 1;

    public delegate void OnUseActiveSkillSpeedHandler(SwarmGroupController army);

    public static event OnUseActiveSkillSpeedHandler? OnUseActiveSkillSpeed;

    public delegate void OnStopActiveSkillSpeedHandler(SwarmGroupController army);

    /// <summary>May be raised more than once per use.</summary>
    public static event OnStopActiveSkillSpeedHandler? OnStopActiveSkillSpeed;

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        SendActivateSpeed();
        return true;
    }

    public void SendActivateSpeed() => View.Call(nameof(RequestOnActivateSpeed), CallTarget.All);

    /// <summary>Other clients keep checking: a bot's master may have gone without ending the boost.</summary>
    public void SendDeActivateSpeed()
    {
        if (IsMine())
            View.Call(nameof(RequestOnDeActivateSpeed), CallTarget.All);
        else
            CallLater(nameof(SendDeActivateSpeed), OwnerCheckSeconds);
    }

    public void DeActivateSpeed()
    {
        CancelCalls(nameof(SendDeActivateSpeed));
        SetBoost(false, 1);
    }

    protected override void Enabled()
    {
        base.Enabled();
        DeActivateSpeed();
    }

    protected override void Destroyed() => DeActivateSpeed();

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnActivateSpeed()
    {
        if (!AcceptsCall())
            return;
        SetBoost(true, 1 + ActiveSkillData.Damage / 100f);
        StartCoolDown();
        OnUseActiveSkillSpeed?.Invoke(SwarmGroupController);
        // a respawn makes the skill ready while the previous boost's end is still pending
        CancelCalls(nameof(SendDeActivateSpeed));
        CallLater(nameof(SendDeActivateSpeed), ActiveSkillData.CoolDown);
        ReduceSkillHealth();
    }

    // needs no card: the boost outlasts one that broke
    [RemoteCall(From = Sender.Owner)]
    private void RequestOnDeActivateSpeed()
    {
        DeActivateSpeed();
        OnStopActiveSkillSpeed?.Invoke(SwarmGroupController);
    }

    private void SetBoost(bool isActive, float speedFactor)
    {
        SwarmGroupController.HasHeroicWorkAttitude = isActive;
        SwarmGroupController.SwarmSpeed = speedFactor;
        SwarmGroupController.SetActiveSkillFX(ActiveSkillType.Speed, isActive);
    }
}
