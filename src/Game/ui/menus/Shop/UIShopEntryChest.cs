/*
 * Sells a chest for gold or rubies, with its description and effect colour chosen by product id. A
 * purchase opens the shop first and then passes the product to ChestController; with another
 * currency it ends after opening the shop.
 */
namespace Marchwyn.UI;

/// <summary>A chest that opens as soon as it is paid.</summary>
public sealed class UIShopEntryChest : WalletShopEntry
{
    public SetColorOfChestFx ChestFx { get; set; }

    public override void InitShopEntry(IABItem item)
    {
        base.InitShopEntry(item);
        Parts.TextValue.Term = item.ProductID + ".desc";
        ChestFx.SetFXColor(ChestController.GetChestType(item.ProductID));
        ColorizePrice();
    }

    public override void ActionPurchase()
    {
        base.ActionPurchase();
        if (CurrentIabItem.Currency is Enums.IabCurrency.Gold or Enums.IabCurrency.Ruby)
            ChestController.Instance.BuyChest(CurrentIabItem.ProductID);
    }
}
