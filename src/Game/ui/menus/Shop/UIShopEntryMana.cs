/*
 * Shows the globes that a pack yields; its first colouring leaves the ruby counter alone, unlike
 * the recolouring after a wallet change.
 */
namespace Marchwyn.UI;

/// <summary>A pack of globes.</summary>
public sealed class UIShopEntryMana : WalletShopEntry
{
    public override void InitShopEntry(IABItem item)
    {
        base.InitShopEntry(item);
        Parts.TextValue.Value = $"+{CurrentIabResult.Mana}";
        ColorizeByWallet(warnsOfRubies: false);
    }

    public override void ActionPurchase()
    {
        base.ActionPurchase();
        Purchase();
    }
}
