namespace Marchwyn.UI;

/// <summary>A line with a picture, a word and a number.</summary>
public sealed class UIStatisticsRow : Component
{
    public Image Icon { get; set; }
    public Text Label { get; set; }
    public Text Value { get; set; }

    public void Show(string icon, string term, string value)
    {
        Icon.Sprite = World.Current.Sprites.Find(icon);
        Label.Term = term;
        Value.Value = value;
    }
}
