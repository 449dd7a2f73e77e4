/*
 * Drives the hero screen by taps and checks the texts of its panels, the currencies paid and the
 * events raised. A typical test calls Open, picks a card with Select, taps a button below Actions
 * and compares the texts that Read joins with '|'. xUnit creates a new instance for each case, so
 * each begins with a fresh world, 10 globes, 100 rubies and an empty event list. Summons,
 * analytics and aborted cut scenes share that list, so its order and count are part of what is
 * checked.
 */
namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.ActiveSkills.Hero.HeroIds;

/// <summary>The player has level 6: four heroes with one star each.</summary>
public sealed class HeroScreenTests : IDisposable
{
    private const string Actions = "SummonPanel/Actions";

    private readonly MenuWorld world = new();
    private readonly List<string> events = [];

    public HeroScreenTests()
    {
        UIHeroSkillSummonDetails.OnHeroSummoned += hero => events.Add($"{hero}");
        // Only the property for the summoned hero is kept. It arrives as "Mjoelnar*1", while the
        // summons event above gives the id, "Vikings_Mjoelnar", so the two can be told apart in
        // the list.
        AnalyticsController.OnUserPropertySet += (name, value) =>
            events.AddRange(name == "CurrentSummonedHero" ? [value] : []);
        (CurrencyGlobe.Globes, CurrencyRuby.Rubies) = (10, 100);
    }

    /// <summary>
    /// These properties look everything up again at each use, so the same name gives the state
    /// before a press and after it.
    /// </summary>
    private static Nation Nation => Player.Instance.CurrentNation;
    private static UIHeroSkillSummonDetails Panel => Scenes.Find<UIHeroSkillSummonDetails>()!;
    private static string Buttons => Read("SummonPanel", "Actions");
    private static string Slot => Read("SummonedHeroSlot");

    private static string? FrameOfFirstCard =>
        Scenes
            .Find<UIHeroSelectorList>()!
            .HeroCardsContent.Child(0)
            .GetRequired<UIHeroSkillCard>()
            .Parts.SkillCardBackgroundIconImage?.Sprite?.Name;

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_card_selects_its_hero_for_the_whole_screen()
    {
        Open();
        Assert.Equal("Keep forever|80|Summon|3", Buttons);

        Select(Vikings_Bjoern);
        Assert.StartsWith("Bjoern|the Bear|", Read("panelHeroes", "Plate"));
        Assert.Equal("bjoern", Scenes.Find<HeroStage>()!.Figure.Unit);
        Assert.Equal("Bear's Guard", Panel.HeroSkillName.Value);

        world.Tap("StarTabs/Star3");
        Assert.Equal("Bear's Fortress", Panel.HeroSkillName.Value);
        Select(Vikings_Voodoo);
        int unlockLevel = Nation.GetHeroByID(Vikings_Voodoo).UnlockLevelThreeStar;
        // Three stars are out of reach at level 6, so the level takes the place of the summons and
        // its price, while the hero can still be bought.
        Assert.Equal($"Keep forever|120|Unlocks at level|{unlockLevel}", Buttons);

        world.Tap("StarTabs/Star1");
        Select(Vikings_TerrorGoat);
        // A change of globes refreshes the prices, and it must not bring the summons back for a
        // hero who is still locked.
        CurrencyGlobe.AddGlobes(1);
        Assert.Equal("Unlocks at level|12", Buttons);
    }

    [Fact]
    public void The_chosen_star_frames_the_selected_card_on_every_visit()
    {
        Open();
        Select(Vikings_Nurgrim);
        world.Tap("StarTabs/Star2");
        Assert.Equal("interface/SkillCardBackground_2", FrameOfFirstCard);

        world.Tap("panelButtonBar/Tabs/Home");
        world.Advance(1);
        Open();
        // Nothing is selected after the return, so the star and the frame come from what the game
        // has kept. The frame is read from the first card, which has to be Nurgrim's.
        Assert.True(Panel.ToggleTwoStarSkill.IsOn);
        Assert.Equal("interface/SkillCardBackground_2", FrameOfFirstCard);
    }

    [Fact]
    public void No_hero_and_no_star_shows_a_term()
    {
        Open();
        foreach (var hero in Nation.Heroes)
        {
            Select(hero.Id);
            for (int stars = 1; stars <= 3; stars++)
            {
                world.Tap($"StarTabs/Star{stars}");
                // The pattern finds a letter, a dot and another character without a space, as in
                // an untranslated "Hero.Name", or the bracket of an unfilled placeholder. The full
                // stop of a normal sentence passes.
                Assert.DoesNotMatch(@"[A-Za-z]\.\w|\[", Read("panelHeroes"));
            }
        }
    }

