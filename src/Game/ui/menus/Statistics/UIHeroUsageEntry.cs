/*
 * Fills one row with a hero's sprite and localized name, both looked up by his id, and passes the
 * share to the bar unchanged, so it must already be in the bar's scale.
 */
namespace Marchwyn.UI;

/// <summary>A hero and his share of the play time.</summary>
public sealed class UIHeroUsageEntry : Component
{
    public Image HeroImage { get; set; }
    public Text HeroNameText { get; set; }
    public Image HeroUsageFillbar { get; set; }

    public void Init(Hero hero, float progress)
    {
        HeroImage.Sprite = AtlasManager.FindMenuSprite($"{hero.Id}");
        HeroNameText.Value = Helpers.GetLocalizedHeroNameFormHeroId(hero.Id);
        HeroUsageFillbar.Fill = progress;
    }
}
