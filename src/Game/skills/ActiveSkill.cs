namespace Marchwyn.ActiveSkills;

/// <summary>A skill that an army uses in a match.</summary>
public class ActiveSkill : Component
{
    public delegate void OnSkillStateChangedHandler(
        ActiveSkillType activeSkillType,
        ActiveSkillState activeSkillState,
        float activeSkillCoolDown
    );

    public static event OnSkillStateChangedHandler? OnSkillStateChanged;

    public ActiveSkillState SkillState { get; set; } = ActiveSkillState.Disable;

    protected ActiveSkillData ActiveSkillData { get; private set; } = new();

    /// <summary>Uses the skill at a target point; without one, an aimed skill starts or stops aiming.</summary>
    public virtual bool UseSkill(object? param) => CanUseSkill();

    public virtual bool CanUseSkill() => SkillState == ActiveSkillState.CanUse;

    public virtual void InitSkillData(ActiveSkillData activeSkillData)
    {
        ActiveSkillData = activeSkillData;
        SkillState = ActiveSkillState.CanUse;
    }

    /// <summary>Removes the skill from the army.</summary>
    public virtual void ResetSkillData()
    {
        ActiveSkillData = new ActiveSkillData();
        SkillState = ActiveSkillState.Disable;
    }

    public ActiveSkillData GetActiveSkillData() => ActiveSkillData;
}
