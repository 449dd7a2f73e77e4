/*
 * Shows the gold that a pack yields and sells it through the inherited Purchase.
 */
namespace Marchwyn.UI;

/// <summary>A pack of gold.</summary>
public sealed class UIShopEntryGold : WalletShopEntry
{
    public override void InitShopEntry(IABItem item)
    {
        base.InitShopEntry(item);
        Parts.TextValue.Value = $"+{CurrentIabResult.Gold}";
        // Replaces the price text that the base call has set, so it must come after it.
        Parts.TextItemPrice.Value = $"{item.Price}";
        ColorizePrice();
    }

    public override void ActionPurchase()
    {
        base.ActionPurchase();
        Purchase();
    }
}
