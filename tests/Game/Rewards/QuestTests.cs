/*
 * Checks quests from the report of progress to the claimed reward, and how they appear to the
 * player. Actions reach the quest controller as a quest type, a target type and a value; matching
 * quests move forward, and finished ones wait in the done list until their reward is claimed. One
 * test uses a single Quest, while the others go through the controller and the game's own quest
 * list. Further tests cover the arrow that points to a started quest and the state that the
 * tutorial relies on.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.UI.Layout;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class QuestTests : IDisposable
{
    private readonly SavedGame game = new();

    private static QuestController Quests => QuestController.Instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Level and Day set the progress to the reported total, even downwards from 7 to 5, while
    /// Chest adds to it, so 4 and 4 give 8. Both stay within 0 and the target of 10. Adding
    /// int.MaxValue must end at 10 and not overflow into a negative number.
    /// </summary>
    [Theory]
    [InlineData(QuestTargetType.Level, 7, 5, 5)] // totals replace the progress
    [InlineData(QuestTargetType.Day, 4, 4, 4)]
    [InlineData(QuestTargetType.Level, 7, 12, 10)]
    [InlineData(QuestTargetType.Chest, 4, 4, 8)]
    [InlineData(QuestTargetType.Chest, 4, -9, 0)]
    [InlineData(QuestTargetType.Chest, 4, int.MaxValue, 10)]
    public void A_report_moves_the_progress_within_its_range(QuestTargetType target, int before, int value, int after)
    {
        var quest = new Quest
        {
            QuestType = QuestType.Play,
            QuestTargetType = target,
            TargetValue = 10,
            CurrentValue = before,
        };

        // A report of another type must leave the progress alone, or the additions expected below
        // would start from the wrong value.
        Assert.False(quest.CheckQuest(QuestType.Use, target, value));
        Assert.Equal(after == 10, quest.CheckQuest(QuestType.Play, target, value));
        Assert.Equal(after, quest.CurrentValue);
    }

    [Fact]
    public void A_finished_quest_survives_a_restart_and_is_paid_once()
    {
        var completed = new List<string>();
        QuestController.OnQuestComplete += quest => completed.Add(quest.ID);
        Quests.CheckQuests(QuestType.Play, QuestTargetType.OnlineMatch, 10);
        game.Advance();
        game.Restart();
        // Each id is there once, so loading the finished quests after the restart does not
        // announce them again.
        Assert.Equal(["Q2", "Q21"], completed);
        Assert.Equal(completed, Quests.GetListOfDoneQuests().Select(static quest => quest.ID));
        // Taken after the quests are finished but before the claim, so the difference is the
        // reward alone.
        var (before, sink, claimed) = (Belongings.Now, new RecordingSink(), Quests.GetListOfDoneQuests()[0]);

        Quests.GiveQuestRewardToPlayer(claimed);
        // A second claim must neither pay nor report again; Single would fail on two transactions.
        Quests.GiveQuestRewardToPlayer(claimed);

        Assert.Equal("quest:Q2", sink.Single("transaction").GetText("transactionName"));
        game.Restart();
        Assert.Equal(before.Plus(gold: claimed.RewardValue), Belongings.Now);
        Assert.Equal("Q2", Assert.Single(Quests.GetListOfRewardedQuests()).ID);
        Assert.Equal(10, Quests.GetQuestById("Q16")?.CurrentValue);
    }

    [Fact]
    public void The_games_own_actions_reach_their_quests()
    {
        var cards = SkillCardController.Instance;
        var sword = cards.GetSkillDataById(1050);

        // Asks for the needed amount again in each pass, as it belongs to the level reached by
        // then.
        while (Level.PlayerLevel < 15)
            Level.AddXp(Level.GetXpAmountForLevelUp());
        cards.SetSkillHealthToMaxValue(sword);
        // The upgrade has to be running before it can be skipped.
        sword.StartSkillUpgrade();
        cards.SkipUpgrade(sword);
        ChestController.Instance.TestAddChest();
        MainUIController.Instance.OpenScreen(GameScreen.Settings);

        Assert.Equal(
            ["Q1", "Q15", "Q3", "Q6", "Q11", "Q4", "Q14", "Q18", "Q29", "Q36"],
            Quests.GetListOfDoneQuests().Select(static quest => quest.ID)
        );
    }

    [Fact]
    public void A_started_quest_shows_its_arrow_once_its_screen_is_there()
    {
        var arrow = new SceneObject("Arrow");
        arrow.Add<Rect>();
        // Starts inactive, so that the trigger has its arrow and quest types before SetActive
        // brings it to life.
        var control = new SceneObject("Control", active: false);
        var trigger = control.Add<QuestTriggerArrow>();
        (trigger.ArrowTransform, trigger.MoveOffset) = (arrow, 20);
        (trigger.QuestTypes, trigger.QuestTargetTypes) = ([QuestType.Play], [QuestTargetType.OnlineMatch]);
        control.SetActive(true);
        // Leaves the main screen first, so that the quest starts while its screen is not there.
        MainUIController.Instance.OpenScreen(GameScreen.Settings);
        var screens = new List<GameScreen>();
        // Records the screen at the moment of the event. The single MainScreen expected below
        // shows that the start was not announced on the settings screen.
        QuestController.OnQuestStart += _ => screens.Add(MainUIController.Instance.CurrentGameScreen);

        Quests.StartQuest(Quests.GetListOfOpenQuests().First(static quest => quest.QuestType == QuestType.Play));
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        game.Advance(1);

        Assert.Equal([GameScreen.MainScreen], screens);
        Assert.True(arrow.IsActive);
        // The arrow has moved by its MoveOffset of 20 in the negative direction, with a tolerance
        // of 0.5 for the animation.
        Assert.Equal(-20, arrow.Rect.At.Y, 0.5);
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ChangeLog);
        // Opening a popup hides the arrow and puts it back to its resting position.
        Assert.Equal((false, 0), (arrow.IsActive, arrow.Rect.At.Y));
    }

    [Fact]
    public void The_tutorial_finds_its_first_quest_claimable_and_the_upgrade_quest_open()
    {
        Quests.CheckQuests(QuestType.Unlock, QuestTargetType.Level, 3);
        Quests.CheckQuests(QuestType.Upgrade, QuestTargetType.Skill, 1);
        Quests.CheckQuests(QuestType.Use, QuestTargetType.Skill, 3);

        // Resets the quests at both tutorial steps in turn, on top of the progress reported above.
        // The assertions look at the state after the second reset.
        foreach (int step in (int[])[TutorialSteps.ChestTutorial, TutorialSteps.QuestTutorial])
        {
            TutorialController.Instance.CurrentTutorialStep = step;
            Quests.ResetQuests();
        }

        Assert.Equal(Quest.FirstQuestId, Assert.Single(Quests.GetListOfDoneQuests()).ID);
        Assert.Equal(Quest.UpgradeQuestId, Quests.GetListOfOpenQuests()[0].ID);
    }
}
