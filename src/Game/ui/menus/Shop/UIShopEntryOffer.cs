namespace Marchwyn.UI;

/// <summary>A hero or a package.</summary>
public class UIShopEntryOffer : UIShopEntry
{
    /// <summary>Replaces the buy button for a hero whom the player has bought.</summary>
    public SceneObject? GoOwned { get; set; }

    public override void InitShopEntry(IABItem item)
    {
        base.InitShopEntry(item);
        if (item.IabCategory == Enums.IABCategory.Heroes)
            Parts.TextItemPrice.Value = $"{item.Price}";
        ShowOwnership();
    }

    public override void ActionPurchase()
    {
        base.ActionPurchase();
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
