namespace Marchwyn.UI;

/// <summary>Makes a tab of the bottom bar wider and higher while its picture is that of the current one.</summary>
public sealed class BarTab : Component
{
    private const float Seconds = 0.16f;

    private Sprite? shown;

    public Image Picture { get; set; }
    public Rect Icon { get; set; }
    public Text Label { get; set; }

    protected override void Enabled() => Follow(instantly: true);

    protected override void Frame() => Follow(instantly: false);

    private void Follow(bool instantly)
    {
        if (Picture.Sprite == shown)
            return;
        shown = Picture.Sprite;
        bool isCurrent = shown?.Name.EndsWith("_Active", StringComparison.Ordinal) == true;
        float seconds = instantly ? 0 : Seconds;
        Object.Rect.SizeTo(isCurrent ? new Vector2(440, 124) : new Vector2(370, 106), seconds).Ease(Ease.OutBack);
        Icon.SizeTo(new Vector2(isCurrent ? 106 : 78), seconds);
        Tweens.Number(Label.Size, isCurrent ? 46 : 34, seconds, size => Label.Size = size, Label);
    }
}
