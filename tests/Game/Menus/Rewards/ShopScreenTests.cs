namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tests.Game.Rewards;
using Marchwyn.UI;
using Xunit;

public sealed class ShopScreenTests : RewardScreenFixture
{
    [Theory]
    [InlineData("marchwyn.goldpack.small", 250, -5, 0)]
    [InlineData("marchwyn.manapack.small", 0, -9, 5)]
    [InlineData("marchwyn.pack.nurgrim", 0, -80, 0)]
    public void Two_quick_presses_buy_once(string productId, int gold, int rubies, int globes)
    {
        CurrencyRuby.SetRubies(200);
        var before = Belongings.Now;
        var landed = new List<RewardType>();
        UIPathTween.OnPathTweenCompleted += landed.Add;

        Buy(productId);

        Assert.Equal(before.Plus(gold, rubies, globes), Belongings.Now);
        Assert.Equal(FeedbackScreen.ShopPurchaseSuccess, Popup);
        Assert.Equal($"{CurrencyRuby.Rubies}", Shown<UIRubies>()[0].TextCurrency.Value);
        Assert.Equal(productId != "marchwyn.pack.nurgrim", Entry(productId).BuyButton.Object.IsActive);
        Menu.Advance(1);
        Assert.Equal(gold > 0 ? [RewardType.Gold] : [], landed);
    }

