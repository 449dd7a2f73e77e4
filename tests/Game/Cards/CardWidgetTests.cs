/*
 * Drives skill card widgets and reward flights in a running game and reads what the player would
 * see: texts, colours, sprites, scale and angles. A test first starts a SavedGame or a MenuWorld,
 * since controllers and scenes are reached through static lookups. Show then builds a card from
 * its template, the test changes the collection through Cards, and Advance runs the animations up
 * to the moment to be checked.
 */
namespace Marchwyn.Tests.Game.Cards;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

// the template has all optional parts
#nullable disable warnings

public sealed class CardWidgetTests
{
    /// <summary>
    /// Looked up on each access instead of being kept, because each test starts its own game.
    /// </summary>
    private static SkillCardController Cards => SkillCardController.Instance;

    [Fact]
    public void A_card_counts_its_spare_copies_and_is_greyed_out_without_any()
    {
        // The new game holds two copies of 1050 and one is equipped, so the label shows 2 - 1 = 1.
        // Removing a copy leaves 1 - 1 = 0, and unequipping the card brings the label back to 1.
        using var game = new SavedGame();
        var widget = Show(1050);
        var amount = widget.Parts.SkillCardAmountText;
        // Must be read before the count drops, since the flash then changes the colour that has to
        // return in the end.
        var restingColor = amount.Color;
        Assert.Equal(("1", true), (amount.Value, widget.Parts.EquippedMark.IsActive));

        Cards.RemoveSkillCardFormInventory(1050, 1);
        game.Advance(0.2);
        Assert.Equal(("0", false), (amount.Value, widget.Parts.SkillCardAddButton.IsUsable));
        Assert.NotEqual(Color.White, widget.Parts.SkillCardIconImage.Color);
        Assert.True(amount.Color.R > 0.9f);

        // in the middle of the flash and the punch
        Cards.RemoveSkillFromSelection(Cards.GetSkillDataById(1050));
        game.Advance(1);
        Assert.Equal(("1", true), (amount.Value, widget.Parts.SkillCardAddButton.IsUsable));
        Assert.Equal((restingColor, Vector3.One), (amount.Color, amount.Object.LocalScale));
    }

    [Fact]
    public void A_copy_in_flight_is_counted_when_it_lands()
    {
        using var game = new SavedGame();
        var widget = Show(1010);

        // One copy owned less one in flight gives 0. No frame runs before the asserts, so the
        // change of CardsInFlight must itself refresh the label.
        Cards.AddSkillCardToInventory(1010, 1, false);
        widget.CardsInFlight++;
        Assert.Equal("0", widget.Parts.SkillCardAmountText.Value);

        widget.CardsInFlight--;
        Assert.Equal("1", widget.Parts.SkillCardAmountText.Value);
    }

    [Fact]
    public void The_hourglass_of_an_upgrade_turns_over_once_a_second_and_stands_still_in_between()
    {
        using var game = new SavedGame();
        Cards.GetSkillDataById(1050).StartSkillUpgrade();
        var hourglass = Show(1050).Parts.ImageUpgradeTimer.Object;
        List<bool> isTurning = [];

        for (int i = 0; i < 138; i++)
        {
            game.Advance();
            isTurning.Add(hourglass.LocalAngles.Z != 0);
        }

        // A step from false to true between neighbouring frames is the start of a turn. Five turns
        // in 25 to 35 turning frames make five to seven frames each.
        Assert.Equal(5, isTurning.Zip(isTurning.Skip(1)).Count(static frames => frames is (false, true)));
        Assert.InRange(isTurning.Count(static turns => turns), 25, 35);
    }

