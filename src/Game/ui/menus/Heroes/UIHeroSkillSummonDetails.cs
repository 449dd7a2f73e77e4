/*
 * Keeps the selected hero and star level, from which the skill, locks, prices and buttons are
 * derived on each drawing. A selected card arrives as an event and a tab as a call to ShowStar;
 * both end in HandleOnHeroCardSelected, which marks the skill as seen, redraws and pulses the
 * price. Changes of currency, current hero, screen or offer redraw all or part without touching
 * the selection. ShowStar also tells the cards about the level. The other half of the class acts
 * on the same two fields when the player pays.
 */
namespace Marchwyn.UI;

/// <summary>Shows the selected hero's skill at one of three star levels, and summons or sells the hero.</summary>
public sealed partial class UIHeroSkillSummonDetails : Component
{
    public delegate void OnHeroSkillStarSelectedHandler(Hero.HeroIds selectedHero, int star);

    public static event OnHeroSkillStarSelectedHandler? OnHeroSkillStarSelected;

    public delegate void OnHeroSummonedHandler(Hero.HeroIds summonedHero);

    public static event OnHeroSummonedHandler? OnHeroSummoned;

    private readonly HeroPricePulse pulse = new();
    /// <summary>
    /// Ranges from 1 to 3, since ByStars uses it as a position. It outlasts a visit to the screen,
    /// whereas the hero is reset on each enabling.
    /// </summary>
    private int currentStars = 1;
    private Hero.HeroIds currentHero = Hero.HeroIds.Vikings_Nurgrim;

    public Toggle ToggleOneStarSkill { get; set; }
    public Toggle ToggleTwoStarSkill { get; set; }
    public Toggle ToggleThreeStarSkill { get; set; }
    public UILevelLock OneStar { get; set; }
    public UILevelLock TwoStar { get; set; }
    public UILevelLock ThreeStar { get; set; }
    public SceneObject IsNewBadgeOneStar { get; set; }
    public SceneObject IsNewBadgeTwoStar { get; set; }
    public SceneObject IsNewBadgeThreeStar { get; set; }

    public Text HeroSkillDescription { get; set; }
    public Text HeroSkillName { get; set; }
    public Image HeroSkillIcon { get; set; }

    /// <summary>Tells how long a summons lasts.</summary>
    public Text RentalText { get; set; }

    // one of these three is shown
    public SceneObject HeroSkillSummonButton { get; set; }
    public SceneObject HeroSkillStillSummonedButton { get; set; }
    public UILevelLock SummonLock { get; set; }

    /// <summary>The summon button's content for a hero who costs globes.</summary>
    public SceneObject PriceObject { get; set; }
    public Text HeroSkillSummonManaCostText { get; set; }

    /// <summary>The summon button's content for a permanent hero.</summary>
    public Text HeroSkillButtonSummonText { get; set; }

    public SceneObject HeroBuyPermanentButton { get; set; }
    public SceneObject PriceBuyObject { get; set; }
    public Text HeroBuyPermanentRubyCostText { get; set; }

    /// <summary>What the price pulse animates: the three tabs, and then the summon button's content.</summary>
    public List<SceneObject> AnimationQueue { get; set; } = [];

    /// <summary>
    /// Looked up on each use, so these properties follow currentHero and currentStars at once and
    /// there is no copy to refresh.
    /// </summary>
    private Hero ShownHero => HeroDisplay.GetHero(currentHero);
    private ActiveSkillData SkillData => HeroDisplay.GetSkill(currentHero, currentStars);
    private IABItem? PermanentItem => IABController.Instance.GetHeroIabItem((int)currentHero);
    /// <summary>
    /// Compares the highest unlocked version with the tab: with 2 unlocked, tabs 1 and 2 pass and
    /// tab 3 doesn't.
    /// </summary>
    private bool IsStarUnlocked => ShownHero.GetHeighestUnlockedVersion() >= currentStars;

    /// <summary>
    /// Hero and level must both match. The current hero shown at another star level doesn't count
    /// as summoned, so he can be summoned again at that level.
    /// </summary>
    private bool IsSummoned =>
        HeroDisplay.CurrentHero == ShownHero && ShownHero.GetActiveHeroSkillDataId() == SkillData.ID;