    [Fact]
    public void Two_quick_presses_pay_the_skills_price_once()
    {
        SkillCardController.Instance.GetHeroSkillDataByHeroId(Vikings_Mjoelnar, 1).ManaCost = 4;
        var quest = QuestController.Instance.GetQuestById("Q23")!;
        Open();
        Select(Vikings_Mjoelnar);
        Assert.Equal(("Keep forever|100|Summon|4", "Summon a hero!|Home"), (Buttons, Slot));
        // the tutorial, which ends with the summons, offers nothing for rubies
        TutorialController.Instance.HasPlayedHeroTutorial = false;
        // Selecting the hero again makes the buttons follow the changed flag.
        Select(Vikings_Mjoelnar);
        Assert.Equal("Summon|4", Buttons);

        world.Tap(Actions + "/Summon");
        // The second press calls the action directly, so it arrives even if the first has already
        // changed the button. The action itself must refuse it.
        Panel.ActionSummonSkill();

        // 10 - 4 leaves 6 globes; paying twice would leave 2. The quest must count one summons as
        // well.
        Assert.Equal((6, 1), (CurrencyGlobe.Globes, quest.CurrentValue));
        Assert.Equal((Vikings_Mjoelnar, 2011), (Nation.GetCurrentHero().Id, Nation.HeroTimer.HeroSkillId));
        Assert.Equal(["Mjoelnar*1", "Vikings_Mjoelnar"], events);
        Assert.Equal("Keep forever|100|Summoned", Buttons);
        // The time runs on during the test, so the pattern leaves the last four digits open.
        Assert.Matches(@"^Mjoelnar\|Your hero\|4:0[12]:..:..\|Home$", Slot);
        Assert.Equal("Summon", Scenes.Find<HeroStage>()!.SummonAnimator.StateName);

        world.Tap("SummonedHeroSlot/Play");
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
        Assert.StartsWith("4:0", Read("HeroPlate"));
    }

