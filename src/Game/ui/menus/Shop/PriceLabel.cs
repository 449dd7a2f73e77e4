namespace Marchwyn.UI;

/// <summary>How a price is shown: white, or red while the player is short.</summary>
internal static class PriceLabel
{
    // pure red is too dark on a green button
    private static readonly Color Short = Color.Hex("#ff5a5a");

    public static Color GetColor(bool hasEnough) => hasEnough ? Color.White : Short;

    public static void Show(Text label, int price, int balance)
    {
        label.Value = $"{price}";
        label.Color = GetColor(balance >= price);
    }

    public static Sprite? FindIcon(RewardType currency) => AtlasManager.FindMenuSprite($"currencyIcon_{currency}");
}
