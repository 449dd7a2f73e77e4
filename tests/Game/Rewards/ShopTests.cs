/*
 * Checks how shop items turn into goods: the parsing of item descriptions, purchases with rubies,
 * with money or with a video, offers that run out, and packs that contain packs. Several tests
 * take a Belongings snapshot, buy through the shared shop instance and compare the snapshot plus
 * the expected gains with what the player has afterwards. RecordingSink shows what was reported
 * about the purchase. The store and video services at the end answer under the test's control and
 * must be assigned before the purchase that needs them.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Brackwell.Sound;
using Marchwyn.Core;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class ShopTests : IDisposable
{
    private const string HeroPack = "marchwyn.pack.nurgrim";

    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so each row of a theory starts
    /// from its own saved game.
    /// </summary>
    private readonly SavedGame game = new();

    /// <summary>
    /// Evaluated at each use, so after a restart the tests reach whichever instance is current
    /// then.
    /// </summary>
    private static IABController Shop => IABController.Instance;
    private static Hero Nurgrim => Player.Instance.CurrentNation.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A number counts when it stands directly before its word, and the word's case matters: "100
    /// gold" and "Gold 100" give nothing. A repeated currency keeps its first amount, so 10 and 20
    /// Gold give 10, while a repeated skill is listed twice. "x Skill" has no number and is
    /// dropped. Before Hero the number is an id, and before Pack the text is a product id.
    /// </summary>
    [Theory]
    [InlineData("500 Gold, 20 Rubies, 1010 Skill, x Skill,1010 Skill", "500 20 [1010,1010] [] []")]
    [InlineData("10 Gold 20 Gold", "10 0 [] [] []")]
    [InlineData("Gold 100 gold, many Rubies", "0 0 [] [] []")]
    [InlineData("100 Hero marchwyn.pack.a Pack", "0 0 [] [100] [marchwyn.pack.a]")]
    public void A_description_lists_what_is_granted(string description, string expected)
    {
        var result = new IabResult(new IABItem { Description = description });

        Assert.Equal(
            expected,
            $"{result.Gold} {result.Rubies} [{string.Join(',', result.SkillIds)}] "
                + $"[{string.Join(',', result.HeroIds)}] [{string.Join(',', result.Packs)}]"
        );
    }

    /// <summary>
    /// The list has its own order, whatever the order in the description. Mana is shown as Globes,
    /// ids become names, and hero 9 is left out without an error.
    /// </summary>
    [Fact]
    public void A_grant_is_described_in_the_players_language()
    {
        var item = new IABItem { Description = "9 Hero 1050 Skill 1051 Skill 100 Hero 3 XP 2 Mana 500 Gold" };

        var content = new IabResult(item).GetLocalizedContentList();

        Assert.Equal(
            "Gold: 500 Gold; Mana: 2 Globes; XP: 3 XP; Skills: Short Sword, Broadsword; Heroes: Nurgrim",
            string.Join("; ", content.Select(static entry => $"{entry.Key}: {string.Join(", ", entry.Value)}"))
        );
    }

    /// <summary>
    /// The second part of the id decides. Ruby packs are also found in capitals, but "Chest" with a
    /// capital is Unknown, as is an id without a second part.
    /// </summary>
    [Theory]
    [InlineData("marchwyn.rubies.1", Enums.IABCategory.Rubypack)]
    [InlineData("marchwyn.RUBYPACK.1", Enums.IABCategory.Rubypack)]
    [InlineData("marchwyn.chest.1", Enums.IABCategory.Chest)]
    [InlineData("marchwyn.Chest.1", Enums.IABCategory.Unknown)]
    [InlineData("marchwyn", Enums.IABCategory.Unknown)]
    public void A_product_id_names_its_category(string id, Enums.IABCategory category) =>
        Assert.Equal(category, IABController.GetProductIDCategory(id));

    /// <summary>
    /// Both purchases must leave the belongings untouched. For 700 gold the medium pack is offered,
    /// and for 10001 the answer is null because no pack reaches that amount.
    /// </summary>
    [Fact]
    public void A_player_who_is_short_pays_nothing_and_is_offered_the_first_pack_that_is_enough()
    {
        var before = Belongings.Now;

        Shop.Purchase("marchwyn.goldpack.huge");
        Shop.PurchasePromoItem("marchwyn.pack.nobody", RewardType.Rubies, 1);

        Assert.Equal(before, Belongings.Now);
        Assert.Equal("marchwyn.goldpack.medium", Shop.GetIabItemOffer(new Reward(RewardType.Gold, 700, ""))?.ProductID);
        Assert.Null(Shop.GetIabItemOffer(new Reward(RewardType.Gold, 10001, "")));
    }

    [Fact]
    public void The_starter_offer_runs_across_a_restart_until_it_is_bought()
    {
        SpecialOfferController.CheckStarterPackageOffer(show: false);
        // The offer lasts six hours of clock time, restart included, so coming back 30 seconds
        // before that leaves exactly 30.
        game.Restart(TimeSpan.FromHours(6) - TimeSpan.FromSeconds(30));
        Assert.Equal(30, SpecialOfferController.ActiveSpecialOffer.TimeLeft.TotalSeconds);
        var (before, sink) = (Belongings.Now, new RecordingSink());

        Shop.Purchase("marchwyn.goldpack.small");
        Assert.True(SpecialOfferController.HasSpecialOffer());
        // Drops what the small pack reported, so that Single finds just the starter purchase
        // below.
        sink.Events.Clear();
        Shop.Purchase(IABController.StarterOfferId);

        Assert.Equal(
            """{"virtualCurrencies":[{"name":"Ruby","type":"PREMIUM","amount":20}]}""",
            sink.Single("transaction")["productsSpent"]?.ToText()
        );
        game.Restart();
        // Compared after a second restart, so the goods must have been saved. Of the 25 rubies the
        // starter offer took 20, which leaves 5 for the small pack.
        Assert.Equal(
            before.Plus(gold: 750, rubies: -25, globes: 5, cards: 3 * SkillCardSet.OneStarCards.Count()),
            Belongings.Now
        );
        Assert.False(SpecialOfferController.IsSpecialOfferActive);
        Assert.Equal(750, Shop.InappStatistic.GoldPurchased);
    }

    /// <summary>
    /// The offer opens when a rental ends and closes either after six hours or on purchase, which
    /// gives the four updates checked at the end. One sale takes 500 rubies to 450; the repeated
    /// promo purchase and the one after the restart must cost nothing more.
    /// </summary>
    [Fact]
    public void A_hero_whose_rental_ends_is_offered_for_a_while_and_sold_once()
    {
        var updates = new List<(bool, string)>();
        SpecialOfferController.OnSpecialOfferUpdated += (isActive, id) => updates.Add((isActive, id));
        CurrencyRuby.SetRubies(500);
        RentUntilTheEnd();
        Pass(TimeSpan.FromHours(6));
        RentUntilTheEnd();
        var offer = SpecialOfferController.ActiveSpecialOffer;
        Assert.Equal(100, offer.GetHeroId());
        var sink = new RecordingSink();

        Shop.PurchasePromoItem(offer.GetProductId(), offer.GetCurrency(), offer.GetPrice());
        Shop.PurchasePromoItem(offer.GetProductId(), offer.GetCurrency(), offer.GetPrice());
        Assert.Equal(
            [$"promo:Nurgrim Nurgrim PURCHASE Shop: {HeroPack} Heroes 1 for Rubies PREMIUM 50"],
            sink.Transactions
        );
        game.Restart();
        Shop.Purchase(HeroPack);

        Assert.Equal([(true, HeroPack), (false, HeroPack), (true, HeroPack), (false, HeroPack)], updates);
        Assert.Equal((450, true, true), (CurrencyRuby.Rubies, Nurgrim.IapUnlocked, Shop.IsOwningPackage(HeroPack)));
    }

    /// <summary>
    /// Pack a names itself and pack b, and b names a again, so without a check for packs already
    /// granted the unpacking would not end.
    /// </summary>
    [Fact]
    public void Packs_that_contain_each_other_are_granted_once_and_never_unlock_the_none_hero()
    {
        AddItem(
            "marchwyn.pack.a",
            IABItem.ExchangeType,
            "1 Gold, marchwyn.pack.a Pack, marchwyn.pack.b Pack, 199 Hero"
        );
        AddItem("marchwyn.pack.b", IABItem.ExchangeType, "1 Mana, marchwyn.pack.a Pack, 100 Hero");
        // Nurgrim belongs to another nation than the current one, so the unlock has to reach
        // beyond the nation being played.
        Player.Instance.SwitchNation(Enums.NationType.Romans);
        var (before, sink) = (Belongings.Now, new RecordingSink());

        // The reward's amount is 3, yet the pack is granted once: 1 gold and 1 globe.
        Player.Instance.AddReward(new Reward(RewardType.IabItem, 3, "marchwyn.pack.a"));

        Assert.Equal(before.Plus(gold: 1, globes: 1), Belongings.Now);
        Assert.True(Player.Instance.GetNationHeroByID(Hero.HeroIds.Vikings_Nurgrim)?.IapUnlocked);
        Assert.DoesNotContain(Player.Instance.Nations, static nation => nation.NoneHero.IapUnlocked);
        // The nested pack is not reported by itself; one transaction names the outer one.
        Assert.Equal(
            ["gift:marchwyn.pack.a marchwyn.pack.a TRADE giftPanel: marchwyn.pack.a Pack 1 for Gold GRIND 0"],
            sink.Transactions
        );
    }

    [Fact]
    public void An_item_for_money_needs_a_store_and_is_restored_without_its_currency()
    {
        const string Id = "marchwyn.pack.lasting";
        AddItem(Id, "non-consumable", "1 Gold");
        var before = Belongings.Now;
        // Without a store the purchase fails and grants nothing.
        Shop.Purchase(Id);
        Assert.Equal((before, false), (Belongings.Now, Shop.WasLastPurchaseSuccessful()));

        IABController.Store = new PayingStore();
        Shop.Purchase(Id);
        Shop.ApplyItem(Id, isRestore: true, shouldBeTracked: false, showResultScreen: false);

        // The store's description, 70 Gold and 2 Mana, replaces the item's own 1 Gold. The restore
        // leaves out the gold but grants the mana again: 70 + 0 gold and 2 + 2 globes.
        Assert.Equal(before.Plus(gold: 70, globes: 4), Belongings.Now);
        Assert.True(Shop.IsOwningPackage(Id));
    }

    /// <summary>
    /// True is a video watched to its end, false one that was closed early, and null one that
    /// failed to open. The sound and the overlay must recover in each case, or the shop would stay
    /// silent and blocked.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [InlineData(null)] // it fails to open
    public void The_sound_returns_however_a_video_ends_and_only_a_finished_one_rewards(bool? isFinished)
    {
        // Before a video service is assigned, nothing can be shown.
        Assert.False(AdsController.Instance.ShowRewardedAd());
        var (videos, rewards) = (new ManualVideos(), new List<IABController.VideoType>());
        var audio = Assert.IsType<AudioController>(AudioLocator.GetAudio());
        AdsController.Service = videos;
        IABController.OnVideoRewardAvailable += rewards.Add;
        MainUIController.Instance.CurrentGameScreen = GameScreen.Shop;
        Shop.PurchaseWithVideoAd(IABController.VideoType.AdChest);
        Assert.True(audio.IsMuted);

        videos.End?.Invoke(isFinished);

        Assert.Equal((false, false), (audio.IsMuted, MainUIController.Instance.VideoColliderOverlay.IsActive));
        Assert.Equal(isFinished == true ? [IABController.VideoType.AdChest] : [], rewards);
    }

    /// <summary>
    /// The title repeats the id, so the names in reported transactions can be told from the id
    /// alone.
    /// </summary>
    private static void AddItem(string id, string type, string description) =>
        Shop.DefaultIABItems.Add(
            new IABItem
            {
                ProductID = id,
                IabCategory = Enums.IABCategory.Pack,
                Title = id,
                Type = type,
                Description = description,
            }
        );

    /// <summary>
    /// Leaves the main screen before the time passes and opens it again afterwards, so that the end
    /// of the rental is noticed on arrival there.
    /// </summary>
    private void RentUntilTheEnd()
    {
        Player.Instance.CurrentNation.SetCurrentHero(Nurgrim);
        MainUIController.Instance.OpenScreen(GameScreen.Settings);
        Pass(TimeSpan.FromDays(7));
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    /// <summary>
    /// Moves the clock first and then runs the game for a moment, because the jump has no effect
    /// until the game updates.
    /// </summary>
    private void Pass(TimeSpan time)
    {
        game.Clock.Advance(time);
        game.Advance(1.5);
    }

    private sealed class PayingStore : IStoreService
    {
        public bool IsAvailable => true;

        public StoreProduct FindProduct(string productId) =>
            new(productId, "Pack", "70 Gold, 2 Mana", 1.99f, "EUR", "1,99 €");

        /// <summary>
        /// Answers before it returns, so a purchase is complete when the call to the shop ends.
        /// </summary>
        public void Buy(string productId, Action<bool> onFinished) => onFinished(true);
    }

    private sealed class ManualVideos : IRewardedVideoService
    {
        public bool IsAvailable => true;
        public bool IsReady => true;
        public Action<bool?>? End { get; private set; }

        /// <summary>
        /// Keeps both callbacks in End instead of calling them, so the test can look at the muted
        /// state while the video is still running.
        /// </summary>
        public void Show(Action<bool> onClosed, Action<string> onFailedToOpen) =>
            End = isFinished =>
            {
                if (isFinished is { } finished)
                    onClosed(finished);
                else
                    onFailedToOpen("no video");
            };
    }
}
