namespace Marchwyn.UI;

/// <summary>Centres a price and the currency icon after it on a button that has no row layout.</summary>
public sealed class UIButtonAutoAdjust : Component
{
    private const float Gap = 5;

    /// <summary>Its rectangle has no size of its own, so that it is as wide as the text.</summary>
    public Text CurrencyText { get; set; }
    public Image CurrencyImage { get; set; }
    public float XOffset { get; set; }

    public void UpdateContent()
    {
        if (IsRunning)
            StartRoutine(AdjustContent(true));
    }

    public IEnumerator<Wait> AdjustContent(bool withDelay)
    {
        if (withDelay)
            yield return Wait.EndOfFrame;
        var (text, icon) = (CurrencyText.Rect, CurrencyImage.Rect);
        float textWidth = text.Max.X - text.Min.X;
        float iconWidth = icon.Max.X - icon.Min.X;
        float iconX = textWidth / 2 + 2 * Gap - XOffset;
        icon.At = icon.At with { X = iconX };
        text.At = text.At with { X = iconX - (iconWidth + textWidth) / 2 - Gap };
    }

    protected override void Enabled() => UpdateContent();
}
