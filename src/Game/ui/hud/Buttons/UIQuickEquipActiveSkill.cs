namespace Marchwyn.UI;

/// <summary>Lets the player change a card during the match.</summary>
public sealed class UIQuickEquipActiveSkill : Component
{
    /// <summary>The card that is to be replaced.</summary>
    public ActiveSkillType SkillToReplace { get; private set; }

    public void InitScreen(ActiveSkillType skillType) => SkillToReplace = skillType;
}