    [Theory]
    [InlineData("Summon", FeedbackScreen.ExchangeToMana)]
    [InlineData("Keep", FeedbackScreen.NotEnoughCurrencyOffer)]
    public void Empty_wallets_show_red_prices_and_lead_to_an_offer(string button, FeedbackScreen popup)
    {
        (CurrencyGlobe.Globes, CurrencyRuby.Rubies) = (0, 0);
        Open();
        Assert.Equal(PriceLabel.GetColor(false), Panel.HeroSkillSummonManaCostText.Color);
        Assert.Equal(PriceLabel.GetColor(false), Panel.HeroBuyPermanentRubyCostText.Color);

        world.Tap($"{Actions}/{button}");
        world.Advance(0.5);
        Assert.Equal(popup, UIFeedbackController.Instance.CurrentFeedbackScreen);
        // The offer alone must not summon anyone.
        Assert.Equal(None, Nation.GetCurrentHero().Id);

        // Three globes are exactly the price, so having just enough must turn the label white, and
        // without opening the screen again.
        CurrencyGlobe.AddGlobes(3);
        Assert.Equal(Color.White, Panel.HeroSkillSummonManaCostText.Color);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bought_hero_is_free_and_has_no_timer(bool isRented)
    {
        var sink = new RecordingSink();
        // Enough to pay the 100 rubies twice, so a second payment by the repeated call below would
        // show up as 50 left instead of 150.
        CurrencyRuby.Rubies = 250;
        Open();
        Select(Vikings_Bjoern);
        if (isRented)
            world.Tap(Actions + "/Summon");

        world.Tap(Actions + "/Keep");
        Panel.ActionUnlockHeroPermanent();
        world.Advance(1);
        // The popup of the purchase has to be closed before the buttons below it can be tapped.
        UIFeedbackController.Instance.CloseFeedbackScreen();
        world.Advance(1);
        Assert.Equal(isRented ? "Summoned" : "Summon for free", Buttons);
        if (!isRented)
            world.Tap(Actions + "/Summon");

        // A rental before the purchase has cost 3 globes, which leaves 7. Without one the summons
        // comes after the purchase and is free, so all 10 remain.
        Assert.Equal((150, isRented ? 7 : 10), (CurrencyRuby.Rubies, CurrencyGlobe.Globes));
        Assert.Collection(
            sink.Transactions.OrderBy(static line => line.Contains("PURCHASE")),
            line =>
                Assert.Equal(
                    $"summonHero:Bjoern Bjoern*1 TRADE HeroShop: Bjoern*1 SummonHero 1 for Globes PREMIUM {(isRented ? 3 : 0)}",
                    line
                ),
            static line => Assert.EndsWith("PURCHASE Shop: marchwyn.pack.bjoern Heroes 1 for Ruby PREMIUM 100", line)
        );
        Assert.Equal("Bjoern|Your hero|Home", Slot);
        Assert.False(Nation.HeroTimer.IsTimerRunning);
        world.Tap("SummonedHeroSlot/Play");
        Assert.False(Scenes.Find<UIHeroTimerMainMenu>()!.Plate.IsActive);
    }

    [Fact]
    public void The_end_of_the_rental_empties_the_slot_and_offers_the_summons_again()
    {
        Open();
        world.Tap(Actions + "/Summon");
        // Moves the start back beyond the rental's length instead of playing through the days. The
        // game then runs for a moment so that the timer can notice.
        Nation.HeroTimer.StartTime -= TimeSpan.FromDays(5);
        world.Advance(1.5);

        Assert.Equal(("Keep forever|50|Summon|3", "Summon a hero!|Home"), (Buttons, Slot));
    }

    [Fact]
    public void The_tutorial_allows_only_the_summons_of_Nurgrim_and_reports_no_analytics()
    {
        (TutorialController.Instance.IsPlayingHeroTutorial, TutorialController.Instance.HasPlayedHeroTutorial) = (
            true,
            false
        );
        // without the lesson's dialogs and blockers
        MainUIController.Instance.PanelHeroes.Child("HeroTutorial")?.SetActive(false);
        Open();
        Select(Vikings_Bjoern);
        Assert.Equal("Summon|3", Buttons);

        world.Tap(Actions + "/Summon");
        // Bjoern's card was tapped, yet Nurgrim is summoned. The single entry also shows that the
        // analytics property wasn't set, which would have added a second one.
        Assert.Equal(["Vikings_Nurgrim"], events);
    }

    [Fact]
    public void The_screen_is_covered_until_heroes_unlock()
    {
        foreach (var hero in Nation.Heroes)
            SkillCardController.Instance.GetHeroSkillDataByHeroId(hero.Id, 1).State = ActiveSkillData.SkillState.Locked;
        Open();
        // Aims at the button under the cover. The empty event list shows that no summons came of
        // it.
        world.Tap(Actions + "/Summon");

        Assert.Contains("level 3", Read("HeroesLocked"));
        Assert.Empty(events);
    }

    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.4, 1)]
    public void A_tap_ends_the_cut_scene_except_at_its_start(double tapSeconds, int aborts)
    {
        var cutscene = CutsceneController.Instance;
        CutsceneController.OnCutsceneAborted += screen => events.Add($"{screen}");
        Nation.SetCurrentHeroById(Vikings_Bjoern);
        // Only the hero screen has this cut scene, so asking for the shop's must leave the panel
        // closed.
        cutscene.ShowCutscene(GameScreen.Shop);
        Assert.False(cutscene.PanelCutceneHero!.IsActive);

        cutscene.ShowCutscene(GameScreen.Hero);
        world.Advance(tapSeconds);
        Assert.Equal("bjoern", cutscene.Stage.Figure.Unit);
        Assert.Same(cutscene.UpgradeHeroTexture2, cutscene.UpgradeHeroPlaneImage.Sprite);
        world.Tap("CutscenePanel");
        world.Advance(4);
        // The tap at 0.1 s is ignored and the scene still runs about 4 s later; the tap at 0.4 s
        // raises one abort and closes it. The count works because setting the hero directly adds
        // no event.
        Assert.Equal((aborts, aborts == 0), (events.Count, cutscene.PanelCutceneHero.IsActive));

        world.Advance(1);
        // An ignored tap must not keep the scene open: it ends by itself within this further
        // second.
        Assert.False(cutscene.PanelCutceneHero.IsActive);
    }

    private static string Read(string name, string? child = null)
    {
        var widget = Scenes.FindByName(name)!;
        return string.Join('|', MenuWorld.Read(child is null ? widget : widget.Child(child)!));
    }

    private void Open()
    {
        world.Tap("panelButtonBar/Tabs/Heroes");
        world.Advance(0.5);
    }

    private void Select(Hero.HeroIds hero)
    {
        var list = Scenes.Find<UIHeroSelectorList>()!;
        // The cards lie in the same order as the ids in OrderList, so a hero's index there is also
        // that of his card.
        MenuWorld.Tap(list.HeroCardsContent.Children[list.OrderList.IndexOf(hero)], () => world.Advance());
        world.Advance(0.2);
    }
}
