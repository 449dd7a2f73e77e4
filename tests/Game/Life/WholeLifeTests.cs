/*
 * Plays one continuous game through chest, quests, cards, shop, leagues and missions, and compares
 * the player's belongings and screens with what each step should have changed. The steps share one
 * server, one clock and one profile, and each goes on from the state that the one before has left,
 * so their order matters. Long waits go through LookAwayFor, which pauses the game, moves the
 * server's clock and resumes. Problems gather in Regular.Complaints during the whole run and are
 * checked once, at the end.
 */
namespace Marchwyn.Tests.Game.Life;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Rewards;
using Marchwyn.Tests.Game.Tutorial;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

/// <summary>One life, from the first start to the end of a season, with pointer and keys against the real server.</summary>
public sealed class WholeLifeTests
{
    /// <summary>
    /// The upgrade turns this card into the one whose id is higher by one, which ReadBetterSwords
    /// relies on.
    /// </summary>
    private const int ShortSword = 1050;

    private static LeagueDataController League => LeagueDataController.Instance;

    [Fact]
    public async Task A_player_learns_collects_fights_and_sees_a_season_end_without_a_complaint()
    {
        await using var server = await LifeServer.StartAsync();
        // Declared after the server and therefore disposed before it, so the game ends while its
        // server still runs.
        using var player = new Regular(server);

        player.PlayUntil(static () => NewPlayer.Step == TutorialSteps.Finished);
        OpenChest(player);
        CollectQuestRewards(player);
        UpgradeCardAndSummonHero(player);
        BuyGold(player);
        EndGameAndReturn(player);
        LeaveFirstLeague(player);
        PlayAllMissions(player);
        SeeSeasonEnd(player);
        EndGameAndReturn(player);

        // The joined text makes a failure list the complaints themselves and not just their
        // number.
        Assert.True(player.Complaints.Count == 0, string.Join('\n', player.Complaints));
    }

    private static void OpenChest(Regular player)
    {
        var slot = ChestController.Instance.Slots[0];
        player.GoHome();
        player.PressAtHome(FindSlot, () => slot.SlotState == ChestSlot.ChestSlotState.IsOpening);
        player.LookAwayFor(TimeSpan.FromHours(12));
        player.GoHome();
        // Taken after the twelve hours and not before, so that only the chest's content can make
        // the difference below.
        var before = Belongings.Now;

        player.PressAtHome(FindSlot, static () => MenuWorld.Screen == GameScreen.OpenChest);
        // The test doesn't know the content beforehand, so it adds what the controller reports
        // once the opening screen is there.
        var expected = before.Plus(ChestController.Instance.OpeningContent);
        player.GoHome();

        // An empty chest would let the next check pass without proving anything.
        Assert.NotEqual(before, expected);
        Assert.Equal(expected, Belongings.Now);
        Assert.Equal(["Empty"], MenuWorld.Read(FindSlot()));

        static SceneObject FindSlot() => Scenes.FindByName("Slot1")!; // the main screen has it
    }

    private static void CollectQuestRewards(Regular player)
    {
        player.Open(GameScreen.Quest);
        // The list and the sums are made before the first press, because collecting changes both
        // the quests' state and the belongings. Two done quests with 50 gold each and one with 2
        // rubies would give Plus(100, 2, 0).
        var rewards = QuestController.Instance.QuestList.Quests.FindAll(static q => q.QuestState == QuestState.Done);
        int SumOf(RewardType type) => rewards.Where(quest => quest.RewardType == type).Sum(quest => quest.RewardValue);
        var expected = Belongings.Now.Plus(SumOf(RewardType.Gold), SumOf(RewardType.Rubies), SumOf(RewardType.Globes));
        Assert.NotEmpty(rewards);

        // Press looks the button up again on each try, so it collects one reward after another
        // until no quest is done. It fails after ten presses.
        player.Press(
            GameScreen.Quest,
            static () => Scenes.FindByName("Collect"),
            static () => !QuestController.Instance.HasDoneQuests()
        );
        player.GoHome();

        Assert.Equal(expected, Belongings.Now);
    }