    /// <summary>
    /// The fill is health / 400, so the colour changes between 0.33 (132) and 0.34 (136), and
    /// between 0.66 (264) and 0.67 (268). The worn mark has a lower limit than red: it shows at 0.2
    /// but not at 0.33.
    /// </summary>
    [Theory]
    [InlineData(80, "Red", true)]
    [InlineData(132, "Red", false)]
    [InlineData(136, "Yellow", false)]
    [InlineData(264, "Yellow", false)]
    [InlineData(268, "Green", false)]
    public void The_health_bar_follows_the_wear(int health, string color, bool isWorn)
    {
        using var game = new SavedGame();
        var parts = Show(1050).Parts;
        var bar = parts.SelectedSkillCardHealthBar;
        var sword = Cards.GetSkillDataById(1050);
        sword.Health = health + sword.UsageCost;

        Cards.ReduceSkillHealth(1050);

        Assert.Equal(($"interface/ActiveSkillHealthBar_{color}", health / 400f), (bar.Sprite.Name, bar.Fill));
        Assert.Equal(isWorn, parts.WornMark.IsActive);
    }

    [Fact]
    public void A_locked_card_shows_its_level_and_a_punch_does_not_leave_it_half_turned()
    {
        using var game = new SavedGame();
        var widget = Show(1051);
        Assert.Equal("2", widget.Parts.UiLevelLock.TextUnlockLevel.Value);
        Assert.Equal((true, false), (widget.Parts.UiLevelLock.Object.IsActive, widget.Parts.SkillCardObjects.IsActive));

        widget.FlipCloseCard(instant: true);
        widget.FlipOpenCard();
        // The punch has to start while the card is still turning, otherwise the test would not
        // show that the angles get back to zero.
        game.Advance(0.4);
        widget.PunchHighlightCard();
        game.Advance(1);

        var card = widget.Parts.SkillCardAnimationParent;
        Assert.Equal((Vector3.One, Vector3.Zero), (card.LocalScale, card.LocalAngles));
        Assert.Equal(0, widget.Parts.SkillCardWhiteFlashImage.Color.A);
    }

    [Fact]
    public void A_reward_flight_that_is_started_twice_arrives_once()
    {
        using var game = new SavedGame();
        var flight = Templates
            .GetRequired("FlyingRubies")
            .Create<UISkillCardSlotRewardAnimation>(parent: Scenes.FindByName("Popups"));
        var arrived = new List<RewardType>();
        UISkillCardSlotRewardAnimation.OnSkillCardSlotRewardAnimationFinished += arrived.Add;

        flight.InitAnimation(RewardType.Gold, Vector3.Zero, new Vector3(-60, 30, 0), false, 1);
        // The second start replaces the first, so no gold may arrive. The flight also ends at a z
        // of -20, although the target passed in has 0.
        flight.InitAnimation(RewardType.Rubies, Vector3.Zero, new Vector3(60, 30, 0), true, 1.7f);
        game.Advance(2.3);
        Assert.Equal([RewardType.Rubies], arrived);
        Assert.InRange(Vector3.Distance(new Vector3(60, 30, -20), flight.Object.Position), 0, 0.1f);

        game.Advance(2);
        Assert.False(flight.Exists());
    }

    [Fact]
    public void A_worn_card_is_repaired_for_gold_on_the_way_to_a_match()
    {
        using var world = new MenuWorld();
        var sword = Cards.GetSkillDataById(1050);
        sword.Health = 80;
        // Computed before the repair, because the price depends on the missing health and would be
        // 0 afterwards.
        int goldAfter = CurrencyGold.Gold - sword.GetRepairCosts().RewardValue;

        MainUIController.Instance.CheckAndStartBattle("", false);
        world.Advance(1);
        world.Tap("Repair");
        world.Advance(1);

        Assert.Equal((400, goldAfter), (sword.Health, CurrencyGold.Gold));
        Assert.False(UIFeedbackController.Instance.IsBusy);
        Assert.False(MainUIController.Instance.CheckRepairAtSkillCardMenu);
    }

    /// <summary>
    /// Needs a running game whose "Popups" scene is loaded, as the widget is created inside it.
    /// </summary>
    private static UISkillCard Show(int id)
    {
        var widget = Templates.GetRequired("CollectionCard").Create<UISkillCard>(parent: Scenes.FindByName("Popups"));
        widget.InitSkillCard(Cards.GetSkillDataById(id), isInit: true);
        return widget;
    }
}
