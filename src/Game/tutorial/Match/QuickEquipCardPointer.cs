namespace Marchwyn.Tutorial;

/// <summary>Keeps its object on the quick-equip panel's one-star card of a skill.</summary>
public sealed class QuickEquipCardPointer : Component
{
    private UIQuickEquipSkillCard? card;

    public ActiveSkillType SkillType { get; set; }

    internal static UIQuickEquipSkillCard? FindCard(ActiveSkillType skillType) =>
        GUIController
            .Instance.PanelSkillQuickEquip.GetAllInChildren<UIQuickEquipSkillCard>()
            .Find(entry => entry.GetActiveSkillData() is { Stars: 1 } data && data.SkillType == skillType);

    // the panel creates its cards anew each time it is filled
    protected override void LateFrame()
    {
        if (!card.Exists())
            card = FindCard(SkillType);
        if (card.Exists())
            Object.Position = card.Object.Position;
    }
}
