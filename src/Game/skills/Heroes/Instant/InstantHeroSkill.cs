namespace Marchwyn.ActiveSkills;

/// <summary>A hero skill that acts on all swarms of the army at once, on every client.</summary>
public abstract class InstantHeroSkill : ActiveSkill
{
    protected abstract Enums.EffectType EffectType { get; }

    /// <summary>How long kills and defences count as this skill's.</summary>
    protected abstract float EffectSeconds { get; }

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        SendUseHeroSkill();
        return true;
    }

    public void SendUseHeroSkill() => View.Call(nameof(RequestUseHeroSkill), CallTarget.All);

    public void ResetCurrentActiveHeroEffectType() =>
        SwarmGroupController.CurrentActiveHeroEffectType = Enums.EffectType.None;

    protected abstract void Apply(SwarmController swarm);

    [RemoteCall(From = Sender.Owner)]
    private void RequestUseHeroSkill(MessageInfo info)
    {
        if (!AcceptsUse(info))
            return;
        StartCoolDown();
        SwarmGroupController.ReportHeroSkillUsed();
        foreach (var swarm in SwarmGroupController.GetSwarms().ToArray())
            Apply(swarm);
        SwarmGroupController.CurrentActiveHeroEffectType = EffectType;
        CancelCalls(nameof(ResetCurrentActiveHeroEffectType));
        CallLater(nameof(ResetCurrentActiveHeroEffectType), EffectSeconds);
    }
}
