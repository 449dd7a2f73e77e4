/*
 * Opens the quick-equip panel for an empty slot, provided that swapping is allowed and the
 * selection still contains a None entry.
 */
namespace Marchwyn.UI;

/// <summary>The button on an empty card slot.</summary>
public sealed class UIQuickEquipSkillButton : Component
{
    public void ActionOpenQuickEquipSkillCard()
    {
        if (
            UIQuickEquipActiveSkill.IsAllowed
            && SkillCardController.Instance.GetCurrentSelectedSkillTypes().Contains(ActiveSkillType.None)
        )
            GUIController.Instance.ShowSkillQuickEquip(ActiveSkillType.None);
    }
}
