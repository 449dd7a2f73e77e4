/*
 * Plays the lessons in the menus, about chests, quests, upgrades, heroes and the league, and
 * checks their order and what the player owns afterwards. A test usually creates a NewPlayer at a
 * given step, drives him with PlayUntil or ClickEverywhere, and compares the dialogs he has
 * recorded with the arrays of lessons. Several tests restart the game at certain dialogs; they
 * clear the record afterwards, so that only the last run is compared. Those that need a backend
 * start it before the player, who is given its port. StartWithHeroes prepares a player whose hero
 * lesson is still to come.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Modes;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Backend;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;
using static Marchwyn.Tutorial.TutorialDialogs;

public sealed class MenuLessonTests
{
    /// <summary>
    /// The order counts, because the arrays are compared with the recorded dialogs element by
    /// element.
    /// </summary>
    private static readonly int[] MenuLessons =
    [
        OpenChest,
        TurnQuestCard,
        OpenQuests,
        CollectQuestReward,
        StartUpgradeQuest,
        UpgradeCard,
        SkipUpgrade,
        FirstBattle,
    ];

    private static readonly int[] LeagueLessons = [LeagueBegins, IslandTour, OpenLeague, LeagueRanking, LeagueGoal];
    private static readonly int[] HeroLessons = [HeroesUnlocked, HeroesExplained, ChooseHero, SummonHero];

    private static LeagueDataController League => LeagueDataController.Instance;
    private static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;

    [Fact]
    public void Clicking_everywhere_and_pressing_escape_leads_through_the_lessons_in_their_order()
    {
        using var player = new NewPlayer(step: TutorialSteps.ChestTutorial);
        // Has to be listening before the first click, as the milestones below are read from what
        // it has recorded.
        var analytics = new RecordingSink();

        ClickEverywhere(player, static () => !NewPlayer.Tutorial.IsInTutorial);

        Assert.Equal(MenuLessons, player.Dialogs);
        // Each end carries the number before the start in the same place, 13 for 14 and so on,
        // except the fourth, which reports 9. Reports that are missing, doubled or swapped fail.
        Assert.Equal([14, 15, 16, 17, 18], Milestones("tutorialStarted"));
        Assert.Equal([13, 14, 15, 9, 17], Milestones("tutorialEnded"));
        AssertBelongings();
        Assert.Equal(Level.PlayerLevel, QuestController.Instance.GetQuestById("Q3")?.CurrentValue);

        IEnumerable<int> Milestones(string name) =>
            from report in analytics.Events
            where report.Name == name
            select report.Parameters.GetInt("tutorialStep");
    }

    [Fact]
    public void A_skip_leaves_a_profile_that_can_play_and_a_later_one_takes_nothing_away()
    {
        using var player = new NewPlayer(step: TutorialSteps.ChestTutorial);
        player.PlayUntilDialog(UpgradeCard);

        // Rejecting the dialog skips the rest of the menu lessons. The game then tries the first
        // battle and, having no server, reports the lost connection.
        ZurazUIDialog.Instance.ActionReject();
        player.PlayUntil(static () => Popup == FeedbackScreen.ConnectionLost);
        Assert.Equal((TutorialSteps.MissionTutorial, 2, 500), (NewPlayer.Step, Level.PlayerLevel, CurrencyGold.Gold));

        // One more gold piece marks the profile: a second skip that set the gold to its amount
        // again would return 500 instead of 501.
        CurrencyGold.AddGold(1);
        NewPlayer.Tutorial.CurrentTutorialStep = TutorialSteps.LeagueTutorial;
        NewPlayer.Tutorial.SkipTutorial();
        Assert.Equal((TutorialSteps.Finished, 501), (NewPlayer.Step, CurrencyGold.Gold));
    }

    [Fact]
    public async Task A_restart_repeats_the_lessons_and_gives_nothing_twice()
    {
        await using var server = await TestBackend.StartAsync();
        using var player = new NewPlayer(server.Port, TutorialSteps.ChestTutorial, hasBackend: true);
        // Registering has to wait until the balancing has been loaded and the first lesson is
        // open.
        player.PlayUntil(static () => Balancing.IsBalancingLoaded && NewPlayer.OpenDialog is not null);
        ServerCommunicationController.Instance.Register("Ylva");
        // Stops after the chest and quest rewards, in the middle of the upgrade and at the last
        // lesson, the places where a repeated run could pay or charge twice.
        foreach (int dialog in (int[])[StartUpgradeQuest, SkipUpgrade, FirstBattle])
        {
            player.PlayUntilDialog(dialog);
            player.Restart();
        }
        player.Dialogs.Clear();

        player.PlayUntil(static () => Popup == FeedbackScreen.SpecialOffer);

        // Although the last restart came at FirstBattle, the lessons begin again at OpenChest. The
        // belongings must still be those of a single pass.
        Assert.Equal(MenuLessons, player.Dialogs);
        AssertBelongings();
        player.Restart();
        player.PlayUntil(static () => ServerCommunicationController.Instance.IsRegisteredOnServer);
        // The lessons must not have sent or saved up any league points, nor moved the player off
        // stage 0.
        Assert.Equal(
            (0, 0u, 0),
            (server.Count("PUT score"), GameController.Instance.UnbookedLeaguePoints, League.CurrentPlayerStage)
        );
    }

    [Fact]
    public void A_start_that_resumes_the_lessons_praises_nobody_for_a_fight()
    {
        using var player = new NewPlayer(step: TutorialSteps.ChestTutorial);
        bool isPraised = false;
        // Once seen, the praise stays noted, even if it is gone by the time the dialog opens.
        // Without a black screen the pattern simply yields false.
        player.Looking += () => isPraised |= Scenes.Find<UIBlackScreen>() is { RoundFinished.IsActive: true };

        player.PlayUntilDialog(OpenChest);

        Assert.False(isPraised);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_lessons_go_on_for_somebody_who_waits_the_upgrade_out(bool isDialogOpen)
    {
        using var player = new NewPlayer(step: TutorialSteps.ChestTutorial);
        player.PlayUntilDialog(SkipUpgrade);
        // The second row lets the dialog close first, so the upgrade ends once under the open text
        // and once while the lesson waits for the click.
        if (!isDialogOpen)
            player.PlayUntil(static () => NewPlayer.OpenDialog is null);

        // The jump has to outlast the running upgrade, so that there is nothing left to skip.
        LetTimePass(TimeSpan.FromHours(3));
        player.Advance(5);
        player.PlayUntil(static () => Popup == FeedbackScreen.SpecialOffer);

        Assert.Equal(MenuLessons, player.Dialogs);
    }

    [Fact]
    public void Without_a_server_the_first_battle_says_so_and_waits_on_the_main_screen()
    {
        using var player = new NewPlayer(step: TutorialSteps.ChestTutorial);
        for (int start = 0; start < 2; start++)
        {
            player.PlayUntil(static () => Popup == FeedbackScreen.ConnectionLost);
            Assert.Equal((GameScreen.MainScreen, TutorialSteps.MissionTutorial), (MenuWorld.Screen, NewPlayer.Step));
            // The message has to go away and come back, which shows that the battle is tried again
            // and that the player is not stranded after the first failure. The second round
            // repeats this after a restart.
            player.PlayUntil(static () => Popup == FeedbackScreen.None);
            player.PlayUntil(static () => Popup == FeedbackScreen.ConnectionLost);
            player.Restart();
        }
    }

    [Fact]
    public void The_league_is_introduced_once_and_keeps_the_first_matchs_points()
    {
        using var player = new NewPlayer(step: TutorialSteps.LeagueTutorial);
        player.PlayUntilDialog(LeagueBegins);
        // The league and its 300 points exist before the lessons introduce it. An introduction
        // that started the league anew would lose them, which the last check would notice.
        League.StartBotLeague();
        OnlineGame.Book(300);
        foreach (int dialog in LeagueLessons)
        {
            player.PlayUntilDialog(dialog);
            player.Restart();
        }
        player.Dialogs.Clear();

        ClickEverywhere(player, static () => NewPlayer.Tutorial.IsLeagueTutorialFinished());
        player.Restart();
        player.PlayUntil(static () => MenuWorld.Screen == GameScreen.MainScreen);
        player.Advance(3);

        // Having once reached OpenLeague, a player is spared LeagueBegins and IslandTour, but the
        // last three lessons are repeated until they are finished.
        Assert.Equal([OpenLeague, LeagueRanking, LeagueGoal], player.Dialogs);
        Assert.Equal((true, 300), (League.IsBotLeagueActive, League.GetPlayerScoreEntry().Score));
    }

    [Fact]
    public void The_heroes_come_before_the_league_also_after_a_restart_at_each_dialog()
    {
        using var player = StartWithHeroes(TutorialSteps.LeagueTutorial);
        foreach (int dialog in HeroLessons)
        {
            player.PlayUntilDialog(dialog);
            player.Restart();
        }
        player.Dialogs.Clear();

        // The hero lesson, unlike the league's, starts from its first dialog after each restart
        // until a hero has been summoned.
        player.PlayUntil(static () => NewPlayer.Tutorial.HasPlayedHeroTutorial);
        player.Advance(6);
        // The hero lesson ends on the heroes' screen, and the league's lessons begin only from
        // home.
        player.Click(MainUIController.Instance.PanelButtonBar.Child("Tabs/Home"));
        player.PlayUntil(static () => NewPlayer.Tutorial.IsLeagueTutorialFinished());

        Assert.Equal([.. HeroLessons, .. LeagueLessons], player.Dialogs);
        Assert.Equal(Hero.HeroIds.Vikings_Nurgrim, Player.Instance.CurrentNation.GetCurrentHero()?.Id);
    }

    /// <summary>
    /// Each row names the dialog at which the gift arrives and the last one that must still come
    /// before it. HeroesExplained lets the hero lesson finish but not the league's begin.
    /// </summary>
    [Theory]
    [InlineData(HeroesExplained, SummonHero)]
    [InlineData(SummonHero, SummonHero)]
    [InlineData(LeagueBegins, LeagueGoal)]
    [InlineData(LeagueRanking, LeagueGoal)]
    public void A_gift_that_arrives_in_a_lesson_waits_for_its_end(int arrivesAt, int lastDialog)
    {
        using var player = StartWithHeroes(TutorialSteps.LeagueTutorial);
        player.PlayUntilDialog(arrivesAt);

        DailyRewardController.GiveUserReward(RewardType.Gold, 100, autoRedirectToScreen: true);
        player.PlayUntil(static () => Popup == FeedbackScreen.RewardResult);
        int[] story = [.. HeroLessons, .. LeagueLessons];
        // Cuts the story after the last dialog: SummonHero has index 3, so the first four are
        // expected, and LeagueGoal has index 8, so all nine are.
        Assert.Equal(story[..(Array.IndexOf(story, lastDialog) + 1)], player.Dialogs);
        Assert.True(NewPlayer.Tutorial.HasPlayedHeroTutorial);

        // Back on the main screen the story must go on where the gift cut in. For the two league
        // rows it is already complete, and no dialog may be added.
        UIFeedbackController.Instance.CloseFeedbackScreen();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        player.PlayUntil(static () => NewPlayer.Tutorial.IsLeagueTutorialFinished());
        Assert.Equal(story, player.Dialogs);
    }

    [Fact]
    public async Task The_question_for_a_name_does_not_cover_the_tour_of_the_islands()
    {
        await using var server = await TestBackend.StartAsync();
        using var player = new NewPlayer(server.Port, TutorialSteps.LeagueTutorial, hasBackend: true);
        player.PlayUntilDialog(IslandTour);
        // Registration is asked for right after the text has closed, while the tour itself is
        // still under way.
        player.PlayUntil(static () => NewPlayer.OpenDialog is null);

        SaveController.Instance.RegisterPlayer();
        player.PlayUntil(static () => Popup == FeedbackScreen.PlayerName);

        Assert.True(NewPlayer.Tutorial.IsLeagueTutorialFinished());
    }

    [Fact]
    public void Who_cannot_pay_for_the_hero_can_leave_and_begins_again_at_his_next_visit()
    {
        using var player = StartWithHeroes(TutorialSteps.Finished);
        // With no globes left the summoning cannot be paid, so the offer to exchange opens in the
        // middle of the lesson.
        CurrencyGlobe.RemoveGlobes(CurrencyGlobe.Globes, SinkType.Tutorial);
        player.PlayUntil(static () => Popup == FeedbackScreen.ExchangeToMana);
        player.PlayUntil(static () => Popup == FeedbackScreen.None);
        player.Advance(1);

        player.Click(MainUIController.Instance.PanelHeroes.Child("SummonedHeroSlot/Play"));
        player.Advance(1);
        // Leads home, where the question about leaving the game appears; the second Escape takes
        // it away again, so that the tabs can be clicked.
        player.Press("Escape");
        player.Advance(1);
        Assert.Equal((GameScreen.MainScreen, FeedbackScreen.ExitGame), (MenuWorld.Screen, Popup));
        player.Press("Escape");
        player.Advance(1);

        CurrencyGlobe.AddGlobes(10);
        player.Click(MainUIController.Instance.PanelButtonBar.Child("Tabs/Heroes"));
        player.PlayUntil(static () => NewPlayer.Tutorial.HasPlayedHeroTutorial);
        // The lesson that was left counts for nothing, so the next visit shows all its dialogs
        // again.
        Assert.Equal([.. HeroLessons, .. HeroLessons], player.Dialogs);
    }

    [Fact]
    public async Task A_new_player_comes_home_with_the_face_that_others_know_him_by()
    {
        await using var server = await TestBackend.StartAsync();
        using var player = new NewPlayer(server.Port, hasBackend: true);

        player.PlayUntilDialog(OpenChest);

        var avatar = MainUIController.Instance.PanelTopBar.GetInChildren<UIPrestigeLevel>()!;
        Assert.Equal(
            PlayerPortraits.Find(PlayerPortraits.Choose(Multiplayer.Client.LocalPlayer)),
            avatar.ImagePlayerAvatar.Sprite
        );
    }

    [Fact]
    public async Task A_new_player_is_registered_by_his_name_plays_the_bot_league_and_rises_to_the_first_island()
    {
        await using var server = await TestBackend.StartAsync();
        using var player = new NewPlayer(server.Port, hasBackend: true);
        player.PlayUntilDialog(CollectSoldiers);
        // the fights and the menus have their own tests
        SaveController.Commit(static () => NewPlayer.Tutorial.CurrentTutorialStep = TutorialSteps.MissionTutorial);
        // The step was set by hand and committed, so the restart resumes at the first real match.
        player.Restart();
        // with the first mission's points, which wait for the first league
        player.PlayUntilDialog(MissionReward);
        player.Restart();

        player.PlayUntil(static () => NewPlayer.Tutorial.IsLeagueTutorialFinished());
        // The bot league is played without the backend's scores, so nothing may have been sent by
        // now, although the player has points and leads the ranking.
        Assert.Equal(0, server.Count("PUT score"));
        Assert.Equal(("YLVA", "1000"), (Player.Instance.PlayerName, GameState.Instance.UserIdFromServer));
        Assert.Equal((true, 1), (League.IsBotLeagueActive, League.GetCurrentPlayerRank()));
        Assert.True(League.GetPlayerScoreEntry().Score > 0);

        // Outlasts the bot league, after which the player must rise to stage 1 and its league
        // "1-1".
        LetTimePass(TimeSpan.FromDays(4));
        player.PlayUntil(static () => League.CurrentLeagueData.LeagueID == "1-1");
        Assert.Equal((false, 1), (League.IsBotLeagueActive, League.CurrentPlayerStage));
    }

    [Fact]
    public void A_level_whose_match_was_closed_is_celebrated_at_the_next_start_and_leads_to_its_heroes()
    {
        using var player = new NewPlayer(step: TutorialSteps.Finished);
        player.PlayUntil(static () => MenuWorld.Screen == GameScreen.MainScreen);
        NewPlayer.Tutorial.HasPlayedHeroTutorial = false;
        // The level is gained while the battle screen is open, so it cannot be celebrated before
        // the restart cuts the match off.
        MainUIController.Instance.OpenScreen(GameScreen.Battle);
        Level.AddXp(Level.GetRequiredXpForLevel(1) + Level.GetRequiredXpForLevel(2));
        player.Restart();

        // Uses Advance instead of PlayUntil, which would click the popup away. It waits up to 300
        // steps of 0.2 seconds, one minute.
        for (int i = 0; i < 300 && NewPlayer.Popup is null; i++)
            player.Advance(0.2);
        Assert.Equal((FeedbackScreen.LevelUpUnlock, null), (NewPlayer.Popup, NewPlayer.OpenDialog));
        // Four seconds later the celebration must still stand alone, without the hero lesson
        // opening over it.
        player.Advance(4);
        Assert.Equal((FeedbackScreen.LevelUpUnlock, null), (NewPlayer.Popup, NewPlayer.OpenDialog));
        player.PlayUntilDialog(HeroesUnlocked);

        // The level has been celebrated by now, so another start must not bring the popup back.
        player.Restart();
        player.Advance(5);
        Assert.Null(NewPlayer.Popup);
    }

    private static void LetTimePass(TimeSpan time)
    {
        // Counts from the real time, so calls do not add up: two jumps of three hours still end
        // three hours ahead. The fake clock then stands still. TimeController is given the new
        // time too, as it keeps the server's time.
        DeviceClock.Provider = new FakeTimeProvider(DateTimeOffset.UtcNow + time);
        TimeController.Instance.ApplyServerTime(DeviceClock.UtcNow);
    }

    internal static NewPlayer StartWithHeroes(int step)
    {
        var player = new NewPlayer(step: step);
        // The main screen must be reached first, so that the profile is loaded before the hero
        // lesson is marked as unplayed and the XP for two levels is added.
        player.PlayUntil(static () => MenuWorld.Screen == GameScreen.MainScreen);
        NewPlayer.Tutorial.HasPlayedHeroTutorial = false;
        Level.AddXp(Level.GetRequiredXpForLevel(1) + Level.GetRequiredXpForLevel(2));
        return player;
    }

    /// <summary>Reads the dialogs, but never looks where the finger points.</summary>
    private static void ClickEverywhere(NewPlayer player, Func<bool> isDone)
    {
        // The fixed seed makes the same points come up in each run, so a lesson that hangs can be
        // reproduced.
        var random = new Random(1);
        for (int click = 0; !isDone(); click++)
        {
            Assert.True(click < 20000, $"stuck after {string.Join(' ', player.Dialogs)}");
            // An open dialog is read to its end. Otherwise each twentieth round, beginning with
            // the first, presses Escape and the others click a random point, so the lessons have
            // to guide the player without his looking at the finger.
            if (NewPlayer.OpenDialog is { } dialog)
                player.PlayUntil(() => NewPlayer.OpenDialog != dialog);
            else if (click % 20 == 0)
                player.Press("Escape");
            else
                player.Click(World.Current.Input.ScreenSize * new Vector2(random.NextSingle(), random.NextSingle()));
        }
    }

    // the start amounts, plus the chest and the first quest, minus the upgrade and its skip
    internal static void AssertBelongings()
    {
        var cards = SkillCardController.Instance.GetAllSkillDatas().Where(static card => card.Amount > 0);
        // Cards that are known but not owned are filtered out, so a card given by mistake fails
        // here as well as a wrong amount.
        Assert.Equal([(1010, 1), (1040, 2), (1050, 1), (1051, 1)], cards.Select(static card => (card.ID, card.Amount)));
        Assert.Equal((750, 31, 12), (CurrencyGold.Gold, CurrencyRuby.Rubies, CurrencyGlobe.Globes));
        Assert.Equal(2, Level.PlayerLevel);
    }
}
