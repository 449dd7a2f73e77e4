/*
 * Drives the menus the way a player would: a test taps objects by path, lets simulated time pass
 * with Advance, then reads widgets and controllers to see what came of it. The MenuWorld held in a
 * field comes first, because the static Instance properties and MenuWorld.Find are used right
 * after it. xUnit constructs the class anew for each test case, so a theory row begins with its
 * own world, which Dispose ends. Time moves only by the explicit waits, so an assertion without an
 * Advance before it demands an immediate effect.
 */
namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class HomeTests : IDisposable
{
    private readonly MenuWorld world = new();

    /// <summary>
    /// Looks the controller up on each use instead of keeping it, so it is not touched before the
    /// world exists.
    /// </summary>
    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_play_panel_swaps_in_asks_for_a_code_and_goes_on_Escape()
    {
        var panel = MenuWorld.Find<UIGlobalAndFriendsPanel>();
        world.Tap("panelMain/Friends");
        world.Advance(1.2);
        // Join can be tapped only once the panel has come in, hence the wait after the tap on
        // Friends.
        world.Tap("PlayPanel/WithFriends/Join");
        Assert.True(panel.EnterRoomCode.IsActive);
        Assert.False(panel.CreateGameButton.IsInteractable);

        // only letters and digits, and at least five of them
        var confirm = panel.EnterRoomCode.Child("Confirm")!.GetRequired<Button>();
        // The rows build on each other, as the field keeps its text between them. The first loses
        // its hyphen and line break and leaves four characters, one too few; "2" makes it five;
        // the backspace takes it below the limit again.
        foreach (
            var (typed, text, isCode) in new[]
            {
                ("ab-c1\n", "abc1", false),
                ("2", "abc12", true),
                ("\b", "abc1", false),
            }
        )
        {
            foreach (char character in typed)
                World.Current.Input.TypeCharacter(character);
            world.Advance();
            Assert.Equal((text, isCode), (panel.JoinRoomCode.Value, confirm.IsInteractable));
        }
        // Fills the field directly. Confirm needs five characters, so finding it enabled after
        // Cancel and a second Join proves that the code was kept.
        panel.JoinRoomCode.Value = "abc12";
        world.Advance(0.5);
        world.Tap("CodeBox/Cancel");
        Assert.False(panel.EnterRoomCode.IsActive || Popups.IsBusy);
        world.Tap("PlayPanel/WithFriends/Join");
        Assert.True(confirm.IsInteractable);

        // The tile on the main panel answers to a tap only if Escape has brought that panel back,
        // so reaching the card menu is the proof.
        world.Press("Escape");
        world.Advance(1.2);
        world.Tap("panelMain/Tiles/Skills");
        Assert.Equal(GameScreen.SkillCardMenu, MenuWorld.Screen);
    }

    /// <summary>
    /// The two rows reach the cards by different questions: a worn card leads to one with a Repair
    /// button, an empty slot to one that is answered with Ok.
    /// </summary>
    [Theory]
    [InlineData(true, "Repair")]
    [InlineData(false, "Ok")]
    public void A_typed_code_outlasts_a_visit_to_the_cards(bool isWorn, string answer)
    {
        var skills = SkillCardController.Instance;
        var card = skills.GetCurrentSelectedSkillCards()[0];
        if (isWorn)
            card.Health = 1;
        else
            skills.RemoveSkillFromSelection(card);
        // Lets the question about missing equipment appear, which the row with the empty slot
        // depends on.
        Preferences.Set(UINotFullyEquiped.AskKey, true);
        var panel = MenuWorld.Find<UIGlobalAndFriendsPanel>();
        OpenPlayPanel();
        panel.JoinRoomCode.Value = "abc12";
        world.Tap("PlayPanel/WithFriends/Join");
        world.Advance(0.5);
        world.Tap("CodeBox/Confirm");
        world.Advance(0.5);

        world.Tap(answer);
        world.Advance(1);
        Assert.Equal(GameScreen.SkillCardMenu, MenuWorld.Screen);
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        world.Advance(1);
        OpenPlayPanel();

        // The code went in as "abc12" and is expected back in capitals, with the entry box open
        // without another tap on Join.
        Assert.Equal((true, "ABC12"), (panel.EnterRoomCode.IsActive, panel.JoinRoomCode.Value));

        void OpenPlayPanel()
        {
            world.Tap("panelMain/Friends");
            world.Advance(1.2);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_closed_play_panel_lies_outside_a_window_of_any_shape(bool isOpenWhenResized)
    {
        var title = MenuWorld.Find<UIGlobalAndFriendsPanel>().Object.Child("Title")!;
        // The window keeps its size from one pass to the next. In the closed case the panel
        // therefore opens and closes in the previous shape and is resized only afterwards; in the
        // open case the second Resize repeats the size already set.
        foreach (var size in new Vector2[] { new(1920, 1080), new(560, 1000), new(300, 2000) })
        {
            world.Tap("panelMain/Friends");
            world.Advance(1.2);
            if (isOpenWhenResized)
                World.Current.Input.Resize(size);
            world.Press("Escape");
            world.Advance(1.2);
            World.Current.Input.Resize(size);
            // Gives the new size a step to take effect before the title's corner is measured
            // against the new height.
            world.Advance();
            // the ribbon reaches beyond the panel
            Assert.True(Widgets.ToScreen(title.ToWorld(new Vector3(title.Rect.Max, 0))).Y > size.Y, $"{size}");
        }
    }

    [Fact]
    public void The_makers_message_slides_in_by_itself_and_out_by_its_tab_if_there_is_a_survey()
    {
        List<string> opened = [];
        // The message exists but is inactive at first: this search passes over it, while the one
        // below finds it by including inactive objects.
        Assert.Null(Scenes.Find<GuiDeveloperMessage>());
        // Collects addresses in a list, so that the tap on the survey can be checked without
        // opening a browser.
        WebLinks.Browser = address => opened.Add(address.AbsoluteUri);
        ServiceSettings.Current = new() { SurveyUrl = "https://survey.test/" };
        var message = MainUIController.Instance.PanelMain.GetInChildren<GuiDeveloperMessage>(includeInactive: true)!;

        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.LeagueTutorial;
        // Activating the message during the tutorial has no lasting effect: it is inactive again
        // as soon as the call returns.
        message.Object.SetActive(true);
        Assert.False(message.Object.IsActive);

        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.Finished;
        message.Object.SetActive(true);
        world.Advance(5);
        // The two X positions tell the states apart: -145 is slid in, 100 is put away by the tab.
        Assert.Equal(-145, message.RectTransform.At.X);
        world.Tap("DeveloperMessage/Survey");
        Assert.Equal([$"https://survey.test/?userlevel={Level.PlayerLevel}"], opened);

        world.Tap("DeveloperMessage/Tab");
        world.Advance(1);
        Assert.Equal(100, message.RectTransform.At.X);
    }

    [Theory]
    [InlineData("Home")]
    [InlineData("Shop")]
    public void The_map_zooms_out_when_the_play_panel_is_left_through_the_bar(string tab)
    {
        var land = MenuWorld.Find<UIRoadMapZoom>().RectTransform.Object;
        world.Tap("panelMain/Friends");
        world.Advance(1.2);
        // Without this check the last assertion would also pass if the map had never zoomed in.
        Assert.True(land.LocalScale.X > 1);

        world.Tap($"panelButtonBar/Tabs/{tab}");
        world.Advance(1);

        // The tolerance allows for a scale that an animation brings close to 1 but not exactly
        // onto it.
        Assert.Equal(1, land.LocalScale.X, 0.001f);
    }

    [Fact]
    public void The_offer_tile_and_the_shop_dot_follow_the_offer()
    {
        var tile = MenuWorld.Find<UIMainMenuShop>();
        var dot = MenuWorld.Find<UIButtonNotificationShop>().ImageNotifications[0];
        (bool, bool, bool) Shown() => (tile.ShopObject.IsActive, tile.IabOfferObject.IsActive, dot.IsEnabled);

        SpecialOfferController.CheckStarterPackageOffer(false);
        // Tile and dot are given a little over a second to notice a change of the offer; the same
        // wait follows its end.
        world.Advance(1.1);
        Assert.Equal((false, true, true), Shown());

        world.Tap("panelMain/Tiles/Offer");
        // Entering the shop puts the dot out at once, although the offer is still running.
        Assert.Equal((GameScreen.Shop, false), (MenuWorld.Screen, dot.IsEnabled));

        world.Press("Escape");
        SpecialOfferController.EndActiveSpecialOffer();
        world.Advance(1.1);
        Assert.Equal((true, false, false), Shown());
    }

    [Fact]
    public void The_cards_dot_tells_of_cards_that_the_player_has_got_and_not_yet_seen()
    {
        var dot = MenuWorld.Find<UIButtonNotificationSkills>().ImageNotifications[0];
        var card = SkillCardController.Instance.GetSkillDataById(1051);
        // Level 6 makes the card new, yet the dot stays off because the player owns no copy. The
        // state alone is not enough.
        Level.PlayerLevel = 6;
        world.Advance(1.1);
        Assert.Equal((ActiveSkillData.SkillState.IsNew, false), (card.State, dot.IsEnabled));

        SkillCardController.Instance.AddSkillCardToInventory(card.ID, 1, true);
        world.Advance(1.1);
        Assert.True(dot.IsEnabled);

        MainUIController.Instance.OpenScreen(GameScreen.SkillCardMenu);
        world.Advance(1);
        // Expects exactly one badge, on the card just added. A card without a badge object
        // compares as null and is filtered out.
        Assert.Equal(
            [card],
            MenuWorld
                .Find<UISkillCardMenu>()
                .Object.GetAllInChildren<UISkillCard>()
                .Where(static shown => shown.Parts.GoIsNewBadge?.IsActive == true)
                .Select(static shown => shown.GetActiveSkillData())
        );
        // The visit to the card menu counts as having seen the card, so the dot is off as soon as
        // the main screen opens.
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        Assert.False(dot.IsEnabled);
    }

    [Fact]
    public void Quests_are_collected_one_after_the_other_without_waiting()
    {
        // Takes only quests that pay gold, so that one balance can account for all the rewards.
        List<Quest> done =
        [
            .. QuestController
                .Instance.GetListOfOpenQuests()
                .Where(static quest => quest.RewardType == RewardType.Gold)
                .Take(3),
        ];
        done.ForEach(static quest => quest.QuestState = QuestState.Done);
        int gold = CurrencyGold.Gold;
        MainUIController.Instance.OpenScreen(GameScreen.Quest);
        world.Advance(2);
        // Reads the rows afresh on each call, as the list changes while rewards are collected.
        List<string> ShownFirst() =>
            [
                .. MenuWorld
                    .Find<UIQuestScreen>()
                    .QuestListContentObject.GetAllInChildren<UIQuestEntry>()
                    .Take(3)
                    .Select(static row => row.GetCurrentQuestId()),
            ];

        foreach (var quest in done)
        {
            // The row is looked up again for each quest. The callback lets time pass within the
            // tap, which the static Tap cannot do by itself.
            MenuWorld.Tap(Row(quest).IsDoneRewardedPanel.Child("Collect")!, () => world.Advance());
            world.Advance(0.8);
        }
        // the first two rewards have landed
        world.Advance(0.4);
        // The quests already count as rewarded here, but their rows still hold the first three
        // places. Only after the further second have they made way.
        Assert.Equal(done.Select(static quest => quest.ID), ShownFirst());
        Assert.All(done, static quest => Assert.Equal(QuestState.Rewarded, quest.QuestState));
        world.Advance(1);

        Assert.Equal(gold + done.Sum(static quest => quest.RewardValue), CurrencyGold.Gold);
        Assert.Empty(ShownFirst().Intersect(done.Select(static quest => quest.ID)));

        static UIQuestEntry Row(Quest quest) =>
            MenuWorld
                .Find<UIQuestScreen>()
                .QuestListContentObject.GetAllInChildren<UIQuestEntry>()
                .Single(row => row.CurrentQuest == quest);
    }

    [Theory]
    [InlineData(0, true, "Both of your card slots are empty. No hero leads your army.")]
    [InlineData(1, false, "One of your card slots is empty.")]
    [InlineData(2, true, "No hero leads your army.")]
    public void Before_a_battle_the_player_hears_what_is_missing(int cards, bool isHeroMissing, string text)
    {
        var skills = SkillCardController.Instance;
        // An ID of 0 stands for an empty slot. The list is fixed before cards are removed, so the
        // removals can't disturb the query.
        var equipped = skills.GetCurrentSelectedSkillCards().Where(static card => card.ID != 0).ToList();
        // Keeps the first cards and removes the rest: with 0 both slots become empty, with 1 only
        // the second, with 2 none.
        equipped.Skip(cards).ToList().ForEach(skills.RemoveSkillFromSelection);
        if (!isHeroMissing)
            Player.Instance.CurrentNation.SetCurrentHeroById(Hero.HeroIds.Vikings_Nurgrim);
        Preferences.Set(UINotFullyEquiped.AskKey, true);

        MainUIController.Instance.CheckAndStartBattle("", false);
        world.Advance(0.5);

        Assert.Equal(text, MenuWorld.Find<UINotFullyEquiped>().DescriptionText.Value);
    }

    [Fact]
    public void Who_failed_to_enter_without_a_hero_is_told_only_of_a_slot_that_is_empty_since()
    {
        Preferences.Set(UINotFullyEquiped.AskKey, true);
        // The first attempt skips the question although no hero leads the army, and fails because
        // this world has no server to connect to.
        MainUIController.Instance.CheckAndStartBattle("", doNotAskForEquipAgain: true);
        Assert.Equal(FeedbackScreen.ConnectionLost, TryAgain());

        var skills = SkillCardController.Instance;
        skills.RemoveSkillFromSelection(skills.GetCurrentSelectedSkillCards()[0]);
        // The missing hero is no longer news after the first attempt, but the slot emptied just
        // now is, so the question comes before any connection.
        Assert.Equal(FeedbackScreen.NotFullyEquiped, TryAgain());

        // Closes the popup that the previous attempt left, tries again with questions allowed, and
        // returns the popup that this attempt ends in.
        FeedbackScreen TryAgain()
        {
            world.Advance(1);
            Popups.CloseFeedbackScreen();
            MainUIController.Instance.CheckAndStartBattle("", doNotAskForEquipAgain: false);
            world.Advance(1);
            return Popups.CurrentFeedbackScreen;
        }
    }

    [Fact]
    public void A_new_level_is_celebrated_after_the_popup_that_was_loading_when_it_was_reached()
    {
        Preferences.Set("PlayerLevel", 2);
        Popups.OpenFeedbackScreen(FeedbackScreen.ExitGame);
        // No time passes between opening the popup and the new level, so the popup is still
        // loading when the level is reached.
        Level.LevelUp();
        world.Advance(1);
        Assert.Equal(FeedbackScreen.ExitGame, Popups.CurrentFeedbackScreen);

        Popups.CloseFeedbackScreen();
        world.Advance(1);
        Assert.Equal(FeedbackScreen.LevelUpUnlock, Popups.CurrentFeedbackScreen);
        Popups.CloseFeedbackScreen();
        world.Advance(1);
        // The celebration must come once only; a second one in the queue would keep the popups
        // busy.
        Assert.False(Popups.IsBusy);
    }

    [Fact]
    public void A_new_level_deals_what_it_unlocks()
    {
        Preferences.Set("PlayerLevel", 2);
        Level.LevelUp();
        world.Advance(3);

        var popup = MenuWorld.Find<UIFeedbackLevelUpUnlocks>();
        Assert.Equal("3", popup.LevelText.Value);
        // The comparison includes the order of the tiles. Those without an active face are left
        // out, since they show nothing to the player.
        Assert.Equal(
            ["Young Dragon", "Nurgrim", "Mjoelnar", "Bjoern"],
            popup
                .Unlocks.GetAllInChildren<UnlockTile>()
                .Where(static tile => tile.Face.IsActive)
                .Select(static tile => tile.Title.Value)
        );

        // the first hero makes an entrance before his lesson
        TutorialController.Instance.HasPlayedHeroTutorial = false;
        world.Tap("goWindow/Continue");
        // Both effects are due within the tap itself: the popup is gone and the hero screen is
        // open before any time passes.
        Assert.Equal((false, GameScreen.Hero), (Popups.IsBusy, MenuWorld.Screen));
        Assert.True(CutsceneController.Instance.PanelCutceneHero!.IsActive);
    }

    [Fact]
    public void The_announcer_closes_when_its_offer_ends()
    {
        SpecialOfferController.TriggerStarterPackageOffer();
        world.Advance(1.1);
        Assert.True(MenuWorld.Find<UISpecialOfferAnouncer>().OfferEntry.Object.IsActive);

        SpecialOfferController.EndActiveSpecialOffer();
        world.Advance(1.1);
        // Nobody closes the announcer here; the end of the offer alone must do it.
        Assert.False(Popups.IsBusy);
    }

    [Fact]
    public void The_announcer_ignores_the_second_press_of_a_double_click_and_closes_for_a_purchase()
    {
        SpecialOfferController.TriggerStarterPackageOffer();
        // Just long enough for the announcer to exist, so the first press comes as early as the
        // second half of a double click would.
        world.Advance(0.16);
        var buy = MenuWorld.Find<UISpecialOfferAnouncer>().OfferEntry.BuyButton;

        buy.Press();
        world.Advance(1);
        Assert.Equal(FeedbackScreen.SpecialOffer, Popups.CurrentFeedbackScreen);

        // The same button works a second later, which shows that only the early press was ignored.
        buy.Press();
        world.Advance(1);
        Assert.Equal(FeedbackScreen.ShopPurchaseSuccess, Popups.CurrentFeedbackScreen);
    }

    [Fact]
    public void A_heros_offer_charges_the_price_that_it_shows()
    {
        CurrencyRuby.SetRubies(500);
        SpecialOfferController.ActiveSpecialOffer = new SpecialOffer
        {
            Type = SpecialOfferType.Hero,
            EndTime = TimeController.GetServerOrLocalUtcTime().AddHours(1),
            Reward = new Reward(RewardType.IabItem, 1, "marchwyn.pack.bjoern"),
            Currency = Balancing.Instance.HeroOfferFixedDiscount,
        };
        Popups.OpenFeedbackScreen(FeedbackScreen.SpecialOffer);
        world.Advance(1);
        var announcer = MenuWorld.Find<UISpecialOfferAnouncer>();
        // Fails unless there is exactly one entry, then hands it over.
        var entry = Assert.Single(announcer.Object.GetAllInChildren<UIShopEntryOffer>());
        string shown = entry.Parts.TextItemPrice.Value;

        entry.BuyButton.Press();

        // Compares the price with what was really deducted: if the entry shows 120, 380 of the 500
        // rubies must be left. The purchase also ends the offer.
        Assert.Equal((shown, false), ($"{500 - CurrencyRuby.Rubies}", SpecialOfferController.IsSpecialOfferActive));
    }

    /// <summary>
    /// A lack of 300 gold is covered by a pack of 1100. No pack covers a million, so the popup then
    /// only points to the shop and the gold stays as it was.
    /// </summary>
    [Theory]
    [InlineData(RewardType.Gold, 300, 1100)]
    [InlineData(RewardType.Gold, 1_000_000, 0)]
    [InlineData(RewardType.Globes, 1_000_000, 0)]
    public void A_short_wallet_is_offered_the_pack_that_covers_it(RewardType currency, int missing, int offeredGold)
    {
        int gold = CurrencyGold.Gold;
        Popups.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, new Reward(currency, missing, ""));
        world.Advance(1);

        bool hasOffer = MenuWorld.Find<UINotEnoughCurrency>().EntryGold.Object.IsActive;
        world.Tap(hasOffer ? "GoldEntry/Buy" : "goWindow/Content/Shop");
        world.Advance(1);

        Assert.Equal((GameScreen.Shop, gold + offeredGold), (MenuWorld.Screen, CurrencyGold.Gold));
        // The popup for a purchase may appear only where a pack was bought, although both ways end
        // in the shop.
        Assert.Equal(hasOffer, Popups.IsIabFeedbackActive());
    }

    [Fact]
    public void A_repair_leads_to_the_card_menu()
    {
        var cards = SkillCardController.Instance;
        // Restoring the health opens the menu by itself, without a tap or a wait.
        cards.SetSkillHealthToMaxValue(cards.GetCurrentSelectedSkillCards()[0]);

        Assert.Equal(GameScreen.SkillCardMenu, MenuWorld.Screen);
    }

    [Fact]
    public void The_control_under_the_pointer_is_hovered()
    {
        var play = MainUIController.Instance.PanelMain.Child("Play")!.GetRequired<Button>(); // the main screen has it
        World.Current.Input.MovePointer(Widgets.ToScreen(UICenterOnChild.GetWidgetWorldPoint(play.Rect)));
        world.Advance();
        Assert.True(play.IsHovered);

        // A point by the corner of the window, away from the button, must end the hover again.
        World.Current.Input.MovePointer(Vector2.One);
        world.Advance();
        Assert.False(play.IsHovered);
    }
}
