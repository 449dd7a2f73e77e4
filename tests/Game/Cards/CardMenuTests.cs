/*
 * Plays through the card menu as a player would: equipping, repairing, upgrading and skipping
 * cards, with tutorial, interruptions and empty wallets. The constructor fills a new saved game
 * and opens the menu; tests then go through Open and Tap, which also let game time pass, and
 * compare widgets, wallets and card data. Some call a popup's action directly, to get past the
 * button and its timing. Waiting times matter, because the popup ignores early taps and a bought
 * card is counted on screen when its flight ends.
 */
namespace Marchwyn.Tests.Game.Cards;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

// a widget that is missing fails the test
#nullable disable warnings

public sealed class CardMenuTests : IDisposable
{
    private const int Sword = 1050;
    private const double RevealAndFlightSeconds = 4;

    private readonly SavedGame game = new();
    private int finishedFlights;

    /// <summary>
    /// Level and wallets are set before the screen opens, so that it is built with them. The tests'
    /// sums start from these 1000 gold and 10 rubies.
    /// </summary>
    public CardMenuTests()
    {
        Preferences.Set("PlayerLevel", 6);
        CurrencyGold.SetGold(1000);
        CurrencyRuby.SetRubies(10);
        UISkillCardMenu.OnSkillCardFlyingAnimationFinished += () => finishedFlights++;
        MainUIController.Instance.OpenScreen(GameScreen.SkillCardMenu);
        Scenes.Find<LogoAnimationCanvas>()?.Object.SetActive(false);
        game.Advance(1);
    }

    /// <summary>
    /// Each read searches the scene again, so it finds the current menu after a restart or
    /// reopening. A test that still needs a popup after an action that may close it keeps it in a
    /// local variable.
    /// </summary>
    private static UISkillCardMenu Menu => Scenes.Find<UISkillCardMenu>();
    private static UIUseRepairUpgradeSkillCard Popup => Scenes.Find<UIUseRepairUpgradeSkillCard>();
    private static FeedbackScreen OpenPopup => UIFeedbackController.Instance.CurrentFeedbackScreen;
    private static (int Gold, int Rubies) Wallets => (CurrencyGold.Gold, CurrencyRuby.Rubies);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_card_takes_the_slot_that_was_freed_and_can_still_be_opened()
    {
        SkillCardController.Instance.AddSkillCardToInventory(1010, 1, true);
        Open(1010);
        Assert.Equal(("No free slot", false), (Popup.UseSkillButtonText.Value, Popup.UseButton.IsInteractable));
        Tap(Popup.CloseButton.Object);

        // Both slots are taken at the start, with the sword in the second. Emptying the first one
        // makes room for 1010, and the order of the slots must survive the restart.
        Tap(Menu.SelectedSkill1.SelectedSkillCardRemoveButton);
        Open(1010);
        Tap(Popup.UseButton.Object);

        Assert.Equal(1010, Menu.SelectedSkill1.GetCurrentActiveSkillId());
        Tap(Menu.SelectedSkill1.Object);
        Assert.Equal(FeedbackScreen.SkillOverview, OpenPopup);
        game.Restart();
        Assert.Equal([1010, Sword], SkillCardController.Instance.GetCurrentSelectedSkillIds());
    }

    /// <summary>
    /// Two rules overlap here. A card needs a free slot, and the better sword also needs the
    /// equipped sword gone, since both are of one type. So emptying slot 1 leaves its hint as it
    /// was, and emptying slot 2 clears it.
    /// </summary>
    [Fact]
    public void Whoever_wants_to_equip_a_better_card_reads_what_to_do_first()
    {
        SkillCardController.Instance.AddSkillCardToInventory(1010, 1, true);
        SkillCardController.Instance.AddSkillCardToInventory(Sword + 1, 1, true);
        Assert.Contains("red X", Menu.HintText.Value);
        Assert.Equal("This card is equipped", HintOn(Sword));
        Assert.Equal("Take a card off first", HintOn(1010));
        Assert.Equal("Take Short Sword off first", HintOn(Sword + 1));

        Tap(Menu.SelectedSkill1.SelectedSkillCardRemoveButton);
        Assert.Equal("Take Short Sword off first", HintOn(Sword + 1));
        Assert.Contains("Pick a card", Menu.HintText.Value);

        Tap(Menu.SelectedSkill2.SelectedSkillCardRemoveButton);
        Assert.Equal("", HintOn(Sword + 1));

        string HintOn(int id)
        {
            Open(id);
            var hint = Popup.UseHintText;
            Assert.Equal(hint.Value.Length > 0, hint.Object.IsActive);
            Tap(Popup.CloseButton.Object);
            return hint.Value;
        }
    }

