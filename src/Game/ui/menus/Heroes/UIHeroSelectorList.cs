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
        OrderedDictionary<Hero.HeroIds, UIHeroSkillCard> cards = [];
        foreach (var id in OrderList.Where(static id => id != Hero.HeroIds.None))
            cards[id] = CreateHeroEntry(id);
        yield return Wait.EndOfFrame;
        (cards.GetValueOrDefault(current) ?? cards.Values.FirstOrDefault())?.ActionSelectCard();
    }

    private UIHeroSkillCard CreateHeroEntry(Hero.HeroIds heroId)
    {
        var card = HeroCardPref.Create<UIHeroSkillCard>(parent: HeroCardsContent);
        card.InitSkillCard(heroId, false);
        return card;
    }
}
