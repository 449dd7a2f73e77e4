namespace Marchwyn.UI;

/// <summary>The widgets of a shop entry's layout, which all kinds of entries share.</summary>
public sealed class ShopEntryParts : Component
{
    public Text TextItemName { get; set; }
    public Image ImageItemIcon { get; set; }
    public Text TextItemPrice { get; set; }
    public Image ImageCurrency { get; set; }

    /// <summary>The amount that a pack holds, or a line about another item.</summary>
    public Text TextValue { get; set; }
    public SceneObject Sticker { get; set; }
    public Text TextSticker { get; set; }
    public Button BuyButton { get; set; }

    public void Show(IABItem item)
    {
        ImageItemIcon.Sprite = item.ShopIcon;
        TextItemName.Term = item.ProductID;
        TextItemPrice.Value = item.LocalizedPriceString;
        var currency = item.GetPrice().RewardType;
        ImageCurrency.Object.SetActive(currency != RewardType.None);
        ImageCurrency.Sprite = PriceLabel.FindIcon(currency);
        Sticker.SetActive(item.Tag is Enums.IabItemTag.BestPrice or Enums.IabItemTag.Popular or Enums.IabItemTag.Bonus);
        if (Sticker.IsSelfActive)
            TextSticker.Value = Texts.Get($"Shop.Tag.{item.Tag}").Replace("[Bonus]", $"{item.Bonus}");
    }

    /// <summary>Shows a special price in place of the regular one, with the saving on the sticker.</summary>
    public void ShowOfferPrice(Reward price, Reward regular)
    {
        TextItemPrice.Value = $"{price.RewardValue}";
        ImageCurrency.Sprite = PriceLabel.FindIcon(price.RewardType);
        Sticker.SetActive(price.RewardType == regular.RewardType && price.RewardValue < regular.RewardValue);
        if (Sticker.IsSelfActive)
            TextSticker.Value = $"-{100 * (regular.RewardValue - price.RewardValue) / regular.RewardValue}%";
    }
}
