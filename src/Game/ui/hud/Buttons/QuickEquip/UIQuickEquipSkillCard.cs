namespace Marchwyn.UI;

/// <summary>A card of the quick-equip panel.</summary>
public sealed class UIQuickEquipSkillCard : UISkillCard
{
    public void ActionQuickEquipSkill()
    {
        if (GetActiveSkillData() is not { } card)
            return;
        GetInParents<UIQuickEquipActiveSkill>()!.ActionQuickEquipSkill(card); // only the panel creates these cards
        PlayerStats.Instance.TrackSelectedSkills(card);
    }
}
