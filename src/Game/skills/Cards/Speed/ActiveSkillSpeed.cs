namespace Marchwyn.ActiveSkills;

using System.ComponentModel.DataAnnotations;

/// <summary>The army moves faster by the card's damage in percent, for as long as the cooldown lasts.</summary>
public sealed class ActiveSkillSpeed : ActiveSkill
{
    private const float MaxFactor = 10;
    private const float MaxSeconds = 600;

    /// <summary>How long a client waits for the owner's end of a boost: a bot's master may have gone.</summary>
    private const float GraceSeconds = 1;

    private float boostEnd;

    public delegate void OnUseActiveSkillSpeedHandler(SwarmGroupController army);

    public static event OnUseActiveSkillSpeedHandler? OnUseActiveSkillSpeed;

    public delegate void OnStopActiveSkillSpeedHandler(SwarmGroupController army);

    /// <summary>May be raised more than once per use.</summary>
    public static event OnStopActiveSkillSpeedHandler? OnStopActiveSkillSpeed;

    /// <summary>A boost from an epic card is running; the army may have lost the card.</summary>
    internal bool HasEpicBoost { get; private set; }

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        SendActivateSpeed();
        return true;
    }

    public void SendActivateSpeed() => View.Call(nameof(RequestOnActivateSpeed), CallTarget.All);

    public void SendDeActivateSpeed()
    {
        if (IsMine())
            View.Call(nameof(RequestOnDeActivateSpeed), CallTarget.All);
    }

    public void DeActivateSpeed()
    {
        CancelCalls();
        SetBoost(false, 1, isEpic: false);
    }

    /// <summary>The master tells a joiner of a boost that is running.</summary>
    internal void SendRunningBoost(RoomPlayer joiner)
    {
        if (Time.Now < boostEnd && SwarmGroupController.HasHeroicWorkAttitude)
            View.Call(nameof(RequestResumeSpeed), joiner, SwarmGroupController.SwarmSpeed, boostEnd - Time.Now);
    }

    protected override void Enabled()
    {
        base.Enabled();
        DeActivateSpeed();
    }

    protected override void Destroyed() => DeActivateSpeed();

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnActivateSpeed(MessageInfo info)
    {
        if (!AcceptsUse(info))
            return;
        StartCoolDown();
        StartBoost(GetSpeedFactor(ActiveSkillData), ActiveSkillData.CoolDown, ActiveSkillData.IsEpicSkill());
        ReduceSkillHealth();
    }

    // the army may have lost the card that started the boost, but only an epic one is as fast
    [RemoteCall(From = Sender.Master)]
    private void RequestResumeSpeed([Range(1, MaxFactor)] float speedFactor, [Range(0, MaxSeconds)] float seconds) =>
        StartBoost(
            speedFactor,
            seconds,
            speedFactor >= GetSpeedFactor(SkillCardController.Instance.GetEpicActiveSkillData(ActiveSkillType.Speed))
        );

    // needs no card: the boost outlasts one that broke
    [RemoteCall(From = Sender.Owner)]
    private void RequestOnDeActivateSpeed()
    {
        DeActivateSpeed();
        OnStopActiveSkillSpeed?.Invoke(SwarmGroupController);
    }

    private static float GetSpeedFactor(ActiveSkillData card) => 1 + card.Damage / 100f;

    private void StartBoost(float speedFactor, float seconds, bool isEpic)
    {
        SetBoost(true, speedFactor, isEpic);
        boostEnd = Time.Now + seconds;
        // a respawn makes the skill ready while the previous boost's end is still pending
        CancelCalls();
        CallLater(nameof(SendDeActivateSpeed), seconds);
        CallLater(nameof(RequestOnDeActivateSpeed), seconds + GraceSeconds);
        OnUseActiveSkillSpeed?.Invoke(SwarmGroupController);
    }

    private void SetBoost(bool isActive, float speedFactor, bool isEpic)
    {
        HasEpicBoost = isEpic;
        SwarmGroupController.HasHeroicWorkAttitude = isActive;
        SwarmGroupController.SwarmSpeed = speedFactor;
        SwarmGroupController.SetActiveSkillFX(ActiveSkillType.Speed, isActive);
    }
}
