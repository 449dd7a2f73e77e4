/*
 * Checks what reaches the stored profile, and when, by ending the game without a last save and
 * loading it again. Changes made in SaveController.Commit are stored together or undone together,
 * while changes outside a commit wait for the end of the frame or an explicit save. The tests also
 * cover rewards still in flight, damaged records, played time, the reload after a pause and points
 * from a friends' match. Most tests set a state, call Restart on the SavedGame and read the
 * controllers of the new world.
 */
namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Modes;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class SaveTests : IDisposable
{
    private readonly SavedGame game = new();

    /// <summary>
    /// Buy changes both values, so this pair shows whether a purchase was kept or undone as a
    /// whole.
    /// </summary>
    private static (int Gold, uint Battles) State => (CurrencyGold.Gold, PlayerStats.Instance.BattleCount);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_commit_is_saved_whole_and_one_that_throws_leaves_no_trace()
    {
        CurrencyGold.SetGold(100);
        SaveController.Commit(static () => Buy(30));
        // These 5 gold are not committed and no frame ends after them. The rollback must keep them
        // in memory, giving 75, but the restart finds only the committed 70.
        CurrencyGold.AddGold(5);
        int shown = 0;
        CurrencyGold.OnPlayerGoldChanged += (total, _, _) => shown = total;

        Assert.Throws<InvalidOperationException>(static () =>
            SaveController.Commit(static () =>
            {
                // A nested commit belongs to the outer one. If it or the Save below wrote to the
                // file, the restart would find 55 gold and two battles.
                SaveController.Commit(static () => Buy(20));
                SaveController.Instance.Save();
                throw new InvalidOperationException("a mistake in the middle of a purchase");
            })
        );

        // The listener has to hear the restored 75 as well, or a display would go on showing the
        // undone price.
        Assert.Equal(((75, 1u), 75), (State, shown));
        game.Restart();
        Assert.Equal((70, 1u), State);
    }

    /// <summary>
    /// A step from the middle of the tutorial falls back on loading to the start of a part that can
    /// be played: FirstFights to IntroMatch, the other two to MissionTutorial.
    /// </summary>
    [Theory]
    [InlineData(TutorialSteps.FirstFights, TutorialSteps.IntroMatch)]
    [InlineData(TutorialSteps.FirstRegularMatch, TutorialSteps.MissionTutorial)]
    [InlineData(TutorialSteps.TopBarShown, TutorialSteps.MissionTutorial)]
    public void The_tutorial_goes_on_at_a_step_that_can_be_played(int saved, int expected)
    {
        SaveController.Commit(() => TutorialController.Instance.CurrentTutorialStep = saved);

        game.Restart();

        Assert.Equal(expected, TutorialController.Instance.CurrentTutorialStep);
    }

    [Theory]
    [InlineData(false, TutorialSteps.Finished)]
    [InlineData(true, TutorialSteps.Finished)]
    [InlineData(false, TutorialSteps.SkillCardTutorial)]
    public void A_rollback_leaves_every_controller_as_the_commit_found_it(bool isAgainstFriends, int tutorialStep)
    {
        // The league is read again after the rollback through this same reference, so the instance
        // itself has to be restored.
        var (cards, league) = (SkillCardController.Instance, LeagueDataController.Instance);
        TutorialController.Instance.CurrentTutorialStep = tutorialStep;
        // A requested code equal to the room's name makes this a match against friends, whose
        // league points are not booked.
        NetworkController.Instance.RequestedCode = isAgainstFriends ? Multiplayer.Client.Room.Name : null;
        TimeController.Instance.IsGameRunning = true;
        cards.AddSkillCardToInventory(1051, 1, false);
        // a match counts these without saving
        PlayerStats.Instance.EnemiesAnnihilated = 3;
        GameController.Instance.LeaguePointsToAddToUser = 40;
        // The snapshot is taken while BattleCount is still 0. Setting it to 1 afterwards checks
        // that the rollback returns to the moment the commit began and not to the last collected
        // save.
        string before = Describe();
        PlayerStats.Instance.BattleCount = 1;

        Assert.Throws<InvalidOperationException>(() =>
            SaveController.Commit(() =>
            {
                // The calls touch as many controllers as possible, so that one left out of the
                // rollback shows up as a difference in the text.
                IABController.Instance.AddGift("marchwyn.pack.bjoern", false);
                Player.Instance.CurrentNation.SetCurrentHeroById(Hero.HeroIds.Vikings_Nurgrim);
                SpecialOfferController.CheckStarterPackageOffer(false);
                DailyRewardController.GiveUserReward(RewardType.Gold, 5, false);
                ChestController.Instance.TestAddChest();
                Level.AddXp(1000);
                cards.FinishUpgrade(cards.GetSkillDataById(1051));
                QuestController.Instance.GetListOfDoneQuests()[0].Claim();
                league.StartBotLeague();
                if (!isAgainstFriends)
                    GameController.Instance.BookLeaguePoints();
                throw new InvalidOperationException("a mistake at the very end");
            })
        );

        // The decrement comes after the comparison: it confirms the 1 and then returns the count
        // to 0, as it was in the first snapshot.
        Assert.Equal(1u, PlayerStats.Instance.BattleCount--);
        Assert.Equal((40u, false), (GameController.Instance.LeaguePointsToAddToUser, league.IsBotLeagueActive));
        Assert.Equal(before, Describe());

        // Chests, pending rewards and the daily reward queue are added because the comparison
        // should cover them beside the serialized data.
        static string Describe()
        {
            var save = SaveSteps.SaveAll();
            return $"{save.SerializeData()} {save.ChestData} {Preferences.GetText(PendingRewards.Key)}"
                + Preferences.GetText(DailyRewardController.QueueKey);
        }
    }

    [Fact]
    public void A_listener_that_throws_does_not_part_a_payment_from_its_goods()
    {
        CurrencyGold.SetGold(100);
        // The listener throws while the gold is being taken, before Buy has counted the battle.
        // The exception must not reach the commit, or the payment would be undone.
        CurrencyGold.OnPlayerGoldChanged += static (_, _, _) =>
            throw new InvalidOperationException("a counter's mistake");

        SaveController.Commit(static () => Buy(30));

        game.Restart();
        Assert.Equal((70, 1u), State);
    }

    [Fact]
    public void A_collected_coin_is_saved_at_the_end_of_its_frame()
    {
        CurrencyGold.SetGold(7);
        // No commit and no explicit save happen here; the end of this one frame has to write the
        // coin.
        game.Advance();

        game.Restart();

        Assert.Equal(7, CurrencyGold.Gold);
    }

    [Theory]
    [InlineData("lands")]
    [InlineData("paused")]
    [InlineData("quit")]
    [InlineData("killed")]
    public void A_reward_in_flight_is_granted_exactly_once(string ending)
    {
        int before = CurrencyRuby.Rubies;
        Player.Instance.AddRewardDelayed(new Reward(RewardType.Rubies, 10, ""), 2);
        // The reward is due after 2 seconds, so at 1.9 it must not have been paid yet.
        game.Advance(1.9);
        Assert.Equal(before, CurrencyRuby.Rubies);

        if (ending == "lands")
            game.Advance(0.2);
        else if (ending == "killed")
            game.Restart();
        else
        {
            if (ending == "quit")
                World.Current.Quit();
            // Pausing has to pay the reward and write it at once, since the process may end during
            // a pause. The file itself is read here, because the value in memory would not prove
            // that.
            World.Current.Pause(true);
            Assert.Equal(before + 10, game.ReadFile().GetInt("Rubies"));
            World.Current.Pause(false);
        }
        Assert.Equal(before + 10, CurrencyRuby.Rubies);

        // This runs past the moment when the reward was due, 1.9 + 1 seconds after it was added,
        // so a delayed call still waiting would pay it a second time.
        game.Advance(1);
        game.Restart();
        Assert.Equal(before + 10, CurrencyRuby.Rubies);
    }

    /// <summary>
    /// The last case is well-formed JSON with a reward type that cannot be read, so content is
    /// checked as well as syntax.
    /// </summary>
    [Theory]
    [InlineData("Vikings", "{\"Heros\": [")]
    [InlineData("SkillCardSave", "{]")]
    [InlineData("chests", "chests")]
    [InlineData("TrackingStats", "17")]
    [InlineData("PendingRewards", """{"1":{"RewardType":"Diamonds"},"2":{"RewardType":"Gold","RewardValue":0}}""")]
    public void A_damaged_record_is_kept_aside_and_costs_nothing_else(string key, string damage)
    {
        CurrencyGold.SetGold(100);
        Player.Instance.PlayerName = "Ulf";
        SaveController.Commit(static () => Buy(30));

        game.Restart(editFile: values => values[key] = damage);
        // A second damage must not overwrite the first copy, so it goes to the key ending in 2.
        // The restart after it finds a sound record and must not add a third.
        game.Restart(editFile: values => values[key] = "another damage");
        game.Restart();

        Assert.Equal(((70, 1u), "ULF"), (State, Player.Instance.PlayerName));
        Assert.Equal(
            (damage, "another damage"),
            (Preferences.GetText(key + ".damaged"), Preferences.GetText(key + ".damaged2"))
        );
        Assert.False(Preferences.Has(key + ".damaged3"));
    }

    [Fact]
    public void The_played_time_counts_once_and_not_while_the_game_is_closed()
    {
        for (int start = 0; start < 2; start++)
        {
            for (int save = 0; save < 2; save++)
            {
                game.Clock.Advance(TimeSpan.FromMinutes(1));
                SaveController.Instance.Save();
            }
            game.Restart(TimeSpan.FromHours(5));
        }

        // Two starts with two saves a minute apart make 4 minutes. Adding the time since the start
        // at each save would give 6, and counting the closed hours far more.
        Assert.Equal(TimeSpan.FromMinutes(4).Ticks, Preferences.GetLong("PlayedTime"));
    }

    [Fact]
    public void The_reload_after_a_pause_keeps_what_the_player_did_meanwhile()
    {
        int loads = 0;
        SaveController.OnSaveGameLoaded += () => loads++;
        World.Current.Pause(true);
        World.Current.Pause(false);
        // The reload is only scheduled when the pause ends, which leaves a gap in which the player
        // can act. Loading after that would put the old state over his change.
        Assert.True(SaveController.Instance.IsCallPending(nameof(SaveController.LoadSaveRefresh)));

        PlayerStats.Instance.BattleCount = 9;
        game.Advance(1);

        Assert.Equal((9u, 0), (PlayerStats.Instance.BattleCount, loads));
    }

    [Fact]
    public void A_save_during_a_friends_match_leaves_its_points_on_the_screen_and_stores_none()
    {
        NetworkController.Instance.RequestedCode = Multiplayer.Client.Room.Name;
        TimeController.Instance.IsGameRunning = true;
        GameController.Instance.LeaguePointsToAddToUser = 40;

        // Saving must neither book the 40 points nor clear them from the screen, and the restart
        // has to find none stored as unbooked.
        SaveController.Instance.Save();

        Assert.Equal(40u, GameController.Instance.LeaguePointsToAddToUser);
        game.Restart();
        Assert.Equal(0u, GameController.Instance.UnbookedLeaguePoints);
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData("Ulf", false)]
    public void Only_a_player_with_the_default_name_is_asked_for_one(string? name, bool isAsked)
    {
        // Null leaves the default name in place, and that is the case in which the question has to
        // appear.
        if (name is not null)
            Player.Instance.PlayerName = name;
        ServerCommunicationController.Instance.IsEnabled = true;
        MainUIController.Instance.CurrentGameScreen = GameScreen.MainScreen;

        SaveController.Instance.RegisterPlayer();
        game.Advance(0.2);

        Assert.Equal(isAsked, UIFeedbackController.Instance.IsBusy);
    }

    /// <summary>
    /// The two changes are separate steps on purpose: a failure between them would leave gold paid
    /// without its battle.
    /// </summary>
    private static void Buy(int price)
    {
        Assert.True(CurrencyGold.RemoveGold(price, SinkType.Promo));
        PlayerStats.Instance.BattleCount++;
    }
}
