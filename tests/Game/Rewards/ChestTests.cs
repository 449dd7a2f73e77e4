/*
 * Checks how chests are earned, opened, skipped, bought and emptied, and what random draws put
 * into them. The tests drive the shared chest controller through a SavedGame, which xUnit creates
 * anew for each case and Dispose ends. A restart between an action and its assertion shows that
 * the result was saved and not just held in memory. The last tests build chests or draw from the
 * game's own ones, and repeat the draw often enough for rare results to appear.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Modes;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;
using ChestSlotState = Marchwyn.Modes.ChestSlot.ChestSlotState;

public sealed class ChestTests : IDisposable
{
    private readonly SavedGame game = new();

    public enum Exit
    {
        Kill,
        Pause,
        OtherScreen,
        NextChest,
    }

    private static ChestController Chests => ChestController.Instance;
    private static ChestSlot Slot => Chests.Slots[0];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Missions_fill_the_slots_and_wins_count_also_when_they_are_full()
    {
        Multiplayer.Client.PlayOffline(true);
        Multiplayer.Client.CreateRoom("Hall", new RoomOptions());
        game.Advance();
        int me = Multiplayer.Client.LocalPlayer.Actor;

        // Two of these six results are losses. The expected slots show a win bringing Silver and a
        // loss Bronze, in the order of the missions. The first four results fill the four slots,
        // so the last two wins find no room and can count only for the mission chest.
        foreach (int winner in (int[])[me, -1, 1005, me, me, me])
            Chests.HandleOnLiveMissionFinished("", winner);
        // Four wins so far are one too few for the mission chest. The next call brings the fifth,
        // although the slots are full.
        Assert.False(Chests.CollectMissionChest());
        Chests.HandleOnLiveMissionFinished("", me);
        game.Restart();

        Assert.Equal(
            "Silver Bronze Bronze Silver",
            string.Join(' ', Chests.Slots.Select(static slot => slot.Chest?.chestType))
        );
        Assert.Equal(4, QuestController.Instance.GetQuestById("Q13")?.CurrentValue);
        // The tuple's calls run from left to right, so the second one meets the counter that the
        // first has used up.
        Assert.Equal((true, false), (Chests.CollectMissionChest(), Chests.CollectMissionChest()));
        Assert.Equal("0/5", Chests.ChestMission.GetProgressString());
    }

    /// <summary>
    /// The price follows the share of time that is left. Halfway through 3600 seconds it is 50 of
    /// 100; with 30 seconds left the share is 0.83, and 1 is expected, so an unfinished chest still
    /// costs something. It stays within 0 and 100 when the clock is past the end or before the
    /// start.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(1800, 50)]
    [InlineData(3570, 1)]
    [InlineData(9000, 0)]
    [InlineData(-9000, 100)] // the clock was set back
    public void The_skip_price_falls_with_the_time(int seconds, int price)
    {
        Slot.SetChest(new Chest { OpenDurationInSec = 3600, SkipPrice = 100 });
        Slot.StartOpen();

        game.Clock.AdjustTime(game.Clock.GetUtcNow().AddSeconds(seconds));

        Assert.Equal(price, Slot.CalcSkipPrice());
    }

    [Fact]
    public void A_chest_opens_while_the_game_is_closed_or_for_one_payment()
    {
        var gold = Chests.GetChestOfType(Chest.ChestType.Gold);
        Chests.AddChest(gold);
        Chests.AddChest(gold);
        Slot.StartOpen();
        // The first absence is one second shorter than the opening time, so the chest must not be
        // collectable yet, and the other chest must not start while this one occupies the opening.
        // The second absence carries it past the end.
        game.Restart(TimeSpan.FromSeconds(gold.OpenDurationInSec - 1));
        game.Advance(1.5);
        Assert.Equal((false, false), (Chests.CanStartOpen(), Chests.CollectChest(Slot)));
        game.Restart(TimeSpan.FromSeconds(2));
        game.Advance(1.5);
        Assert.Equal(ChestSlotState.Opened, Slot.SlotState);

        var second = Chests.Slots[1];
        second.StartOpen();
        // One ruby too few must be refused. Then there is enough for two payments, so the refusal
        // of the second skip comes from the chest's state and not from an empty wallet. One price
        // must remain after the restart.
        CurrencyRuby.SetRubies(gold.SkipPrice - 1);
        Assert.False(Chests.SkipOpening(second));
        CurrencyRuby.SetRubies(gold.SkipPrice * 2);
        Assert.Equal((true, false), (Chests.SkipOpening(second), Chests.SkipOpening(second)));
        game.Restart();
        Assert.Equal((ChestSlotState.Opened, gold.SkipPrice), (Chests.Slots[1].SlotState, CurrencyRuby.Rubies));
    }

    [Theory]
    [InlineData(Exit.Kill)]
    [InlineData(Exit.Pause)]
    [InlineData(Exit.OtherScreen)]
    [InlineData(Exit.NextChest)]
    public void Each_item_is_granted_once_however_the_opening_ends(Exit exit)
    {
        Chests.AddChest(Chests.GetChestOfType(Chest.ChestType.Legendary));
        // Sets the state directly, so that the test needs no waiting time.
        Slot.SlotState = ChestSlotState.Opened;
        var before = Belongings.Now;
        Assert.Equal((true, false), (Chests.CollectChest(Slot), Chests.CollectChest(Slot)));
        // Kept in a local, since the list is still needed after the exit, when another opening may
        // have taken its place.
        var items = Chests.OpeningContent;
        items[0].GiveContentToPlayer();
        items[1].GiveContentToPlayer();
        Assert.Equal(before.Plus(items.Take(2)), Belongings.Now);

        // Two items have been given by hand, and each exit has to grant the rest. For the next
        // chest, the totals also show that PurchaseChest takes no gold by itself and that the new
        // content is not granted yet.
        if (exit == Exit.Kill)
            game.Restart();
        else if (exit == Exit.Pause)
            World.Current.Pause(true);
        else if (exit == Exit.OtherScreen)
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        else
            Chests.PurchaseChest("marchwyn.chest.bronze");

        Assert.Equal(before.Plus(items), Belongings.Now);
        // Giving an item again after the exit must change nothing.
        items[2].GiveContentToPlayer();
        Assert.Equal((before.Plus(items), ChestSlotState.Empty), (Belongings.Now, Slot.SlotState));
    }

    [Fact]
    public void A_bought_chest_is_saved_with_its_payment()
    {
        const string Id = "marchwyn.chest.bronze";
        var before = Belongings.Now;
        var sink = new RecordingSink();

        Assert.False(Chests.BuyChest("marchwyn.goldpack.small"));
        IABController.Instance.Purchase(Id);
        var items = Chests.OpeningContent;
        Assert.False(Chests.BuyChest(Id));
        // No item has been given by hand before this restart, so the three items can reach the
        // player only through what was saved with the payment of 450 gold.
        game.Restart();

        Assert.Equal(3, items.Count);
        Assert.Equal(before.Plus(gold: -450).Plus(items), Belongings.Now);
        Assert.Equal("Bronze Chest", sink.Single("transaction").GetText("productID"));
    }

    [Fact]
    public void A_chest_that_costs_gold_never_holds_gold_alone()
    {
        // The content is random, so one purchase would prove little. The wallet is refilled to the
        // exact price each time, which keeps every purchase affordable.
        for (int purchase = 0; purchase < 100; purchase++)
        {
            CurrencyGold.SetGold(450);
            Assert.True(Chests.BuyChest("marchwyn.chest.bronze"));
            Assert.Contains(Chests.OpeningContent, static item => item.ItemType != RewardType.Gold);
        }
    }

    [Theory]
    [InlineData(1, "1050")]
    [InlineData(2, "1050 1051")]
    [InlineData(50, "1050 1051 1052 1053")]
    public void A_card_comes_out_only_in_tiers_that_are_unlocked(int level, string ids)
    {
        Preferences.Set("PlayerLevel", level);
        var sword = new ChestItem
        {
            ItemType = RewardType.Skill,
            ProductID = "1050",
            Probability = 100,
        };
        // The one possible item has a probability of 100, so only the tier of the card varies.
        // With 500 draws a missing tier is hardly chance.
        var chest = new Chest { ItemAmount = 500, ChestItems = [sword] };

        var drawn = chest.GetRandomChestContent().Select(static item => item.ProductID);

        Assert.Equal(ids, string.Join(' ', drawn.Distinct().Order()));
    }

    [Fact]
    public void Every_one_star_card_comes_out_of_some_chest()
    {
        var random = Chests.Chests.FindAll(static chest => chest.IsRandomChest);

        // The query is lazy and draws new content each time it is enumerated; the assertion below
        // goes through it once.
        var drawn = random.SelectMany(static chest =>
            Enumerable.Range(0, 100).SelectMany(_ => chest.GetRandomChestContent())
        );

        Assert.Equal(
            SkillCardSet.OneStarCards.Order(),
            drawn
                .Where(static item => item.ItemType == RewardType.Skill)
                .Select(static item => item.SkillId)
                .Distinct()
                .Order()
        );
    }

    [Fact]
    public void Every_draw_has_an_amount_of_its_own()
    {
        var gold = new ChestItem
        {
            ItemType = RewardType.Gold,
            Probability = 100,
            MinValue = 1,
            MaxValue = 4,
        };

        var drawn = new Chest { ItemAmount = 100, ChestItems = [gold] }.GetRandomChestContent();

        // MaxValue is exclusive, so 1 to 4 yields 1, 2 and 3. The template's own RndValue must
        // stay 0, because a draw that wrote to it would give all items the same amount.
        Assert.Equal([1, 2, 3], drawn.Select(static item => item.RndValue).Distinct().Order());
        Assert.Equal(0, gold.RndValue);
    }
}
