/*
 * Holds the heroes of a nation and which of them is current, and converts both to and from the
 * nation's record. A choice made in play goes through SetCurrentHero, which saves, starts or stops
 * the rental timer, raises the static event and updates the push tag. LoadNation sets the state
 * directly instead. Where no hero fits, NoneHero stands in, so lookups return no null.
 */
namespace Marchwyn.Profile;

/// <summary>A nation with its heroes, the one that the player chose, and the timer of his rental.</summary>
[ContentFolder("nations")]
public sealed class Nation : IValidatable
{
    private const string ActiveHeroTag = "ActiveHero";

    public delegate void OnCurrentHeroChangedHandler(Hero hero);

    public static event OnCurrentHeroChangedHandler? OnCurrentHeroChanged;

    private Hero? currentHero;

    /// <summary>
    /// The timer gets a callback, not an id, so each call answers with the hero who is current at
    /// that moment.
    /// </summary>
    public Nation() => HeroTimer = new HeroTimer(() => GetCurrentHero().Id);

    public int NationID { get; set; }
    public string NationName { get; set; } = "";
    public Enums.NationType NationType { get; set; }

    [PublicAPI]
    public bool HasLeveledUp { get; set; }
    public List<Hero> Heroes { get; set; } = [];

    /// <summary>The null object for "no hero".</summary>
    public Hero NoneHero { get; set; } = new();

    public HeroTimer HeroTimer { get; }

    [PublicAPI]
    public Enums.NationType GetNationType() => NationType;

    public Hero GetCurrentHero() => currentHero ?? NoneHero;

    public List<Hero> GetAllHeroes() => Heroes;

    /// <summary>
    /// An id that is not listed gives NoneHero, which LoadNation uses to recognise unknown records.
    /// </summary>
    public Hero GetHeroByID(Hero.HeroIds id) => Heroes.Find(hero => hero.Id == id) ?? NoneHero;

    public void SetCurrentHeroById(Hero.HeroIds heroId) => SetCurrentHero(GetHeroByID(heroId));

    /// <summary>A hero who was not bought is rented, and his timer starts.</summary>
    public void SetCurrentHero(Hero hero) =>
        SaveController.Commit(() =>
        {
            // Set before the timer is touched, so that the timer's callback already answers with
            // the new hero.
            currentHero = hero;
            if (hero.Id == Hero.HeroIds.None || hero.IapUnlocked)
                HeroTimer.StopTimer();
            else
                HeroTimer.SetOrUpdateTimer(hero.GetActiveHeroSkillDataId());
            SafeCall.Raise(this, OnCurrentHeroChanged, handler => handler(hero));

            var push = PushNotificationController.Instance;
            // This leaves only the push part undone; the choice, the timer and the event are
            // already dealt with.
            if (!push.IsPushServiceInit)
                return;
            push.DeleteTag(ActiveHeroTag);
            push.SendTag(ActiveHeroTag, hero.NameKey);
        });

    public void Reset()
    {
        currentHero = null;
        Heroes.ForEach(static hero => hero.Reset());
    }

    public void LoadNation(JSONObject jsonNation)
    {
        // older records carried the gold and the level per nation
        if (jsonNation.Has("Gold"))
            CurrencyGold.LoadFromCloud(jsonNation);
        // SaveNation writes no level fields, so its records leave the level alone here.
        Level.LoadFromCloud(jsonNation);

        // Assigned directly, not through SetCurrentHero: loading must not raise the event, send a
        // tag or start the rental anew, as the timer has its own record below.
        currentHero = GetHeroByID((Hero.HeroIds)jsonNation.GetInt("CurrentHero", (int)Hero.HeroIds.None));
        foreach (var record in jsonNation["Heros"] ?? [])
            if (GetHeroByID((Hero.HeroIds)record.GetInt("ID")) is var hero && hero != NoneHero)
                hero.LoadHero(record);
        // the record of a timer that was never started names no start time
        if (jsonNation.Has("HeroTimer"))
            HeroTimer.ResetTimer();
        HeroTimer.Deserialize(jsonNation["HeroTimer"]);
    }

    public JSONObject SaveNation() =>
        new()
        {
            ["CurrentHero"] = (int)GetCurrentHero().Id,
            ["Heros"] = JSONObject.CreateArray(Heroes.Select(static hero => hero.SaveHero())),
            ["HeroTimer"] = HeroTimer.Serialize(),
        };

    (object, string)? IValidatable.FindError()
    {
        foreach (var hero in Heroes)
        {
            // GetHeroByID returns the first match. If two heroes have the id 101, the second finds
            // the first instead of itself and is reported.
            if (hero.Id == Hero.HeroIds.None || GetHeroByID(hero.Id) != hero)
                return (hero, $"id is {hero.Id}, expected a hero that is not listed yet");
            if (
                hero.UnlockLevelOneStar > hero.UnlockLevelTwoStar
                || hero.UnlockLevelTwoStar > hero.UnlockLevelThreeStar
            )
                return (hero, $"the unlock levels of {hero.Id} fall, expected them to rise with the stars");
        }
        return null;
    }
}
