namespace Marchwyn.UI;

/// <summary>
/// What tells cards apart at a glance: the picture on a window in the skill's colour, the tier's frame and its stars.
/// </summary>
public sealed class CardLook : Component
{
    private const int MinStarsForRays = 3;

    private ActiveSkillType skillType;

    public Image Icon { get; set; }
    public Image TierFrame { get; set; }
    public Image Window { get; set; }
    public Image Stars { get; set; }

    /// <summary>The skill's picture for this tier, or else its general icon.</summary>
    public static Sprite? FindIcon(ActiveSkillType skillType, int starCount) =>
        FindSprite($"{skillType}_{starCount}") ?? FindSprite($"{skillType}");

    public void Show(ActiveSkillType skillType, int starCount)
    {
        this.skillType = skillType;
        Icon.Sprite = FindIcon(skillType, starCount);
        TierFrame.Sprite = FindSprite($"SkillCardBackground_{starCount}");
        Window.Sprite = FindSprite(starCount >= MinStarsForRays ? "cardRays" : "cardGlow");
        Stars.Sprite = FindSprite($"cardStars_{starCount}");
        // an image without a sprite would be a solid rectangle
        Icon.IsVisible = Icon.Sprite is not null;
        TierFrame.IsVisible = Window.IsVisible = TierFrame.Sprite is not null;
        Stars.IsVisible = Stars.Sprite is not null;
        SetTint(Color.White);
    }

    /// <summary>Tints the window and the stars.</summary>
    public void SetTint(Color tint)
    {
        Window.Color = (SkillCardKind.Find(skillType)?.Color ?? Color.White) * tint;
        Stars.Color = tint;
    }

    /// <summary>An empty slot has no picture, frame or stars.</summary>
    private static Sprite? FindSprite(string name) => AtlasManager.Instance.GetUIAtlasSprite(AtlasType.MainUI, name);
}
