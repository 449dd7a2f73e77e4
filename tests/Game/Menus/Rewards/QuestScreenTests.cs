namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;

public sealed class QuestScreenTests : RewardScreenFixture
{
    // the level of the player in tests has finished some quests
    public QuestScreenTests() =>
        QuestController.Instance.QuestList.Quests.ForEach(static quest => quest.ResetProgress());

    private static List<UIQuestEntry> Rows => Shown<UIQuestEntry>();
    private static string[] Ids => [.. Rows.Select(static row => row.GetCurrentQuestId())];

    [Fact]
    public void Finished_quests_come_first_and_a_claim_pays_once_after_its_flight()
    {
        SetState(QuestState.Done, "Q2", "Q7");
        SetState(QuestState.Rewarded, "Q1");
        Open(GameScreen.MainScreen);
        Assert.Equal("2", Shown<UIQuestIndicator>()[0].IndicatorText.Value);
        Tap(Shown<UIQuestButton>().Single());
        Menu.Advance(2);
        int gold = CurrencyGold.Gold;
        Assert.Equal(["Q2", "Q7", "Q1"], [.. Ids[..2], Ids[^1]]);

        Tap(Rows[0], "Collect", times: 2);
        Menu.Advance(1.4);
        Assert.Equal(gold, CurrencyGold.Gold);
        Menu.Advance(2);

        Assert.Equal(gold + 300, CurrencyGold.Gold);
        Assert.Equal(["Q7", "Q1", "Q2"], [Ids[0], .. Ids[^2..]]);
        Assert.Equal(["38/40 open", "2/40 done"], Shown<UIQuestTabButton>().Select(static tab => tab.Label.Value));
    }

    [Theory]
    [InlineData("Home")]
    [InlineData("Quests")] // reopens the screen
    public void A_claim_counts_before_its_flight_and_is_paid_when_that_is_cut_off(string tab)
    {
        SetState(QuestState.Done, "Q2");
        Open(GameScreen.Quest);
        int gold = CurrencyGold.Gold;

        Tap(Rows[0], "Collect");
        Assert.Equal((false, gold), (QuestController.Instance.HasDoneQuests(), CurrencyGold.Gold));
        Menu.Tap($"panelButtonBar/Tabs/{tab}");
        Open(GameScreen.Quest);
        Assert.Equal(gold + 300, CurrencyGold.Gold);
        Assert.Empty(Shown<RewardIcon>());
        Menu.Advance(2);

        Assert.Equal(gold + 300, CurrencyGold.Gold);
    }

    [Fact]
    public void Every_visit_begins_on_the_tab_of_the_open_quests()
    {
        Open(GameScreen.Quest);
        Tap(Shown<UIQuestTabButton>()[1]);
        Open(GameScreen.MainScreen);
        Open(GameScreen.Quest);

        Assert.Equal(
            [true, false],
            Shown<UIQuestTabButton>().Select(static tab => tab.Object.GetRequired<Toggle>().IsOn)
        );
    }

    [Fact]
    public void In_the_tutorial_a_row_answers_only_after_its_dialog()
    {
        TutorialController.Instance.CurrentTutorialStep = TutorialSteps.QuestTutorial;
        QuestController.Instance.ResetQuests();
        Open(GameScreen.Quest);

        CloseDialog();
        Tap(Rows[1], "Go");
        Tap(Rows[0], "Collect");
        Menu.Advance(2);
        Assert.Equal((GameScreen.Quest, Quest.UpgradeQuestId), (MenuWorld.Screen, Ids[0]));

        CloseDialog();
        Tap(Rows[0], "Go");
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
    }

    [Fact]
    public void The_quest_card_is_revealed_by_its_dialog_and_leads_on()
    {
        var tutorial = TutorialController.Instance;
        tutorial.CurrentTutorialStep = TutorialSteps.QuestTutorial - 1;
        var card = Templates
            .Create("QuestCard", parent: MainUIController.Instance.PanelMain)
            .GetRequired<UIQuestSkillCard>();
        Assert.True(card.IsFold);

        Wiring.Raise<UIQuestSkillCard>(
            typeof(ZurazUIDialog),
            nameof(ZurazUIDialog.OnTutorialDialogClosed),
            TutorialDialogs.TurnQuestCard
        );
        Menu.Advance(2);
        Assert.Contains("Quests", MenuWorld.Read(card.Object));
        CloseDialog();
        Tap(card);
        Assert.Equal(TutorialSteps.QuestTutorial, tutorial.CurrentTutorialStep);

        tutorial.CurrentTutorialStep = TutorialSteps.Finished;
        Open(GameScreen.MainScreen);
        Menu.Advance(1);
        Tap(card);
        Assert.Equal(GameScreen.Quest, MenuWorld.Screen);
    }

    private static void SetState(QuestState state, params string[] ids)
    {
        foreach (var quest in QuestController.Instance.QuestList.Quests.Where(quest => ids.Contains(quest.ID)))
            quest.QuestState = state;
    }

    private void CloseDialog()
    {
        Menu.Advance(1);
        // the first time completes the text
        ZurazUIDialog.Instance.ActionCloseDialog();
        ZurazUIDialog.Instance.ActionCloseDialog();
        Menu.Advance(0.5);
    }
}