    public void ActionShowOneStarSkill() => ShowStar(1);

    public void ActionShowTwoStarSkill() => ShowStar(2);

    public void ActionShowThreeStarSkill() => ShowStar(3);

    protected override void Created()
    {
        // Starts with the level of the player's own hero, or 1 without one.
        currentStars = HeroDisplay.CurrentStars;
        ToggleOneStarSkill.Changed += _ => ActionShowOneStarSkill();
        ToggleTwoStarSkill.Changed += _ => ActionShowTwoStarSkill();
        ToggleThreeStarSkill.Changed += _ => ActionShowThreeStarSkill();
    }

    protected override void Enabled()
    {
        UIHeroSkillCard.OnHeroCardSelected += HandleOnHeroCardSelected;
        CurrencyGlobe.OnPlayerGlobesChanged += HandleOnPlayerGlobesChanged;
        CurrencyRuby.OnPlayerRubiesChanged += HandleOnPlayerRubiesChanged;
        Nation.OnCurrentHeroChanged += HandleOnCurrentHeroChanged;
        MainUIController.OnRefreshScreen += HandleOnRefreshScreen;
        SpecialOfferController.OnSpecialOfferUpdated += HandleOnSpecialOfferUpdated;
        // Each visit begins with the player's hero, or Nurgrim, until a card is selected.
        currentHero = HeroDisplay.InitialHero;
        Redraw();
        StartRoutine(SetTabs());
    }

    protected override void Disabled()
    {
        UIHeroSkillCard.OnHeroCardSelected -= HandleOnHeroCardSelected;
        CurrencyGlobe.OnPlayerGlobesChanged -= HandleOnPlayerGlobesChanged;
        CurrencyRuby.OnPlayerRubiesChanged -= HandleOnPlayerRubiesChanged;
        Nation.OnCurrentHeroChanged -= HandleOnCurrentHeroChanged;
        MainUIController.OnRefreshScreen -= HandleOnRefreshScreen;
        SpecialOfferController.OnSpecialOfferUpdated -= HandleOnSpecialOfferUpdated;
    }

    private IEnumerator<Wait> SetTabs()
    {
        yield return Wait.NextFrame;
        // Until the hero tutorial has been played, the screen opens on the first tab, whatever
        // level is stored.
        int stars = TutorialController.Instance.HasPlayedHeroTutorial ? currentStars : 1;
        // a toggle that is set from code raises no event, and the hero cards are new on each visit
        ByStars(stars, ToggleOneStarSkill, ToggleTwoStarSkill, ToggleThreeStarSkill).IsOn = true;
        ShowStar(stars);
    }

    /// <summary>
    /// Level 1 takes the first choice and level 3 the third. A level outside the choices throws.
    /// </summary>
    private static T ByStars<T>(int stars, params ReadOnlySpan<T> choices) => choices[stars - 1];

