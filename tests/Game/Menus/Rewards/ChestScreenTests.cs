namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.Engine.Runtime;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Rewards;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using ChestSlotState = Marchwyn.Modes.ChestSlot.ChestSlotState;

public sealed class ChestScreenTests : RewardScreenFixture
{
    private static ChestController Chests => ChestController.Instance;
    private static UIOpenChest Opening => Shown<UIOpenChest>().Single();

    [Theory]
    [InlineData(5, ChestSlotState.Opened, 0)]
    [InlineData(4, ChestSlotState.IsOpening, 4)]
    public void A_slot_starts_its_timer_locks_the_others_and_skips_once(int rubies, ChestSlotState state, int left)
    {
        CurrencyRuby.SetRubies(rubies);
        Chests.AddChest(Chests.GetChestOfType(Chest.ChestType.Silver));
        Chests.AddChest(Chests.GetChestOfType(Chest.ChestType.Wood));
        var slots = Shown<UIChestSlot>();

        Tap(slots[0], times: 2);
        Tap(slots[1]);
        Assert.Equal((ChestSlotState.IsOpening, rubies), (Chests.Slots[0].SlotState, CurrencyRuby.Rubies));
        Assert.True(slots[1].GoLocked.IsActive);
        Assert.Equal("5", slots[0].TextSkipPrice.Value);
        Assert.Equal(PriceLabel.GetColor(rubies >= 5), slots[0].TextSkipPrice.Color);

        Menu.Advance(1);
        Tap(slots[0], times: 2);
        Assert.Equal((state, left), (Chests.Slots[0].SlotState, CurrencyRuby.Rubies));
        Assert.Equal(state == ChestSlotState.IsOpening, slots[1].GoLocked.IsActive);
    }

    [Fact]
    public void The_tutorials_chest_opens_at_once_gives_one_item_a_tap_and_shows_all_at_the_end()
    {
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.ChestTutorial;
        Chests.AddTutorialChest();
        var expected = Belongings.Now;
        Tap(Shown<UIChestSlot>()[0]);
        var counts = new List<string>();

        foreach (var item in Chests.OpeningContent)
        {
            Tap(Opening);
            Menu.Advance(1);
            Assert.Equal(expected, Belongings.Now);
            Menu.Advance(0.8);
            Assert.Equal(expected = expected.Plus([item]), Belongings.Now);
            counts.Add(Opening.TextChestItemCount.Value);
        }
        // in a hurry, the player still sees them all
        Tap(Opening);
        Menu.Advance(0.5);
        Assert.Equal((GameScreen.OpenChest, 4), (MenuWorld.Screen, Opening.ItemRow.Object.ChildCount));
        Tap(Opening);

        Assert.Equal(["3", "2", "1", ""], counts);
        Assert.Equal((GameScreen.MainScreen, expected), (MenuWorld.Screen, Belongings.Now));
        Assert.Equal(TutorialSteps.SkillCardTutorial, TutorialController.Instance.CurrentTutorialStep);
        Assert.True(Shown<UIChestSlot>()[0].GoEmpty.IsActive);
    }

    [Fact]
    public void Leaving_a_hurried_reveal_grants_all_and_restores_the_time()
    {
        Chests.IncreaseChestMissionProgress(Chests.ChestMission.TargetValue);
        Open(GameScreen.MainScreen);
        var before = Belongings.Now;
        Tap(Shown<UIChestMission>().Single(), "imageChest");
        var expected = before.Plus(Chests.OpeningContent);

        Tap(Opening, times: 2);
        Assert.Equal(10, Time.Scale);
        Menu.Press("Escape");

        Assert.Equal((GameScreen.MainScreen, 1f, expected), (MenuWorld.Screen, Time.Scale, Belongings.Now));
        Assert.StartsWith("0/", Shown<UIChestMission>().Single().TextProgress.Value);
    }

    [Fact]
    public void An_item_without_a_card_does_not_block_the_screen()
    {
        Chests.OpenChest(
            new Chest
            {
                IsRandomChest = false,
                ItemAmount = 5,
                ChestItems = [new() { ItemType = RewardType.XP }],
                chestType = Chest.ChestType.Wood,
            }
        );
        Menu.Advance();

        Tap(Opening);
        Menu.Advance(0.5);
        Tap(Opening);

        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
    }
}
