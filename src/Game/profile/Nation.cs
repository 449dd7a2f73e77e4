namespace Marchwyn.Profile;

/// <summary>A nation with its heroes.</summary>
public sealed class Nation
{
    private Hero? currentHero;

    public Enums.NationType NationType { get; set; } = Enums.NationType.Vikings;
    public List<Hero> Heroes { get; set; } = [];

    /// <summary>The null object for "no hero".</summary>
    public Hero NoneHero { get; set; } = new();

    /// <summary>The Vikings with their six heroes; Nurgrim is the starting hero.</summary>
    public static Nation Vikings()
    {
        var vikings = new Nation
        {
            Heroes =
            [
                .. Enum.GetValues<Hero.HeroIds>()
                    .Where(static id => id != Hero.HeroIds.None)
                    .Select(static id => new Hero { Id = id }),
            ],
        };
        vikings.currentHero = vikings.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim);
        vikings.currentHero.UnlockHero(init: true, wasIAB: false);
        return vikings;
    }

    public Hero GetHeroByID(Hero.HeroIds id) => Heroes.Find(hero => hero.Id == id) ?? NoneHero;

    public Hero? GetCurrentHero() => currentHero;
}
