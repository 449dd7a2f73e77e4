namespace Marchwyn.UI;

/// <summary>A pack of rubies, which only a store sells.</summary>
public sealed class UIShopEntryGem : UIShopEntry
{
    public override void InitShopEntry(IABItem item)
    {
        base.InitShopEntry(item);
        Parts.TextValue.Value = $"+{CurrentIabResult.Rubies}";
    }

    public override void ActionPurchase()
    {
        base.ActionPurchase();
        if (CurrentIabItem.Currency == Enums.IabCurrency.Money)
            Purchase();
    }
}
