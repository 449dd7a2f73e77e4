namespace Marchwyn.UI;

/// <summary>A hero's card. A tap on it tells the whole screen about him.</summary>
public sealed class UIHeroSkillCard : Component
{
    public delegate void OnHeroCardSelectedHandler(Hero.HeroIds selectedHero);

    public static event OnHeroCardSelectedHandler? OnHeroCardSelected;

    private Hero.HeroIds currentHero = Hero.HeroIds.None;

    public Image SkillCardIconImage { get; set; }
    public Text HeroSkillCardTitleText { get; set; }

    /// <summary>Lies on the card while the player doesn't have him.</summary>
    public SceneObject Padlock { get; set; }

    /// <summary>Marks the one who goes into battle.</summary>
    public SceneObject Tick { get; set; }

    /// <summary>Seen around the card that was tapped last.</summary>
    public SceneObject Selection { get; set; }

    public static void Select(Hero.HeroIds hero) => OnHeroCardSelected?.Invoke(hero);

    public void InitSkillCard(Hero.HeroIds hero, bool animate)
    {
        currentHero = hero;
        var nation = Player.Instance.CurrentNation;
        bool isOwned = nation.GetHeroByID(hero).Ownership == Ownership.Owning;
        SkillCardIconImage.Sprite = World.Current.Sprites.Find("portraits", UIHeroPreview.UnitOf(hero));
        SkillCardIconImage.Grey = isOwned ? 0 : 0.8f;
        HeroSkillCardTitleText.Value = Helpers.GetLocalizedHeroNameFormHeroId(hero);
        Padlock.SetActive(!isOwned);
        Tick.SetActive(nation.GetCurrentHero()?.Id == hero);
    }

    public void ActionSelectCard() => Select(currentHero);

    protected override void Enabled() => OnHeroCardSelected += HandleOnHeroCardSelected;

    protected override void Disabled() => OnHeroCardSelected -= HandleOnHeroCardSelected;

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero) =>
        Selection.SetActive(selectedHero == currentHero);
}
