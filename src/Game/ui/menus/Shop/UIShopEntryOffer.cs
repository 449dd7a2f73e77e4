namespace Marchwyn.UI;

/// <summary>A hero or a package.</summary>
public class UIShopEntryOffer : UIShopEntry
{
    /// <summary>The special offer's price as it is shown, and so charged even if the offer has just ended.</summary>
    private Reward? offerPrice;

    /// <summary>Replaces the buy button for a hero whom the player has bought.</summary>
    public SceneObject? GoOwned { get; set; }

    /// <summary>The entry of a hero's special offer; null without a template for this item.</summary>
    public static UIShopEntryOffer? CreateForHero(IABItem item, SceneObject parent) =>
        Templates.Find("ShopOffer/" + item.ProductID)?.Create<UIShopEntryOffer>(parent: parent);

    public override void InitShopEntry(IABItem item)
    {
        base.InitShopEntry(item);
        if (item.IabCategory == Enums.IABCategory.Heroes)
            Parts.TextItemPrice.Value = $"{item.Price}";
        offerPrice = SpecialOfferController.FindOfferPrice(item.ProductID);
        if (offerPrice is not null)
            Parts.ShowOfferPrice(offerPrice, item.GetPrice());
        SetPriceColor(PriceLabel.GetColor(Payment.IsAffordable(offerPrice ?? item.GetPrice(), warnsIfShort: false)));
        ShowOwnership();
    }

    public override void ActionPurchase()
    {
        base.ActionPurchase();
        if (offerPrice is { } price)
            IABController.Instance.PurchasePromoItem(CurrentIabItem.ProductID, price.RewardType, price.RewardValue);
        else
            Purchase();
    }

    protected override void Enabled()
    {
        base.Enabled();
        IABController.OnInappItemPurchased += HandleOnInappItemPurchased;
    }

    protected override void Disabled()
    {
        base.Disabled();
        IABController.OnInappItemPurchased -= HandleOnInappItemPurchased;
    }

    private void HandleOnInappItemPurchased(string productId, DateTime purchaseTime) => ShowOwnership();

    private void ShowOwnership()
    {
        bool isOwned = IABController.Instance.IsOwnedHeroPack(CurrentIabItem);
        GoOwned?.SetActive(isOwned);
        BuyButton.Object.SetActive(!isOwned);
    }
}
