/*
 * Checks that whatever a tutorial text names can be used while its dialog is still open.
 * ClickAtOnce carries most of it: it plays on to a dialog, taps the text, clicks the target that
 * DialogTargets gives for that dialog and expects a condition to turn from false to true. Calls
 * within a test share one player and continue from where the call before ended, so they have to
 * stay in the order of the story.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using System.Numerics;
using Marchwyn.Modes;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Tests.Game.Tutorial.NewPlayer;
using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>A player who reads "Click the sword!" clicks the sword, not "Continue".</summary>
public sealed class DialogTargetTests
{
    [Fact]
    public void On_the_battlefield_what_a_text_asks_for_can_be_clicked_at_once()
    {
        using var player = new NewPlayer();
        ReadUpTo(player, CollectSoldiers);
        var start = Army.GetGroupCenter();
        // Walking has no button to hit, so this step measures the army's way instead of going
        // through ClickAtOnce. The start is taken before the first step.
        player.WalkTowards(start + Vector3.UnitX);
        player.Advance(3);
        Assert.True(Vector3.Distance(Army.GetGroupCenter(), start) > 5);

        ClickAtOnce(player, HoldLeftButton, static () => GUIController.Instance.IsSkillQuickEquipActive());
        ClickAtOnce(player, ChooseDragon, static () => Shown<UISkillDragonButton>().Any());
        ClickAtOnce(player, HoldRightButton, static () => GUIController.Instance.IsSkillQuickEquipActive());
        ClickAtOnce(player, StrikeWithSword, static () => OpenDialog == DefeatHunir);
    }

    [Fact]
    public void In_the_menus_what_a_text_asks_for_can_be_clicked_at_once()
    {
        using var player = new NewPlayer(step: TutorialSteps.ChestTutorial);
        ClickAtOnce(player, OpenChest, static () => ChestController.Instance.CountChestsReadyToOpen() == 0);
        ClickAtOnce(player, OpenQuests, static () => Step == TutorialSteps.QuestTutorial);
        ClickAtOnce(player, CollectQuestReward, static () => OpenDialog == StartUpgradeQuest);
        ClickAtOnce(player, StartUpgradeQuest, static () => MenuWorld.Screen == GameScreen.MainScreen);
        ClickAtOnce(player, UpgradeCard, static () => Popup == FeedbackScreen.SkillOverview);
        ClickAtOnce(player, SkipUpgrade, static () => Cards.Contains((1051, 1)));
    }

    [Fact]
    public void Heroes_and_league_can_be_clicked_at_once()
    {
        using var player = MenuLessonTests.StartWithHeroes(TutorialSteps.LeagueTutorial);
        ClickAtOnce(player, ChooseHero, static () => OpenDialog == SummonHero);
        // The menu is looked up only now, after the click on ChooseHero has led to SummonHero.
        var heroes = MenuWorld.Find<UITutorialHeroMenu>();
        ClickAtOnce(player, SummonHero, () => PointedAt == heroes.SummonButton);

        // the tile is only there when the tour of the islands has been seen
        player.PlayUntilDialog(OpenLeague);
        // Starting again brings OpenLeague up a second time, which ClickAtOnce then plays to.
        player.Restart();
        ClickAtOnce(player, OpenLeague, static () => MenuWorld.Screen == GameScreen.League);
    }

    [Fact]
    public void The_key_of_a_skill_that_the_text_asks_for_counts_too()
    {
        using var player = new NewPlayer();
        ReadUpTo(player, StrikeWithSword);

        // The wrong key comes first: if any key closed the dialog, the check on StrikeWithSword
        // would fail before "e" is tried.
        player.Press("w");
        player.Advance(3);
        Assert.Equal(StrikeWithSword, OpenDialog);
        player.Press("e");
        player.Advance(3);

        Assert.Equal(DefeatHunir, OpenDialog);
    }

    private static void ClickAtOnce(NewPlayer player, int dialog, Func<bool> hasCounted)
    {
        ReadUpTo(player, dialog);
        // A condition that already holds would make the last check pass without any click.
        Assert.False(hasCounted(), $"{dialog}: this was so before the click");
        Assert.True(player.Click(DialogTargets.Find(dialog)), $"{dialog}: there is nothing to click");
        player.Advance(3);
        Assert.True(hasCounted(), $"{dialog}: the click has not counted");
    }

    private static void ReadUpTo(NewPlayer player, int dialog)
    {
        player.PlayUntilDialog(dialog);
        // the screen behind it may still slide in
        player.Advance(1);
        // Nothing is asserted about this tap; it only brings the dialog to the state a reader
        // would leave it in.
        player.Click("DialogTapArea");
    }
}
