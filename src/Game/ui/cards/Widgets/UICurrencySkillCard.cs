namespace Marchwyn.UI;

/// <summary>A reward of gold, rubies or globes, drawn as a card.</summary>
public sealed class UICurrencySkillCard : UISkillCard
{
    public SceneObject? GoEmptySlot { get; set; }
    public SceneObject? GoFilledSlot { get; set; }
    public SceneObject? SelectedCurrencyCardFx { get; set; }
    public Text? CurrencyCardTitleText { get; set; }

    public ChestItem? CurrentChestItem { get; private set; }

    /// <summary>An item that is neither a product nor a currency is an empty slot.</summary>
    public void InitSkillCard(ChestItem chestItem)
    {
        CurrentChestItem = chestItem;
        bool isEmpty = string.IsNullOrEmpty(chestItem.ProductID) && !chestItem.IsCurrency();
        if (GoEmptySlot is not null && GoFilledSlot is not null)
        {
            GoEmptySlot.SetActive(isEmpty);
            GoFilledSlot.SetActive(!isEmpty);
        }
        if (isEmpty)
            return;
        SelectedCurrencyCardFx?.SetActive(false);
        Parts.SkillCardIconImage.Sprite = AtlasManager.FindMenuSprite($"SkillCard_{chestItem.ItemType}");
        Parts.SkillCardBackgroundIconImage?.Sprite = AtlasManager.FindMenuSprite("SkillCardBackground_5");
        CurrencyCardTitleText?.Value = $"{chestItem.RndValue}";
    }
}
