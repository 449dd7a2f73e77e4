namespace Marchwyn.UI;

/// <summary>A plain label with a card's skill type; unrelated to <see cref="UISkillCard"/>.</summary>
public sealed class UiSkillCardBase : Component
{
    public Text? Text { get; set; }
    public List<SceneObject> Stars { get; set; } = [];
    public Image? Icon { get; set; }
    public Button? Button { get; private set; }
    public ActiveSkillData? ActiveSkillData { get; private set; }

    public void InitSkillCard(ActiveSkillData skillData)
    {
        ActiveSkillData = skillData;
        Text?.Value = skillData.SkillType.ToString();
    }

    protected override void Created() => Button = Get<Button>();
}
