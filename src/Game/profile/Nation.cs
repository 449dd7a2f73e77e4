namespace Marchwyn.Profile;

public sealed class Nation
{
    public Enums.NationType NationType { get; set; } = Enums.NationType.Vikings;
    public List<Hero> Heroes { get; set; } = [];

    /// <summary>Stands for "no hero".</summary>
    public Hero NoneHero { get; set; } = new();

    public Hero GetHeroByID(Hero.HeroIds id) => Heroes.Find(hero => hero.Id == id) ?? NoneHero;
}
