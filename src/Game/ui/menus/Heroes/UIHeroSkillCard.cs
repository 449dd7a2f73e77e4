/*
 * Draws one hero's card and passes a tap on to the whole screen. ActionSelectCard raises a static
 * event that all enabled cards hear, this one included, so the new card lights up and the old one
 * goes dark through the same handler. The star tabs of UIHeroSkillSummonDetails send a second
 * event, which sets the frame of the selected card. InitSkillCard must run first, because the
 * handlers compare against currentHero.
 */
namespace Marchwyn.UI;

/// <summary>A hero's card. A tap selects the hero for the whole screen.</summary>
public sealed class UIHeroSkillCard : UISkillCard
{
    private const int MaxStars = 3;

    public delegate void OnHeroCardSelectedHandler(Hero.HeroIds selectedHero);

    public static event OnHeroCardSelectedHandler? OnHeroCardSelected;

    /// <summary>
    /// The star level chosen last on the tabs, from 1 to MaxStars. It belongs to the tabs and not
    /// to this card's hero, so that a newly selected card can take the matching frame.
    /// </summary>
    private int currentStars = 1;
    private Hero.HeroIds currentHero = Hero.HeroIds.None;

    public SceneObject? GoEmptySlot { get; set; }
    public SceneObject? GoFilledSlot { get; set; }

    /// <summary>Shown on the selected card.</summary>
    public SceneObject? SelectedPotionCardFx { get; set; }
    public Text? HeroSkillCardTitleText { get; set; }

    /// <summary>Another player's card has none.</summary>
    public UILevelLock? UILevelLock { get; set; }

    public void InitSkillCard(Hero.HeroIds hero, bool animate)
    {
        currentHero = hero;
        GoEmptySlot?.SetActive(hero == Hero.HeroIds.None);
        GoFilledSlot?.SetActive(hero != Hero.HeroIds.None);
        // An empty slot has no hero to look up, so the portrait, badge, lock and stars are left
        // alone.
        if (hero == Hero.HeroIds.None)
            return;
        SelectedPotionCardFx?.SetActive(false);
        Parts.SkillCardAmountBackgroundImage?.IsEnabled = false;
        Parts.SkillCardAmountText?.Value = "";
        HeroDisplay.ShowPortrait(Parts, HeroSkillCardTitleText, hero);
        SetNewBadge();
        UILevelLock?.SetLevelLock(HeroDisplay.GetHero(hero).UnlockLevelOneStar);
        SetStars(currentStars);
    }

    /// <summary>
    /// One unseen star level is enough for the badge: if levels 1 and 2 are seen and 3 is new, it
    /// stays.
    /// </summary>
    public void SetNewBadge() =>
        Parts.GoIsNewBadge?.SetActive(
            Enumerable.Range(1, MaxStars).Any(stars => HeroDisplay.IsNew(currentHero, stars))
        );

    // another player's stars come from the network
    public void SetStars(int stars) => HeroDisplay.ShowStars(Parts, Math.Clamp(stars, 1, MaxStars));

    public void ActionSelectCard()
    {
        // During the hero tutorial only Nurgrim's card responds.
        if (TutorialController.Instance.IsPlayingHeroTutorial && currentHero != Hero.HeroIds.Vikings_Nurgrim)
            return;
        OnHeroCardSelected?.Invoke(currentHero);
        // A hero with no unlocked version can still be selected and looked at, but his card
        // doesn't bounce.
        if (HeroDisplay.GetHero(currentHero).GetHeighestUnlockedVersion() > 0)
            QuickPunchHighlightCard();
    }

    protected override void Enabled()
    {
        OnHeroCardSelected += HandleOnHeroCardSelected;
        UIHeroSkillSummonDetails.OnHeroSkillStarSelected += HandleOnHeroSkillStarSelected;
    }

    protected override void Disabled()
    {
        OnHeroCardSelected -= HandleOnHeroCardSelected;
        UIHeroSkillSummonDetails.OnHeroSkillStarSelected -= HandleOnHeroSkillStarSelected;
    }

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        // Marked before ShowSelection, which reads the state again for the badge.
        HeroDisplay.GetSkill(selectedHero, 1).SetSeen();
        ShowSelection(selectedHero, currentStars);
    }

    private void HandleOnHeroSkillStarSelected(Hero.HeroIds selectedHero, int star)
    {
        currentStars = star;
        HeroDisplay.GetSkill(selectedHero, star).SetSeen();
        // A permanent hero gets the three-star frame here, whichever tab was chosen.
        ShowSelection(selectedHero, HeroDisplay.GetHero(selectedHero).IapUnlocked ? MaxStars : star);
    }

    private void ShowSelection(Hero.HeroIds selectedHero, int stars)
    {
        SetNewBadge();
        SelectedPotionCardFx?.SetActive(selectedHero == currentHero);
        // Cards that aren't selected fall back to the one-star frame. With two stars chosen, the
        // selected card has frame 2 and the others frame 1.
        HeroDisplay.ShowFrame(Parts, selectedHero == currentHero ? stars : 1);
    }
}
