namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.UI;
using Xunit;

public sealed class HomeTests : IDisposable
{
    private readonly MenuWorld world = new();

    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_play_panel_swaps_in_asks_for_a_code_and_goes_on_Escape()
    {
        var panel = MenuWorld.Find<UIGlobalAndFriendsPanel>();
        world.Tap("panelMain/Friends");
        world.Advance(1.2);
        world.Tap("PlayPanel/WithFriends/Join");
        Assert.True(panel.EnterRoomCode.IsActive);
        Assert.False(panel.CreateGameButton.IsInteractable);

        // an empty code starts nothing
        world.Advance(0.5);
        world.Tap("CodeBox/Confirm");
        Assert.False(panel.EnterRoomCode.IsActive || Popups.IsBusy);

        world.Press("Escape");
        world.Advance(1.2);
        world.Tap("panelMain/Tiles/Skills");
        Assert.Equal(GameScreen.SkillCardMenu, MenuWorld.Screen);
    }

    [Fact]
    public void The_offer_tile_and_the_shop_dot_follow_the_offer()
    {
        var tile = MenuWorld.Find<UIMainMenuShop>();
        var dot = MenuWorld.Find<UIButtonNotificationShop>().ImageNotifications[0];
        (bool, bool, bool) Shown() => (tile.ShopObject.IsActive, tile.IabOfferObject.IsActive, dot.IsEnabled);

        SpecialOfferController.CheckStarterPackageOffer(false);
        world.Advance(1.1);
        Assert.Equal((false, true, true), Shown());

        world.Tap("panelMain/Tiles/Offer");
        Assert.Equal((GameScreen.Shop, false), (MenuWorld.Screen, dot.IsEnabled));

        world.Press("Escape");
        SpecialOfferController.EndActiveSpecialOffer();
        world.Advance(1.1);
        Assert.Equal((true, false, false), Shown());
    }

    [Fact]
    public void A_new_level_deals_what_it_unlocks()
    {
        Preferences.Set("PlayerLevel", 2);
        Level.LevelUp();
        world.Advance(3);

        var popup = MenuWorld.Find<UIFeedbackLevelUpUnlocks>();
        Assert.Equal("3", popup.LevelText.Value);
        Assert.Equal(
            ["Young Dragon", "Nurgrim", "Mjoelnar", "Bjoern"],
            popup
                .Unlocks.GetAllInChildren<UnlockTile>()
                .Where(static tile => tile.Face.IsActive)
                .Select(static tile => tile.Title.Value)
        );
        world.Tap("goWindow/Continue");
        Assert.False(Popups.IsBusy);
    }

    [Fact]
    public void The_announcer_closes_when_its_offer_ends()
    {
        SpecialOfferController.TriggerStarterPackageOffer();
        world.Advance(1.1);
        Assert.True(MenuWorld.Find<UISpecialOfferAnouncer>().OfferEntry.Object.IsActive);

        SpecialOfferController.EndActiveSpecialOffer();
        world.Advance(1.1);
        Assert.False(Popups.IsBusy);
    }

    [Theory]
    [InlineData(RewardType.Gold, 300, 1100)]
    [InlineData(RewardType.Gold, 1_000_000, 0)]
    [InlineData(RewardType.Rubies, 5, 0)]
    public void A_short_wallet_is_offered_the_pack_that_covers_it(RewardType currency, int missing, int offeredGold)
    {
        int gold = CurrencyGold.Gold;
        Popups.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, new Reward(currency, missing, ""));
        world.Advance(1);

        bool hasOffer = MenuWorld.Find<UINotEnoughCurrency>().EntryGold.Object.IsActive;
        world.Tap(hasOffer ? "GoldEntry/Buy" : "goWindow/Content/Shop");
        world.Advance(1);

        Assert.Equal((GameScreen.Shop, gold + offeredGold), (MenuWorld.Screen, CurrencyGold.Gold));
        Assert.Equal(hasOffer, Popups.IsIabFeedbackActive());
    }

    [Fact]
    public void A_repair_leads_to_the_card_menu()
    {
        var cards = SkillCardController.Instance;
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

        World.Current.Input.MovePointer(Vector2.One);
        world.Advance();
        Assert.False(play.IsHovered);
    }
}
