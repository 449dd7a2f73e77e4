/*
 * Chooses the tile's state in Show, on enabling and whenever the nation's current hero changes.
 * After each call exactly one of the locked, unlocked and no-hero objects is active.
 */
namespace Marchwyn.UI;

/// <summary>The main screen's hero tile: locked, empty, or the current hero.</summary>
public sealed class UIMainMenuHero : Component
{
    public SceneObject HeroUnlockedObject { get; set; }
    public SceneObject HeroLockedObject { get; set; }
    public SceneObject NoHeroSelectedObject { get; set; }
    public SceneObject NotificationObject { get; set; }
    public Image NoHeroBackgroundImage { get; set; }
    public Image Portrait { get; set; }

    protected override void Enabled()
    {
        // a summoned hero may leave while the screen is open
        Nation.OnCurrentHeroChanged += Show;
        Show(Player.Instance.CurrentNation.GetCurrentHero());
    }

    protected override void Disabled() => Nation.OnCurrentHeroChanged -= Show;

    private void Show(Hero hero)
    {
        bool isUnlocked = Player.Instance.IsHeroLogicUnlocked();
        // The lock outranks the hero: while heroes are locked this is false even for a hero with
        // an id, so neither the portrait is set nor the notification shown.
        bool hasHero = isUnlocked && hero.Id != Hero.HeroIds.None;
        HeroLockedObject.SetActive(!isUnlocked);
        HeroUnlockedObject.SetActive(hasHero);
        NoHeroSelectedObject.SetActive(isUnlocked && !hasHero);
        NotificationObject.SetActive(isUnlocked && !hasHero);
        // Stays on in the locked state too, as only a shown hero replaces it.
        NoHeroBackgroundImage.IsEnabled = !hasHero;
        if (hasHero)
            Portrait.Sprite = AtlasManager.FindMenuSprite($"{hero.Id}");
    }
}
