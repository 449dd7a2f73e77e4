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

    /// <summary>Asks the skill to act. A point is where it shall; without one an aimed skill begins or ends to aim.</summary>
    public virtual bool UseSkill(object? param) => CanUseSkill();

    public virtual bool CanUseSkill() => SkillState == ActiveSkillState.CanUse;

    public virtual void InitSkillData(ActiveSkillData activeSkillData)
    {
        ActiveSkillData = activeSkillData;
        SkillState = ActiveSkillState.CanUse;
    }

    /// <summary>The skill leaves the army.</summary>
    public virtual void ResetSkillData()
    {
        ActiveSkillData = new ActiveSkillData();
        SkillState = ActiveSkillState.Disable;
    }

    public ActiveSkillData GetActiveSkillData() => ActiveSkillData;
}
