/*
 * Builds the cards anew on each visit, in the sequence of OrderList, and removes them when the
 * screen is left. The work is a routine: it creates the cards, waits, and then selects one as if
 * the player had tapped it, which informs the rest of the screen.
 */
namespace Marchwyn.UI;

/// <summary>Lists the nation's heroes as cards, and selects the player's.</summary>
public sealed class UIHeroSelectorList : Component
{
    /// <summary>The parent of the cards.</summary>
    public SceneObject HeroCardsContent { get; set; }
    public Template HeroCardPref { get; set; }
    public List<Hero.HeroIds> OrderList { get; set; } = [];

    protected override void Enabled()
    {
        Helpers.ClearSlot(HeroCardsContent);
        StartRoutine(InitHeroList());
    }

    protected override void Disabled() => Helpers.ClearSlot(HeroCardsContent);

    private IEnumerator<Wait> InitHeroList()
    {
        var current = HeroDisplay.CurrentHero.Id;
        yield return Wait.EndOfFrame;
        UIHeroSkillCard? selected = null;
        foreach (var id in OrderList)
        {
            if (id == Hero.HeroIds.None)
                continue;
            var card = CreateHeroEntry(id);
            // The first card is the fallback until the player's hero turns up. With the order A,
            // B, C and B as current hero, the choice goes from A to B and stays there.
            if (selected is null || id == current)
                selected = card;
        }
        yield return Wait.EndOfFrame;
        // The selection travels as an event that cards hear once they are enabled, so it comes
        // after their creation. An empty list selects nothing.
        selected?.ActionSelectCard();
    }

    private UIHeroSkillCard CreateHeroEntry(Hero.HeroIds heroId)
    {
        var card = HeroCardPref.Create<UIHeroSkillCard>(parent: HeroCardsContent);
        card.InitSkillCard(heroId, false);
        return card;
    }
}
