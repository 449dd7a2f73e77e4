namespace Marchwyn.UI;

/// <summary>The panel for replacing a card during a match.</summary>
public sealed class UIQuickEquipActiveSkill : Component
{
    /// <summary>The card that is to be replaced.</summary>
    public ActiveSkillType SkillToReplace { get; private set; }

    public void InitScreen(ActiveSkillType skillType) => SkillToReplace = skillType;
}
