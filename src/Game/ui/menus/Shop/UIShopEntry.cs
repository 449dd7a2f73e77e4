namespace Marchwyn.UI;

/// <summary>
/// Shows one item of the catalogue and sells it. It goes on an object with <see cref="ShopEntryParts"/>, such as the
/// template ShopTile.
/// </summary>
public class UIShopEntry : Component
{
    private readonly PressGuard pressGuard = new(0.4f);

    /// <summary>Raised after a press of the buy button has taken effect.</summary>
    public event Action? OnPurchasePressed;

    public Button BuyButton => Parts.BuyButton;
    public ShopEntryParts Parts => field ??= Object.GetRequired<ShopEntryParts>();

    protected IABItem CurrentIabItem { get; private set; } = new();
    protected IabResult CurrentIabResult { get; private set; } = new();
    protected int Price => (int)CurrentIabItem.Price;

    public virtual void InitShopEntry(IABItem item)
    {
        CurrentIabItem = item;
        CurrentIabResult = IABController.Instance.GetIabResultFromProductId(item.ProductID) ?? new IabResult();
        Parts.Show(item);
    }

    /// <summary>Opens the shop; there, it rebuilds all lists, which destroys this entry.</summary>
    public virtual void ActionPurchase() => MainUIController.Instance.OpenScreen(GameScreen.Shop);

    public void SetPriceColor(Color color) => Parts.TextItemPrice.Color = color;

    protected override void Enabled()
    {
        // the second press of a double click meets the entry that has replaced the first one's
        pressGuard.Block();
        BuyButton.Click += HandleOnBuyClicked;
    }

    protected override void Disabled() => BuyButton.Click -= HandleOnBuyClicked;

    protected void Purchase() => IABController.Instance.Purchase(CurrentIabItem.ProductID);

    private void HandleOnBuyClicked()
    {
        if (!pressGuard.TryPress())
            return;
        ActionPurchase();
        OnPurchasePressed?.Invoke();
    }
}
