namespace Marchwyn.UI;

/// <summary>Shows the cards that broke in the match; hidden if none did.</summary>
public sealed class UIMatchResultBrokenCards : Component
{
    /// <summary>The plate with its caption.</summary>
    public SceneObject Plate { get; set; }

    /// <summary>One for each card that can be equipped.</summary>
    public List<UISkillCard> Cards { get; set; } = [];

    protected override void Enabled()
    {
        var broken = SkillCardController.Instance.BrokenCards;
        Plate.SetActive(broken.Count > 0);
        for (int index = 0; index < Cards.Count; index++)
        {
            Cards[index].Object.SetActive(index < broken.Count);
            if (index >= broken.Count)
                continue;
            var card = broken[index].CopyForDisplay();
            card.Health = 0;
            Cards[index].InitSkillCard(card, isInit: true);
        }
    }
}