    /// <summary>The upgrade's experience unlocks the heroes.</summary>
    private static void UpgradeCardAndSummonHero(Regular player)
    {
        // ReadBetterSwords also opens the card screen, which the presses below need, so this has
        // to stay ahead of them.
        var before = (
            Swords: NewPlayer.Cards.ToDictionary()[ShortSword],
            Better: ReadBetterSwords(),
            CurrencyGold.Gold
        );
        player.PressOnce(MenuWorld.Find<UISkillCardMenu>().GetSkillCard(ShortSword)?.Object);
        player.PressOnce(MenuWorld.Find<UIUseRepairUpgradeSkillCard>().UpgradeButtonObject);
        player.LookAwayFor(TimeSpan.FromHours(1));
        player.PlayUntil(static () => NewPlayer.Tutorial.HasPlayedHeroTutorial);

        player.Open(GameScreen.Hero);
        Assert.Equal(["Nurgrim", "Your hero"], MenuWorld.Read(Scenes.FindByName("SummonedHeroSlot")!).Take(2));
        // One sword is used up, one better sword is gained and 150 gold are paid. A card whose
        // last copy is gone may be missing from the dictionary and then counts as 0. The hero slot
        // is checked earlier because ReadBetterSwords leaves the hero screen.
        Assert.Equal(
            (before.Swords - 1, before.Better + 1, before.Gold - 150),
            (NewPlayer.Cards.ToDictionary().GetValueOrDefault(ShortSword), ReadBetterSwords(), CurrencyGold.Gold)
        );

        int ReadBetterSwords()
        {
            player.Open(GameScreen.SkillCardMenu);
            // Reads the number that the player sees. If the card or its text is missing, "none"
            // makes the parsing throw, so that a missing widget isn't taken for zero cards.
            return int.Parse(
                MenuWorld.Find<UISkillCardMenu>().GetSkillCard(ShortSword + 1)?.Parts.SkillCardAmountText?.Value
                    ?? "none"
            );
        }
    }

    private static void BuyGold(Regular player)
    {
        player.GoHome();
        var before = Belongings.Now;

        player.PressAtHome(
            static () => Scenes.FindByName("Gold")?.Child("More"),
            static () => MenuWorld.Screen == GameScreen.Shop
        );
        var button = NewPlayer.Shown<UIShopEntryGold>().First().Parts.BuyButton.Object;
        // Drags the page until the button is no lower than 70 % of the screen's height, since the
        // button bar could otherwise take the press.
        player.ScrollDownTo(button);
        player.PressOnce(button);
        Assert.Equal(FeedbackScreen.ShopPurchaseSuccess, NewPlayer.Popup);
        player.GoHome();

        Assert.Equal(before.Plus(gold: 250, rubies: -5), Belongings.Now);
    }

    /// <summary>
    /// The restart skips the last save, so equal texts before and after show that everything
    /// compared here had already been stored.
    /// </summary>
    private static void EndGameAndReturn(Regular player)
    {
        string before = ReadAll();

        player.Restart();

        Assert.Equal(before, ReadAll());

        string ReadAll()
        {
            player.Open(GameScreen.Quest);
            // A list that is read half filled would make the two texts differ although nothing was
            // lost.
            player.PlayUntil(static () => NewPlayer.Shown<UIQuestEntry>().Count() == 40);
            // ToList reads the texts while the quest screen is still open. A lazy sequence would
            // be read only after GoHome.
            var quests = MenuWorld.Read(MainUIController.Instance.PanelTasks).ToList();
            player.GoHome();
            return string.Join(
                '|',
                [
                    .. MenuWorld.Read(MainUIController.Instance.PanelTopBar),
                    .. MenuWorld.Read(Scenes.FindByName("Chests")!),
                    .. NewPlayer.Cards,
                    League.CurrentLeagueData.LeagueID,
                    .. quests,
                ]
            );
        }
    }