    [Fact]
    public void A_repair_is_paid_once_and_reported()
    {
        var analytics = new RecordingSink();
        Card(Sword).Health = 200;
        Open(Sword);
        var popup = Popup;
        Assert.Equal(("50%", "50"), (popup.CurrentSkillHealthText.Value, popup.RepairPriceText.Value));

        // With no wait after the tap, the direct call is a second request while the first is still
        // being handled. Gold at 950 and a single flight show that one repair was paid. Full
        // health is 400, so 200 reads as 50%.
        Tap(popup.RepairButton.Object, wait: 0);
        popup.ActionOnRepair();
        game.Advance(2);

        Assert.Equal((400, (950, 10), 50, 1), (Card(Sword).Health, Wallets, Level.CurrentXp, finishedFlights));
        Assert.Equal(
            ["repair:Sword Sword*1 TRADE TreasureScreen: Sword*1 Sword 1 for Gold GRIND 50"],
            analytics.Transactions
        );
        Assert.Equal("Sword*1", analytics.Single("skillCardRepaired").GetText("skillName"));
    }

    /// <summary>
    /// Half of the health is left, which would allow a repair, but an amount of 0 outweighs it.
    /// </summary>
    [Fact]
    public void A_card_without_a_copy_has_no_use_left_and_cannot_be_repaired()
    {
        (Card(1010).Amount, Card(1010).Health) = (0, 200);

        Open(1010);

        Assert.False(Popup.RepairButton.IsInteractable);
        Assert.Equal("0", Popup.Stats.Single(static stat => stat.Stat == CardStat.UsesLeft).Amount.Value);
    }

    /// <summary>
    /// The popup ignores a tap on the upgrade that comes 0.2 seconds after opening, yet takes one a
    /// second later. After the hour the upgrade is over and its button is back in place of the
    /// skip. A tap in that moment must not buy again, so gold stays at 850.
    /// </summary>
    [Fact]
    public void A_click_that_was_meant_for_the_card_or_the_skip_buys_no_upgrade()
    {
        Tap(Menu.GetSkillCard(Sword).Object, wait: 0.2);
        Tap(Popup.UpgradeButtonObject);
        Assert.Equal((1000, 10), Wallets);

        Tap(Popup.UpgradeButtonObject);
        game.Clock.Advance(TimeSpan.FromHours(1));
        game.Until(static () => Popup.UpgradeButtonObject.IsActive);
        Tap(Popup.UpgradeButtonObject);
        Assert.Equal(((850, 10), false), (Wallets, Card(Sword).IsUpgrading));
    }

    /// <summary>
    /// Gold falls by 150 once for two quick taps, and the full ten minutes on the timer show that
    /// nothing was skipped. The skip is then asked for twice and costs 2 rubies once.
    /// </summary>
    [Fact]
    public void A_double_click_starts_the_upgrade_without_skipping_it_and_the_skipped_card_counts_when_it_lands()
    {
        var analytics = new RecordingSink();
        Open(Sword);
        Tap(Popup.UpgradeButtonObject, wait: 0.2);
        Tap(Popup.UpgradeButtonObject);
        Assert.Equal(((850, 10), true), (Wallets, Card(Sword).IsUpgrading));
        Assert.Equal("00:10:00", Popup.UpgradeTimer.TimerText.Value);

        var popup = Popup;
        Tap(popup.SkipButtonObject, wait: 0);
        popup.ActionOnSkip();
        game.Advance(1);
        // The skip is paid by now, but the menu still shows 0 of the new card until it lands.
        Assert.Equal(((850, 8), "0", 0), (Wallets, ShownAmount(Sword + 1), finishedFlights));

        game.Advance(RevealAndFlightSeconds);
        Assert.Equal(("1", 1, 110), (ShownAmount(Sword + 1), finishedFlights, Level.CurrentXp));
        Assert.False(Menu.GambleWinAnimationTapBlockerObject.IsActive);
        Assert.Equal(
            [
                "upgrade:Sword Sword*1 TRADE SkillScreen: Sword*1 Sword 1 for Gold GRIND 150",
                "skipUpgrade:Sword Sword*1 TRADE SkillScreen: Sword*1 Sword 1 for Rubies PREMIUM 2",
            ],
            analytics.Transactions
        );
        // The event carries the experience from before the reward, 0, although CurrentXp is 110 by
        // now.
        Assert.Equal(
            """{"skillType":"Sword","skillName":"Sword*1","userLevel":6,"userXP":0}""",
            analytics.Single("skillCardUpgraded").ToText()
        );
    }

