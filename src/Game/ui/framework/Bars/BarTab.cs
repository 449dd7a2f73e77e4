namespace Marchwyn.UI;

/// <summary>Enlarges a tab of the bottom bar while its toggle is on.</summary>
public sealed class BarTab : Component
{
    private const float ResizeSeconds = 0.16f;

    private Toggle toggle;
    private bool isEnlarged;

    public Rect Icon { get; set; }
    public Text Label { get; set; }

    protected override void Created() => toggle = Object.GetRequired<Toggle>();

    protected override void Enabled() => Resize(0);

    // polled, because a toggle that is set from code raises no event
    protected override void Frame()
    {
        if (toggle.IsOn != isEnlarged)
            Resize(ResizeSeconds);
    }

    private void Resize(float seconds)
    {
        isEnlarged = toggle.IsOn;
        Object.Rect.SizeTo(isEnlarged ? new Vector2(440, 124) : new Vector2(370, 106), seconds).Ease(Ease.OutBack);
        Icon.SizeTo(new Vector2(isEnlarged ? 106 : 78), seconds);
        Tweens.Number(Label.Size, isEnlarged ? 46 : 34, seconds, size => Label.Size = size, Label);
    }
}
