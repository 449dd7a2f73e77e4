namespace Marchwyn.UI;

/// <summary>The shop's own offer entry: the starter package is presented in its popup before it is sold.</summary>
public sealed class UIShopEntryStartOfferIntro : UIShopEntryOffer
{
    public override void ActionPurchase()
    {
        if (CurrentIabItem.ProductID == IABController.StarterOfferId)
            SpecialOfferController.TriggerStarterPackageOffer();
        else
            base.ActionPurchase();
    }
}