    [Theory]
    [InlineData("kill")]
    [InlineData("leave")]
    [InlineData("level up")]
    public void An_interrupted_flight_loses_nothing(string interruption)
    {
        Open(Sword);
        Tap(Popup.UpgradeButtonObject);
        // After 2.8 seconds the card is in mid-flight, which the next line makes sure of;
        // otherwise there would be nothing to interrupt.
        Tap(Popup.SkipButtonObject, wait: 2.8);
        Assert.NotNull(Scenes.Find<UIFlyingSkillCard>());

        // A restart leaves just what was saved, so the card must be stored before it lands. In the
        // other two cases the flight must still be reported as finished, once, and the tap blocker
        // must be gone.
        if (interruption == "kill")
            game.Restart();
        else
        {
            if (interruption == "leave")
                Menu.ActionClose();
            else
                Level.AddXp(Level.GetRequiredXpForLevel(Level.PlayerLevel));
            game.Advance(1);
            MainUIController.Instance.OpenScreen(GameScreen.SkillCardMenu);
            Assert.Equal(("1", 1), (ShownAmount(Sword + 1), finishedFlights));
            Assert.False(Menu.GambleWinAnimationTapBlockerObject.IsActive);
        }

        Assert.Equal((1, 1, false), (Card(Sword).Amount, Card(Sword + 1).Amount, Card(Sword).IsUpgrading));
        Assert.Equal(8, CurrencyRuby.Rubies);
    }

    [Fact]
    public void An_upgrade_that_ends_under_the_popup_is_not_charged_for()
    {
        Open(Sword);
        Tap(Popup.UpgradeButtonObject);

        // The clock jumps over the whole upgrade time without a game step, so the popup hasn't
        // noticed that it is over. The skip must find out for itself, hand over the card and take
        // no rubies.
        game.Clock.Advance(TimeSpan.FromMinutes(10));
        Popup.ActionOnSkip();

        Assert.Equal((10, 1), (CurrencyRuby.Rubies, Card(Sword + 1).Amount));
        Assert.Equal((false, true), (Popup.SkipButtonObject.IsActive, Popup.UpgradeButtonObject.IsActive));
    }

    [Theory]
    [InlineData(RewardType.Gold, FeedbackScreen.NotEnoughCurrencyOffer)]
    [InlineData(RewardType.Globes, FeedbackScreen.ExchangeToMana)]
    public void A_short_wallet_leads_to_its_currency(RewardType currency, FeedbackScreen expected)
    {
        (Card(Sword).UpgradeCurrency, Card(Sword).UpgradePrice) = (currency, 1100);
        Open(Sword);

        Tap(Popup.UpgradeButtonObject);

        Assert.Equal((expected, (1000, 10), false), (OpenPopup, Wallets, Card(Sword).IsUpgrading));
    }