    [Fact]
    public void A_counter_shows_a_large_balance_to_the_last_coin()
    {
        CurrencyGold.SetGold(2_000_000_000);
        CurrencyGold.AddGold(1101);
        Menu.Advance(1);

        Assert.Equal("2000001101", Shown<UIGold>()[0].TextCurrency.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_counter_is_straight_again_after_it_lacked_rubies_while_some_arrived(bool arriveFirst)
    {
        Action[] motions =
        [
            static () => CurrencyRuby.HasEnoughRubies(int.MaxValue, withDelegate: true),
            static () => CurrencyRuby.AddRubies(1),
        ];
        motions[arriveFirst ? 1 : 0]();
        Menu.Advance(0.12);
        motions[arriveFirst ? 0 : 1]();
        Menu.Advance(1);

        var counter = Shown<UIRubies>()[0].Object;
        Assert.Equal(
            (Vector3.One, Vector3.Zero, Vector3.One),
            (counter.LocalScale, counter.LocalAngles, counter.Child("Icon")!.LocalScale)
        );
    }

    [Fact]
    public void The_plus_beside_the_gold_leads_to_the_gold_packs()
    {
        Menu.Tap("panelTopBar/Counters/Gold/More");
        Menu.Until(GameScreen.Shop);
        Menu.Advance(2);

        // a press where the pack is shown buys it
        Tap(Entry("marchwyn.goldpack.small").BuyButton);
        Menu.Advance(1);
        Assert.Equal(FeedbackScreen.ShopPurchaseSuccess, Popup);
    }

    [Fact]
    public void The_main_screens_tile_leads_to_the_top_of_the_shop_wherever_it_was_left()
    {
        Menu.Tap("panelTopBar/Counters/Gold/More");
        Menu.Until(GameScreen.Shop);
        Menu.Advance(2);
        var view = Shown<UIShop>().Single().View;
        Assert.InRange(view.NormalizedPosition.Y, 0.1f, 1);

        Open(GameScreen.MainScreen);
        Menu.Tap("panelMain/Tiles/Offer/ShopFace");
        Menu.Until(GameScreen.Shop);
        Menu.Advance(2);

        Assert.Equal(0, view.NormalizedPosition.Y, 0.01f);
    }

    [Fact]
    public void A_purchase_leaves_the_shop_where_it_was_scrolled_to()
    {
        CurrencyRuby.SetRubies(200);
        Menu.Tap("panelTopBar/Counters/Gold/More");
        Menu.Until(GameScreen.Shop);
        Menu.Advance(2);
        var view = Shown<UIShop>().Single().View;
        float position = view.NormalizedPosition.Y;
        Assert.InRange(position, 0.1f, 1);

        Tap(Entry("marchwyn.goldpack.small").BuyButton);
        Menu.Advance(1);

        Assert.Equal(FeedbackScreen.ShopPurchaseSuccess, Popup);
        Assert.Equal(position, view.NormalizedPosition.Y, 0.01f);
    }

    [Fact]
    public void A_bought_chest_opens_and_closes_back_to_the_shop()
    {
        CurrencyGold.SetGold(1000);
        var before = Belongings.Now;

        Buy("marchwyn.chest.bronze");
        var expected = before.Plus(gold: -450).Plus(ChestController.Instance.OpeningContent);
        var opening = Shown<UIOpenChest>().Single();
        for (int i = 0; i < 40 && MenuWorld.Screen == GameScreen.OpenChest; i++)
            Tap(opening);
        // a tap too many lands on the button that bought it
        Tap(Entry("marchwyn.chest.bronze").BuyButton);

        Assert.Equal((GameScreen.Shop, expected), (MenuWorld.Screen, Belongings.Now));
    }

    [Fact]
    public void A_price_is_red_while_its_own_wallet_is_short()
    {
        CurrencyGold.SetGold(450);
        CurrencyRuby.SetRubies(0);
        Open(GameScreen.Shop);
        string[] products = ["marchwyn.chest.bronze", "marchwyn.goldpack.small", "marchwyn.manapack.small"];
        Assert.Equal([true, false, false], products.Select(IsAffordable));

        CurrencyRuby.AddRubies(5);
        CurrencyGold.RemoveGold(1, SinkType.Promo);

        Assert.Equal([false, true, false], products.Select(IsAffordable));
        Assert.Equal(
            IABController.Instance.DefaultIABItems.Count(static item =>
                item.IabCategory is not (Enums.IABCategory.Offer or Enums.IABCategory.Special)
            ),
            Shown<UIShopEntry>().Count
        );

        static bool IsAffordable(string id) => Entry(id).Parts.TextItemPrice.Color == PriceLabel.GetColor(true);
    }

    [Fact]
    public void Every_heros_offer_has_an_entry_and_an_unknown_one_gives_way_to_the_news()
    {
        var heroes = IABController.Instance.GetInAppProductListOfIabCategory(Enums.IABCategory.Heroes);
        foreach (string id in heroes.Select(static item => item.ProductID).Prepend("marchwyn.pack.nobody"))
        {
            SpecialOfferController.ActiveSpecialOffer = new SpecialOffer
            {
                Type = SpecialOfferType.Hero,
                EndTime = TimeController.GetServerOrLocalUtcTime().AddHours(1),
                Reward = new Reward(RewardType.IabItem, 1, id),
            };
            MainUIController.Instance.OpenScreen(GameScreen.Shop);
            var offers = Shown<UIShop>().Single().GoOfferContent.GetAllInChildren<UIShopEntry>();
            Assert.Equal(
                id.EndsWith("nobody") ? [] : [id],
                offers.Select(static entry => entry.Parts.TextItemName.Term)
            );
        }

        SpecialOfferController.EndActiveSpecialOffer();

        Assert.True(Shown<UIShop>().Single().GoNewsContent.IsActive);
    }

    [Fact]
    public void A_hero_whose_rental_has_ended_costs_the_offers_price()
    {
        var nation = Player.Instance.CurrentNation;
        CurrencyRuby.SetRubies(60);
        nation.SetCurrentHeroById(Hero.HeroIds.Vikings_Nurgrim);
        nation.HeroTimer.DurationInMinutes = 0;
        nation.HeroTimer.UpdateTimer();
        Open(GameScreen.Hero);
        Assert.Equal("50", Shown<UIHeroSkillSummonDetails>().Single().HeroBuyPermanentRubyCostText.Value);
        Open(GameScreen.Shop);
        var entry = Assert.Single(Shown<UIShop>().Single().GoOfferContent.GetAllInChildren<UIShopEntry>());
        Assert.Equal(("50", "-37%"), (entry.Parts.TextItemPrice.Value, entry.Parts.TextSticker.Value));

        Tap(entry.BuyButton);

        Assert.Equal((10, true), (CurrencyRuby.Rubies, nation.GetAllHeroes()[0].IapUnlocked));
        Assert.False(SpecialOfferController.IsSpecialOfferActive);
    }

    [Theory]
    [InlineData("ForGold", 500, 2, "goldToGlobes", "Gold GRIND 2500")]
    [InlineData("ForRubies", 3000, 0, "rubiesToGlobes", "Rubies PREMIUM 2")]
    public void The_exchange_sells_a_globe_and_closes_when_the_player_is_short(
        string button,
        int gold,
        int rubies,
        string trade,
        string price
    )
    {
        var sink = new RecordingSink();
        CurrencyGold.SetGold(3000);
        CurrencyRuby.SetRubies(2);
        var expected = Belongings.Now.Plus(globes: 1) with { Gold = gold, Rubies = rubies };
        UIFeedbackController.Instance.OpenFeedbackScreen(
            FeedbackScreen.ExchangeToMana,
            new Reward(RewardType.Globes, 5, "")
        );
        Menu.Advance(1);
        var exchange = Shown<UIExchangeToMana>().Single();
        Assert.Equal(("5", false), (exchange.TargetManaValueText.Value, exchange.NormalManaPanel.IsActive));

        Tap(exchange, button, times: 2);
        Menu.Advance(1);
        Assert.Equal((expected, FeedbackScreen.ExchangeToMana), (Belongings.Now, Popup));

        Tap(exchange, button);
        Menu.Advance(1);
        Assert.Equal((expected, FeedbackScreen.NotEnoughCurrencyOffer), (Belongings.Now, Popup));
        Assert.Equal(
            [$"exchange:{trade} {trade}Exchange TRADE GlobesShop: Globes PREMIUM 1 for {price}"],
            sink.Transactions
        );
    }

    private static UIShopEntry Entry(string productId) =>
        Shown<UIShopEntry>().First(entry => entry.Parts.TextItemName.Term == productId);

    private void Buy(string productId)
    {
        Open(GameScreen.Shop);
        var entry = Entry(productId);
        var view = entry.GetInParents<ScrollView>();
        Assert.NotNull(view);
        view.ScrollTo(entry.Object.Rect, isSmooth: false);
        Menu.Advance();
        Tap(entry.BuyButton, times: 2);
        Menu.Advance(1);
    }
}
