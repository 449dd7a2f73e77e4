namespace Marchwyn.UI;

/// <summary>A hero's card. A tap selects the hero for the whole screen.</summary>
public sealed class UIHeroSkillCard : Component
{
    private const int MaxStars = 4;

    public delegate void OnHeroCardSelectedHandler(Hero.HeroIds selectedHero);

    public static event OnHeroCardSelectedHandler? OnHeroCardSelected;

    private Hero.HeroIds currentHero = Hero.HeroIds.None;

    public Image SkillCardIconImage { get; set; }
    public Text HeroSkillCardTitleText { get; set; }

    /// <summary>Shown while the player does not own the hero; another player's card has none.</summary>
    public SceneObject? Padlock { get; set; }

    /// <summary>Shown on the equipped hero.</summary>
    public SceneObject? EquippedMark { get; set; }

    /// <summary>Shown on the selected card.</summary>
    public SceneObject? Selection { get; set; }

    /// <summary>The frame, in the colour of the hero's stars.</summary>
    public Image? SkillCardBackgroundIconImage { get; set; }

    public static void Select(Hero.HeroIds hero) => OnHeroCardSelected?.Invoke(hero);

    public void InitSkillCard(Hero.HeroIds hero, bool animate)
    {
        currentHero = hero;
        var nation = Player.Instance.CurrentNation;
        bool isOwned = Padlock is null || nation.GetHeroByID(hero).Ownership == Ownership.Owning;
        SkillCardIconImage.Sprite = World.Current.Sprites.Find("portraits", UIHeroPreview.GetPuppetName(hero));
        SkillCardIconImage.Grey = isOwned ? 0 : 0.8f;
        HeroSkillCardTitleText.Value = Helpers.GetLocalizedHeroNameFormHeroId(hero);
        Padlock?.SetActive(!isOwned);
        EquippedMark?.SetActive(nation.GetCurrentHero()?.Id == hero);
    }

    public void SetStars(int stars) =>
        SkillCardBackgroundIconImage?.Sprite = World.Current.Sprites.Find(
            "interface",
            $"SkillCardBackground_{Math.Clamp(stars, 1, MaxStars)}"
        );

    public void ActionSelectCard() => Select(currentHero);

    protected override void Enabled() => OnHeroCardSelected += HandleOnHeroCardSelected;

    protected override void Disabled() => OnHeroCardSelected -= HandleOnHeroCardSelected;

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero) =>
        Selection?.SetActive(selectedHero == currentHero);
}
