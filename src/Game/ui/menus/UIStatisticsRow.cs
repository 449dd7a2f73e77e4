namespace Marchwyn.UI;

/// <summary>A row with an icon, a label and a number that counts up.</summary>
public sealed class UIStatisticsRow : Component
{
    private const float CountSeconds = 0.5f;

    public Image Icon { get; set; }
    public Text Label { get; set; }
    public Text Value { get; set; }

    public void Show(string icon, string textKey, int value)
    {
        Icon.Sprite = World.Current.Sprites.Find(icon);
        Label.Term = textKey;
        Tweens.Number(0, value, CountSeconds, ShowNumber, this);
    }

    private void ShowNumber(float number) => Value.Value = ((int)number).ToString("N0", GameController.CultureInfo);
}
