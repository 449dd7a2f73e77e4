/*
 * Checks the rules of the card collection and of rented heroes: owning, equipping, wear, repair,
 * upgrades, unlocking and saving. The tests change state through the static controllers, and many
 * then call Restart, which brings the game back from its save, optionally after a span of time.
 * What is asserted after a Restart has therefore survived saving and loading. Advance only runs
 * the game; the clock that upgrades depend on is moved separately.
 */
namespace Marchwyn.Tests.Game.Cards;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class CollectionTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test and each theory row, so every case starts with a
    /// fresh game, and Dispose ends it.
    /// </summary>
    private readonly SavedGame game = new();

    private static SkillCardController Cards => SkillCardController.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_new_player_gets_his_first_cards_once()
    {
        Assert.True(Cards.HasEquipedSkills());
        Assert.False(Cards.HasUnlockedHeroSkill());

        game.Restart();
        Assert.Equal([1040, 1050], Cards.GetCurrentSelectedSkillIds());
        Assert.Equal((2, 2), (Card(1040).Amount, Card(1050).Amount));

        // An empty collection must not be mistaken for a new player's, or the first cards would be
        // handed out again at the next start.
        Cards.RemoveAllSkillCards();
        game.Restart();
        Assert.False(Cards.HasEquipedSkills());
        Assert.Equal(0, Card(1050).Amount);
    }

    [Fact]
    public void The_use_that_spends_the_last_health_breaks_one_copy_and_empties_its_slot()
    {
        var sword = Card(1050);
        // Enough for two uses. The first raises "worn"; the second reaches zero and raises
        // "broken" and then the deselection, without another "worn"; the third changes nothing.
        // One of two copies is left, with its health back at 400.
        sword.Health = 2 * sword.UsageCost;
        var events = new List<string>();
        SkillCardController.OnSkillCardHealthChanged += _ => events.Add("worn");
        SkillCardController.OnSkillCardBroken += _ => events.Add("broken");
        SkillCardController.OnSkillCardSelectionStateChanged += (_, isAdded) => events.Add($"selected {isAdded}");

        // the third use finds the card no longer equipped
        for (int use = 0; use < 3; use++)
            Cards.ReduceSkillHealth(1050);
        game.Advance();
        game.Restart();

        Assert.Equal(["worn", "broken", "selected False"], events);
        Assert.Equal((1, 400), (Card(1050).Amount, Card(1050).Health));
        Assert.Equal([1040, 0], Cards.GetCurrentSelectedSkillIds());
    }

    /// <summary>
    /// The price is the missing share of 400 times the price for the card's stars: 1051 at 100
    /// lacks 300 / 400, and 0.75 * 200 = 150. At 399 the share gives 0.5, which is charged as 1,
    /// although the card already counts as recovered; at 396 it does not yet.
    /// </summary>
    [Theory]
    [InlineData(1051, 100, 150, false)]
    [InlineData(1051, 399, 1, true)]
    [InlineData(1050, 396, 1, false)]
    [InlineData(1050, 280, 30, false)] // 1 - 280 / 400 is slightly above 0.3 in floating point
    [InlineData(1053, 0, 300, false)]
    [InlineData(1050, 400, 0, true)]
    public void A_repair_costs_its_share_of_the_full_price(int id, int health, int gold, bool isRecovered)
    {
        // Set here so that the expected gold does not depend on the shipped tuning values.
        Balancing.Instance.SkillCard1StarRepairCosts.RewardValue = 100;
        Balancing.Instance.SkillCard2StarRepairCosts.RewardValue = 200;
        Balancing.Instance.SkillCard3StarRepairCosts.RewardValue = 300;
        Card(id).Health = health;

        Assert.Equal(gold, Card(id).GetRepairCosts().RewardValue);
        Assert.Equal(isRecovered, Card(id).IsSkillHealthFullyRecovered());
    }

    /// <summary>
    /// A slot with 0 is empty. In the second row the sword still leaves its slot, but 1041 is not
    /// put in beside 1040. In the third no Speed card is equipped that could make room, so the
    /// selection stays as it is.
    /// </summary>
    [Theory]
    [InlineData(ActiveSkillType.Sword, 1051, "1040 1051")]
    [InlineData(ActiveSkillType.Sword, 1041, "1040 0")] // a dragon is equipped already
    [InlineData(ActiveSkillType.Speed, 1051, "1040 1050")] // no slot is free
    public void A_quick_equip_keeps_the_two_skills_different(ActiveSkillType replaced, int id, string slots)
    {
        Cards.AddSkillCardToInventory(id, 1, false);

        Cards.ReplaceSkillFromSelection(replaced, id);

        Assert.Equal(slots, string.Join(' ', Cards.GetCurrentSelectedSkillIds()));
    }

    /// <summary>
    /// An upgrade uses up one copy and adds one of the target: 1050 goes from 2 to 1 and 1051 from
    /// 0 to 1. For 1053 the card is its own target and simply goes from 2 to 3.
    /// </summary>
    [Theory]
    [InlineData(1050, 1051, 1, 1)]
    [InlineData(1053, 1053, 3, 3)] // an epic card gains a copy
    public void An_upgrade_runs_on_while_the_game_is_closed_and_is_booked_once(int id, int target, int left, int gained)
    {
        Card(id).Amount = 2;
        SaveController.Commit(Card(id).StartSkillUpgrade);

        // One second of the upgrade is left after this restart. The 1.2 seconds of Advance do not
        // use it up, because they do not move the clock.
        game.Restart(TimeSpan.FromSeconds(Card(id).UpgradeDurationInSeconds - 1));
        game.Advance(1.2);
        Assert.True(Card(id).IsUpgrading);

        game.Restart(TimeSpan.FromSeconds(1));
        game.Advance(1.2);
        Assert.Equal(1, Cards.FinishedUpgradeCount);

        // Another start and a skip of the finished upgrade must not book it again; that would
        // leave 1050 with 0 copies, or 1053 with 4.
        game.Restart();
        game.Advance(1.2);
        Cards.SkipUpgrade(Card(id));
        Assert.Equal((left, gained), (Card(id).Amount, Card(target).Amount));
    }

    [Fact]
    public void An_upgrade_that_ended_in_a_match_survives_a_kill_of_the_game()
    {
        // With a single copy the upgrade takes the last one, so the card that is worn in the match
        // ends with an amount of 0.
        Card(1050).Amount = 1;
        SaveController.Commit(Card(1050).StartSkillUpgrade);
        MainUIController.Instance.CurrentGameScreen = GameScreen.Battle;
        game.Clock.Advance(Card(1050).UpgradeDuration);
        game.Advance(1.2);
        // The wear causes a save in the middle of the match. The restart then stands for the kill,
        // and the finished upgrade must still be found in what was saved.
        Cards.ReduceSkillHealth(1050);
        game.Advance();

        game.Restart();
        game.Advance(1.2);

        Assert.Equal((0, 1, 1), (Card(1050).Amount, Card(1051).Amount, Cards.FinishedUpgradeCount));
    }

    [Fact]
    public void Only_the_players_own_kill_heals_his_equipped_cards()
    {
        (Card(1040).Health, Card(1050).Health, Card(1010).Health) = (100, 390, 100);
        // Another player's kill comes first and must heal nothing: 1040 would otherwise end at 180
        // instead of 140. The own kill adds 40, so 390 stops at the limit of 400, and 1010 stays
        // at 100 because it is not equipped.
        int own = Multiplayer.Client.LocalPlayer.Actor;

        foreach (int killer in (int[])[own + 1, own])
            Wiring.Raise<SkillCardController>(
                typeof(SwarmGroupController),
                nameof(SwarmGroupController.OnPlayerKilled),
                own + 2,
                killer,
                true,
                default(SwarmController.HitByType)
            );
        game.Advance();
        game.Restart();

        Assert.Equal((140, 400, 100), (Card(1040).Health, Card(1050).Health, Card(1010).Health));
    }

    [Fact]
    public void The_lessons_hand_out_their_cards_and_a_restarted_tutorial_takes_back_its_upgrade()
    {
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.SkillCardTutorial;
        Cards.RemoveAllSkillCards();

        // The collection was emptied before, so the two copies of each card can only come from
        // these dialogs.
        foreach (int dialog in (int[])[71, 72, 511, 512])
            Wiring.Raise<SkillCardController>(
                typeof(ZurazUIDialog),
                nameof(ZurazUIDialog.OnTutorialDialogClosed),
                dialog
            );
        Assert.Equal((2, 2), (Card(1040).Amount, Card(1050).Amount));

        Cards.AddSkillToSelection(Card(1050));
        Cards.FinishUpgrade(Card(1050));
        // Refreshing the save in the running game keeps the upgrade and the selection. Only the
        // restart, which finds the tutorial still at this step, takes both back.
        SaveController.Instance.LoadSaveRefresh();
        Assert.Equal((1, 1050), (Card(1051).Amount, Cards.GetCurrentSelectedSkillIds()[0]));
        game.Restart();
        Assert.Equal((0, 0), (Card(1051).Amount, Cards.GetCurrentSelectedSkillIds()[0]));
    }

    [Fact]
    public void The_wear_of_the_last_copy_is_not_left_to_the_next_one()
    {
        (Card(1050).Amount, Card(1050).Health) = (1, 20);
        // Uses up the only copy, so the remaining health of 20 has no owner any more and goes back
        // to 400.
        Cards.FinishUpgrade(Card(1050));
        Assert.Equal((0, 400), (Card(1050).Amount, Card(1050).Health));

        // older versions saved it
        SaveController.Commit(static () => Card(1050).Health = 20);
        game.Restart();
        // Without a refill being asked for, the first copy must still start at 400 and not at the
        // saved 20.
        Cards.AddSkillCardToInventory(1050, 1, refillHealth: false);

        Assert.Equal((1, 400), (Card(1050).Amount, Card(1050).Health));
    }

    [Fact]
    public void A_purchase_that_fails_halfway_leaves_the_collection_as_it_was()
    {
        // Both steps have already changed the collection when the exception is thrown. Commit has
        // to undo them and still pass the exception on to its caller.
        Assert.Throws<InvalidOperationException>(() =>
            SaveController.Commit(static () =>
            {
                Cards.FinishUpgrade(Card(1050));
                Cards.ReplaceSkillFromSelection(ActiveSkillType.Sword, 1051);
                throw new InvalidOperationException();
            })
        );

        Assert.Equal((2, 0), (Card(1050).Amount, Card(1051).Amount));
        Assert.Equal([1040, 1050], Cards.GetCurrentSelectedSkillIds());
    }

    [Fact]
    public void Saved_values_out_of_range_are_clamped()
    {
        // Health is limited to 0 to 400, a negative amount becomes 0, and the unknown state 7 ends
        // as IsSeen. From the selection only 1051 is kept: 1040 has no copies, 77 has no entry in
        // the inventory, and 1052 is not taken although a slot stays free.
        Cards.LoadValues(
            JSONObject.Parse(
                """
                {"SkillCardInventory": [{"ID": 1051, "Health": 9000, "Amount": 1, "State": 7}, {"ID": 1052, "Amount": 1},
                  {"ID": 1040, "Health": -5, "Amount": -3}],
                 "SkillCardHeroInventory": [], "SelectedSkillCards": [1040, 1051, 1052, 77]}
                """
            )
        );

        Assert.Equal((400, ActiveSkillData.SkillState.IsSeen), (Card(1051).Health, Card(1051).State));
        Assert.Equal((0, 0), (Card(1040).Health, Card(1040).Amount));
        Assert.Equal([1051, 0], Cards.GetCurrentSelectedSkillIds());
    }

    [Fact]
    public void Levels_unlock_the_tutorials_upgrade_and_then_the_heroes()
    {
        Assert.Equal(ActiveSkillData.SkillState.Locked, Card(1051).State);

        // Setting the level must unlock at once, as no frame runs before the assert.
        Level.PlayerLevel = 2;
        Assert.Equal(ActiveSkillData.SkillState.IsNew, Card(1051).State);
        Assert.False(Cards.HasUnlockedHeroSkill());

        Level.PlayerLevel = 3;
        Assert.True(Cards.HasNewHeroSkill());
    }

    [Theory]
    [InlineData(3, 1)]
    [InlineData(8, 2)]
    [InlineData(20, 3)]
    public void What_is_unlocked_stays_so_when_an_update_raises_its_level(int level, int stars)
    {
        var (card, hero) = (Card(1051), Player.Instance.CurrentNation.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim));
        Level.PlayerLevel = level;
        Assert.Equal(stars, hero.GetHeighestUnlockedVersion());
        // Saved while the old levels apply, because the save has to record what was unlocked. The
        // new level of 40 is above every row's player level, so after loading only that record can
        // keep the card and the hero's stars unlocked.
        var saved = Cards.SaveValues();
        card.UnlockLevel = hero.UnlockLevelOneStar = hero.UnlockLevelTwoStar = hero.UnlockLevelThreeStar = 40;
        for (int version = 1; version <= 3; version++)
            Cards.GetHeroSkillDataByHeroId(hero.Id, version).UnlockLevel = 40;

        Cards.LoadValues(saved);

        Assert.True(card.IsSkillUnlocked());
        Assert.Equal(stars, hero.GetHeighestUnlockedVersion());
    }

    [Fact]
    public void A_rented_hero_leaves_once_when_his_time_is_over_and_can_be_rented_again()
    {
        // Fetched again on each call, so that after a Restart the nation of the new game is used.
        static Nation Vikings() => Player.Instance.CurrentNation;
        static void Rent()
        {
            var hero = Vikings().GetHeroByID(Hero.HeroIds.Vikings_Bjoern);
            hero.SetActiveHeroSkillDataId(Cards.GetHeroSkillDataByHeroId(hero.Id, 1).ID);
            Vikings().SetCurrentHero(hero);
        }
        Rent();

        game.Restart(TimeSpan.FromHours(49));
        Rent();
        // Progress is the share that is left: a new rental shows 1. Renting the same hero again
        // while his time runs must not start it afresh, so half is left here and the next 49 hours
        // end it.
        Assert.Equal(0.5f, Vikings().HeroTimer.GetTotalProgress());

        game.Restart(TimeSpan.FromHours(49));
        var ended = new List<Hero.HeroIds>();
        HeroTimer.OnHeroTimerEnded += ended.Add;
        // The first call ends the rental and removes the hero; the second must not raise the event
        // again.
        Vikings().HeroTimer.UpdateTimer();
        Vikings().HeroTimer.UpdateTimer();
        Assert.Equal([Hero.HeroIds.Vikings_Bjoern], ended);
        Assert.Equal(Hero.HeroIds.None, Vikings().GetCurrentHero().Id);

        Rent();
        Assert.Equal((true, 1), (Vikings().HeroTimer.IsTimerRunning, Vikings().HeroTimer.GetTotalProgress()));
    }

    /// <summary>
    /// The text is cut at the bracket and the count is added after it, so a missing description
    /// leaves just " (x1)", with one use as the default. A text that begins with a bracket is kept
    /// whole, since cutting there would leave nothing.
    /// </summary>
    [Theory]
    [InlineData("""{}""", true, " (x1)")]
    [InlineData("""{"Description": "Haste (10 %)", "Usages": 3}""", true, "Haste (x3)")]
    [InlineData("""{"Description": "(Haste) (10 %)"}""", false, "(Haste) (10 %)")]
    public void A_buffs_label_drops_the_detail_in_brackets(string json, bool withCount, string label) =>
        Assert.Equal(label, Buff.ParseBuff(JSONObject.Parse(json)!).BuffLoca(withCount)); // the rows are valid JSON

    /// <summary>
    /// Looks the card up by id each time, so a test can go on using it after a Restart.
    /// </summary>
    private static ActiveSkillData Card(int id) => Cards.GetSkillDataById(id);
}
