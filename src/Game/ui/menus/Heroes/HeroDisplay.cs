namespace Marchwyn.UI;

/// <summary>What the widgets of the hero screen have in common.</summary>
internal static class HeroDisplay
{
    public static Hero CurrentHero => Player.Instance.CurrentNation.GetCurrentHero();

    /// <summary>The hero that a screen shows first: the player's, or else Nurgrim.</summary>
    public static Hero.HeroIds InitialHero =>
        CurrentHero.Id == Hero.HeroIds.None ? Hero.HeroIds.Vikings_Nurgrim : CurrentHero.Id;

    /// <summary>The stars of the current hero's skill; 1 without a hero.</summary>
    public static int CurrentStars =>
        Math.Max(SkillCardController.Instance.GetHeroSkillDataById(CurrentHero.GetActiveHeroSkillDataId()).Stars, 1);

    /// <summary>Zero once the rental is over, and for a stopped timer, which keeps its duration.</summary>
    public static TimeSpan TimeLeft =>
        Player.Instance.CurrentNation.HeroTimer is { IsTimerRunning: true } timer && timer.GetTimeLeft() > TimeSpan.Zero
            ? timer.GetTimeLeft()
            : TimeSpan.Zero;

    public static Hero GetHero(Hero.HeroIds id) => Player.Instance.CurrentNation.GetHeroByID(id);

    public static ActiveSkillData GetSkill(Hero.HeroIds hero, int stars) =>
        SkillCardController.Instance.GetHeroSkillDataByHeroId(hero, stars);

    public static bool IsNew(Hero.HeroIds hero, int stars) =>
        GetSkill(hero, stars).State == ActiveSkillData.SkillState.IsNew;

    public static void ShowPortrait(SkillCardParts card, Text? title, Hero.HeroIds hero)
    {
        card.SkillCardIconImage.Sprite = AtlasManager.FindMenuSprite($"{hero}");
        title?.Value = Helpers.GetLocalizedHeroNameFormHeroId(hero);
    }

    public static void ShowFrame(SkillCardParts card, int stars) =>
        card.SkillCardBackgroundIconImage?.Sprite = AtlasManager.FindMenuSprite($"SkillCardBackground_{stars}");

    /// <summary>Sets the frame and the slot behind it.</summary>
    public static void ShowStars(SkillCardParts card, int stars)
    {
        ShowFrame(card, stars);
        card.SkillCardSlotBackgroundImage?.Sprite = AtlasManager.FindMenuSprite($"SkillCardSlotBackground_{stars}");
    }
}
