namespace Marchwyn.UI;

/// <summary>The number of copies on a card, which flashes green when it rises and red when it falls.</summary>
internal sealed class CardAmountLabel(Text text)
{
    private const float FlashSeconds = 0.25f;
    private const float PunchSeconds = 0.4f;
    private const float PunchStrength = 0.3f;

    // a tween that is stopped halfway leaves its value, so both are put back from here
    private readonly Color restingColor = text.Color;
    private readonly Vector3 restingScale = text.Object.LocalScale;

    private int? shownAmount;
    private Tween? flash;
    private Tween? punch;

    public void Show(int amount) => Show(amount, change: amount - (shownAmount ?? amount));

    /// <summary>The sign of <paramref name="change"/> selects the flash.</summary>
    public void Show(int amount, int change)
    {
        StopPunch();
        shownAmount = amount;
        text.Value = $"{amount}";
        if (change == 0)
            return;
        StopFlash();
        flash = text.ColorTo(change < 0 ? new Color(1, 0, 0) : new Color(0, 1, 0), FlashSeconds)
            .Loop(2, pingPong: true);
    }

    /// <summary>The next amount appears like the first one, without a flash.</summary>
    public void Forget()
    {
        StopFlash();
        shownAmount = null;
    }

    public void Punch()
    {
        StopPunch();
        punch = text.Object.PunchScale(new Vector3(PunchStrength), PunchSeconds);
    }

    public void StopPunch()
    {
        punch?.Stop();
        text.Object.LocalScale = restingScale;
    }

    private void StopFlash()
    {
        flash?.Stop();
        text.Color = restingColor;
    }
}
