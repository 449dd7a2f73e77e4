namespace Marchwyn.UI;

/// <summary>
/// Colours a card's window by its skill, so that cards are told apart at a glance, and shows its stars.
/// </summary>
public sealed class CardLook : Component
{
    private const int MinStarsForRays = 3;
    private const int MaxStars = 4;

    /// <summary>What is shown when the card is enabled; <see cref="Show"/> changes both.</summary>
    public ActiveSkillType SkillType { get; set; }
    public int StarCount { get; set; }

    public Image Window { get; set; }
    public Image Stars { get; set; }

    public void Show(ActiveSkillType skillType, int starCount)
    {
        (SkillType, StarCount) = (skillType, starCount);
        var sprites = World.Current.Sprites;
        Window.Color = ColorOf(skillType);
        Window.Sprite = sprites.Find(starCount >= MinStarsForRays ? "interface/cardRays" : "interface/cardGlow");
        bool hasStars = starCount is > 0 and <= MaxStars;
        Stars.Object.SetActive(hasStars);
        if (hasStars)
            Stars.Sprite = sprites.Find($"interface/cardStars_{starCount}");
    }

    protected override void Enabled() => Show(SkillType, StarCount);

    private static Color ColorOf(ActiveSkillType skillType) =>
        skillType switch
        {
            ActiveSkillType.RangeAttack => Color.Hex("#5dbcff"),
            ActiveSkillType.Schild => Color.Hex("#ffc46b"),
            ActiveSkillType.Split => Color.Hex("#a48bff"),
            ActiveSkillType.Dragon => Color.Hex("#ff8c74"),
            ActiveSkillType.Sword => Color.Hex("#5fd6c9"),
            ActiveSkillType.Speed => Color.Hex("#7fdb7a"),
            _ => Color.White,
        };
}
