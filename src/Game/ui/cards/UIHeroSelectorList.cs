namespace Marchwyn.UI;

/// <summary>Lists the nation's heroes as cards.</summary>
public sealed class UIHeroSelectorList : Component
{
    /// <summary>The parent of the cards.</summary>
    public SceneObject HeroCardsContent { get; set; }
    public Template HeroCardPref { get; set; }
    public List<Hero.HeroIds> OrderList { get; set; } = [];

    protected override void Enabled()
    {
        foreach (var id in OrderList)
            CreateHeroEntry(id);
        StartRoutine(SelectCurrent());
    }

    protected override void Disabled()
    {
        foreach (var card in HeroCardsContent.Children.ToArray())
            card.Destroy();
    }

    private IEnumerator<Wait> SelectCurrent()
    {
        // by then all components of the screen have subscribed
        yield return Wait.EndOfFrame;
        UIHeroSkillCard.Select(Player.Instance.CurrentNation.GetCurrentHero()?.Id ?? OrderList[0]);
    }

    private void CreateHeroEntry(Hero.HeroIds heroId) =>
        HeroCardPref.Create<UIHeroSkillCard>(parent: HeroCardsContent).InitSkillCard(heroId, false);
}