    private void ShowStar(int stars)
    {
        // The cards take the level from this event. The handler below is called directly, since
        // the hero stays the same and the card event need not be raised.
        OnHeroSkillStarSelected?.Invoke(currentHero, stars);
        currentStars = stars;
        HandleOnHeroCardSelected(currentHero);
    }

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        // The order matters: SkillData depends on the hero, the badges drawn by Redraw depend on
        // the skill being marked as seen, and the pulse depends on whether Redraw left the summon
        // button visible.
        currentHero = selectedHero;
        SkillData.SetSeen();
        Redraw();
        PulsePrice();
    }

    private void HandleOnPlayerGlobesChanged(int totalGlobes, int newAmount, bool increase)
    {
        // Spending needs no pulse. Only a gain updates the price against the new balance and draws
        // attention to it.
        if (!increase)
            return;
        SetPurchasePrice();
        PulsePrice();
    }

    // a payment is announced before its goods are delivered
    private void HandleOnPlayerRubiesChanged(int totalRubies, int newAmount, bool increase) =>
        CallLater(nameof(Redraw), 0);

    /// <summary>
    /// The hero may have changed outside this panel, which decides between the summon button and
    /// the one for a summoned hero.
    /// </summary>
    private void HandleOnCurrentHeroChanged(Hero hero) => Redraw();

    // reopening the screen would lose the selection
    private void HandleOnRefreshScreen(GameScreen gameScreen, object? parameter, object? parameter2) => Redraw();

    /// <summary>
    /// Draws everything from the two selection fields. It neither marks a skill as seen nor starts
    /// the pulse, so the events can repeat it while the player is reading.
    /// </summary>
    private void Redraw()
    {
        var (hero, skill) = (ShownHero, SkillData);
        HeroSkillDescription.Term = $"SkillCard.{skill.ID}.Description";
        HeroSkillName.Term = skill.TitleTerm;
        HeroSkillIcon.Sprite = AtlasManager.FindMenuSprite($"{skill.SkillType}");
        OneStar.SetLevelLock(hero.UnlockLevelOneStar);
        TwoStar.SetLevelLock(hero.UnlockLevelTwoStar);
        ThreeStar.SetLevelLock(hero.UnlockLevelThreeStar);
        // The lock in the button's place concerns the chosen tab only, while the three above
        // belong to their own tabs.
        SummonLock.SetLevelLock(
            ByStars(currentStars, hero.UnlockLevelOneStar, hero.UnlockLevelTwoStar, hero.UnlockLevelThreeStar)
        );
        SetSummonButton();
        SetPurchasePrice();
        SetNewBadges();
    }

    /// <summary>
    /// On a locked level both buttons are hidden, which leaves the place to SummonLock. On an
    /// unlocked one exactly one of them is shown.
    /// </summary>
    private void SetSummonButton()
    {
        HeroSkillStillSummonedButton.SetActive(IsStarUnlocked && IsSummoned);
        HeroSkillSummonButton.SetActive(IsStarUnlocked && !IsSummoned);
    }

    private void SetPurchaseButton()
    {
        var item = PermanentItem;
        // For sale means that the store has an item, the hero isn't permanent yet, and at least
        // one of his versions is unlocked.
        bool isForSale = item is not null && !ShownHero.IapUnlocked && ShownHero.GetHeighestUnlockedVersion() > 0;
        // The button also waits for the end of the hero tutorial; the price object doesn't.
        HeroBuyPermanentButton.SetActive(isForSale && TutorialController.Instance.HasPlayedHeroTutorial);
        PriceBuyObject.SetActive(isForSale);
        if (item is not null)
            PriceLabel.Show(HeroBuyPermanentRubyCostText, GetPrice(item).RewardValue, CurrencyRuby.Rubies);
    }

    private void HandleOnSpecialOfferUpdated(bool isActive, string productId) => SetPurchaseButton();

    private void SetPurchasePrice()
    {
        SetPurchaseButton();
        PriceLabel.Show(HeroSkillSummonManaCostText, SkillData.ManaCost, CurrencyGlobe.Globes);
        // A permanent hero is summoned for free, so the text takes the place of the globe price.
        bool isPermanent = ShownHero.IapUnlocked;
        PriceObject.SetActive(!isPermanent);
        HeroSkillButtonSummonText.Object.SetActive(isPermanent);
        HeroSkillButtonSummonText.Term = isPermanent ? "Hero.Action.Summon.Free" : "Hero.Action.Summon";
        // The duration is given in minutes and shown in hours with at most one decimal: 120
        // minutes give 2, and 90 give one and a half.
        RentalText.Value = Helpers
            .GetLocalizedString(isPermanent ? "Hero.Rental.Permanent" : "Hero.Rental")
            .Replace(
                "[HOURS]",
                $"{TimeSpan.FromMinutes(Balancing.Instance.HeroTimerDurationInMinutes).TotalHours:0.#}"
            );
    }

    private void PulsePrice()
    {
        // There is no price to point at while the level is locked or the hero is already summoned.
        // With two stars chosen, the second tab bounces and then the button's content.
        if (HeroSkillSummonButton.IsActive)
            pulse.Play(AnimationQueue, currentStars, this);
    }

    /// <summary>
    /// Reads the states afresh, so a level that was just marked as seen loses its badge here.
    /// </summary>
    private void SetNewBadges()
    {
        IsNewBadgeOneStar.SetActive(HeroDisplay.IsNew(currentHero, 1));
        IsNewBadgeTwoStar.SetActive(HeroDisplay.IsNew(currentHero, 2));
        IsNewBadgeThreeStar.SetActive(HeroDisplay.IsNew(currentHero, 3));
    }
}