    /// <summary>
    /// The player begins as the first in a league of bots at stage 0. Once four days have passed,
    /// opening the league screen must lead to league 1-1 at stage 1, which has no bots.
    /// </summary>
    private static void LeaveFirstLeague(Regular player)
    {
        Assert.Equal(
            (true, 0, 1),
            (League.IsBotLeagueActive, League.CurrentPlayerStage, League.GetCurrentPlayerRank())
        );
        player.LookAwayFor(TimeSpan.FromDays(4));

        player.OpenLeague();
        player.PlayUntil(static () => League.CurrentLeagueData.LeagueID == "1-1");

        Assert.Equal((false, 1), (League.IsBotLeagueActive, League.CurrentPlayerStage));
    }

    /// <summary>Three matches of three missions. Chance is made to choose each kind before any comes again.</summary>
    private static void PlayAllMissions(Regular player)
    {
        var kinds = new List<LiveMissionType>();
        // Holds only the missions available at the start, so the reset below never releases one
        // that was switched off from the beginning.
        var all = Balancing.Instance.LiveMissionData.FindAll(static mission => mission.IsAvailable);
        LiveMissionController.OnLiveMissionStarted += mission =>
        {
            kinds.Add(mission.LiveMissionType);
            mission.IsAvailable = false;
            // When the last one has started, all are released together. Otherwise a later match
            // would have no mission left to choose.
            if (all.TrueForAll(static mission => !mission.IsAvailable))
                all.ForEach(static mission => mission.IsAvailable = true);
        };
        // the game asks whether to repair these first
        SkillCardController
            .Instance.GetCurrentSelectedSkillCards()
            .ForEach(static card => card.Health = card.UsageCost);
        for (int match = 1; match <= 3; match++)
        {
            player.PlayMatch();

            var rows = NewPlayer
                .Shown<UIMatchResultLiveMissionEntry>()
                .Select(static row => MenuWorld.Read(row.Object).First());
            // The list grows over all matches, so its last three entries belong to this one. The
            // rows must show them in the order in which they started.
            Assert.Equal(
                kinds.TakeLast(3).Select(static kind => Helpers.GetLocalizedString($"LiveMission.{kind}.Title")),
                rows
            );
        }
        // Nine missions were started, so some kinds may have come twice. Distinct drops the
        // repeats, and Order turns the order of play into that of the enum's values.
        Assert.Equal(Enum.GetValues<LiveMissionType>().Except([LiveMissionType.None]), kinds.Distinct().Order());
    }

    private static void SeeSeasonEnd(Regular player)
    {
        player.GoHome();
        int rubies = CurrencyRuby.Rubies;
        var popups = new List<FeedbackScreen>();
        // Subscribed before the day passes, because the player closes popups while he plays on,
        // and a look at the end would miss them.
        UIFeedbackController.OnFeedbackScreenOpened += () =>
            popups.Add(UIFeedbackController.Instance.CurrentFeedbackScreen);

        player.LookAwayFor(TimeSpan.FromDays(1));
        player.OpenLeague();
        player.PlayUntil(() => popups.Contains(FeedbackScreen.LeagueDivision));

        // Other popups may come earlier, but the cut scene must come directly before the division.
        Assert.Equal([FeedbackScreen.LeagueCutScene, FeedbackScreen.LeagueDivision], popups.TakeLast(2));
        int rank = League.CurrentLeagueData.LastLeagueRank;
        // Ranks count from 1 and the list from 0, so rank 1 gets element 0. A rank beyond the list
        // gives 0, and the rubies must then be unchanged.
        int reward = Balancing.Instance.LeagueRankRewards.ElementAtOrDefault(rank - 1);
        Assert.Equal(rubies + reward, CurrencyRuby.Rubies);
    }
}