    /// <summary>
    /// At health 200 the repair would normally be open, and going back would close the popup; this
    /// tutorial step blocks both. The finger on the skip appears once the upgrade runs and the
    /// dialog is closed.
    /// </summary>
    [Fact]
    public void The_tutorial_allows_only_the_upgrade_and_points_at_the_skip()
    {
        TutorialController.Instance.CurrentTutorialStep = 5;
        Card(Sword).Health = 200;
        Open(Sword);
        ((IBackHandler)Popup).GoBack();
        Assert.Equal((false, false), (Popup.CloseButton.Object.IsActive, Popup.RepairButton.IsInteractable));
        Assert.True(Popup.TutorialUpgradeFinger.IsActive);

        Popup.ActionOnUpgrade();
        Popup.HandleOnTutorialDialogClosed(303);
        game.Advance(2);

        Assert.Equal((true, 850, 0), (Popup.TutorialSkipFinger.IsActive, CurrencyGold.Gold, Level.CurrentXp));
    }

    [Fact]
    public void A_worn_card_is_asked_about_once_and_a_locked_one_names_its_level()
    {
        Card(Sword).Health = 80;
        Menu.InitScreen(null);
        game.Advance(1);
        Assert.Equal(FeedbackScreen.AskForSkillRepair, OpenPopup);
        Tap(Scenes.FindByName("Cancel"));
        // Health is still 80 of 400, but the question was answered, so the test can go straight on
        // to card 1052. The player is at level 6, which keeps that card locked.
        Menu.InitScreen(null);

        Open(1052);

        Assert.Contains("level 8", Scenes.Find<UISkillProgress>().SkillCardDescription.Value);
    }

    [Fact]
    public void Every_card_has_a_caption_and_a_looping_clip_that_grows_with_its_stars()
    {
        Open(Sword);
        foreach (var skill in SkillCardController.Instance.GetAllSkillDatas().GroupBy(static card => card.SkillType))
        {
            var looks = new HashSet<string>();
            foreach (var card in skill)
            {
                Popup.Init(card);
                game.Advance();
                Assert.DoesNotContain("Video.", Popup.VideoDescriptionText.Value);
                var screen = Popup.VideoPlayer.Screen;
                var parts = screen.Object.GetAllInChildren<ClipTier>(includeInactive: true);
                // Add returns false for a look that is already in the set, so two star levels of a
                // skill may not show the same parts at the same scales. Inactive parts are
                // included, as being switched off is part of the look.
                Assert.True(
                    looks.Add(
                        string.Concat(parts.Select(static part => (part.Object.IsSelfActive, part.Object.LocalScale)))
                    )
                );
                // An epic skill's clip must still be playing after 5 seconds, so it may not stop
                // at its end before that.
                game.Advance(card.IsEpicSkill() ? 5 : 0.1);
                Assert.True(screen.IsPlaying, $"card {card.ID} has no clip");
            }
        }
    }

    [Fact]
    public void Only_the_chosen_potion_glows()
    {
        var menu = Engine.Content.Templates.GetRequired("PotionMenu").Create<UIPotionCardMenu>(parent: Menu.Object);
        for (int id = 0; id < 3; id++)
            menu.CreatePotionEntry(
                new Buff
                {
                    Id = id,
                    Title = "Button.Ok",
                    Description = "Button.Leave",
                }
            );
        var potions = menu.Object.GetAllInChildren<UIPotionSkillCard>().ToList();
        game.Advance();

        Tap(potions[0].Object);
        // The second choice must also switch off the glow of the first.
        Tap(potions[2].Object);

        Assert.Equal([false, false, true], potions.Select(static potion => potion.SelectedPotionCardFx.IsActive));
        Assert.Equal(("OK", "Leave"), (menu.PotionNameText.Value, menu.PotionDescriptionText.Value));
    }

    /// <summary>
    /// This is the game's own record, not a copy: what a test writes to it shows up in the menu.
    /// </summary>
    private static ActiveSkillData Card(int id) => SkillCardController.Instance.GetSkillDataById(id);

    private static string ShownAmount(int id) => Menu.GetSkillCard(id).Parts.SkillCardAmountText.Value;

    private void Open(int id) => Tap(Menu.GetSkillCard(id).Object);

    /// <summary>
    /// The default second is long enough for a popup to accept the next tap. Shorter waits are for
    /// tests of hasty taps and of moments in mid-animation.
    /// </summary>
    private void Tap(SceneObject widget, double wait = 1)
    {
        MenuWorld.Tap(widget, () => game.Advance());
        game.Advance(wait);
    }
}
