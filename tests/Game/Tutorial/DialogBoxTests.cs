/*
 * Drives the dialog box through a MenuWorld with taps, keys and direct calls: tutorial dialogs,
 * the rating, the greeting and questions with two answers. The constructor diverts web links into
 * one list and the indices of closed tutorial dialogs into another, and the tests compare these
 * with what is shown. LoadBox brings up the dialog scene with a tutorial step, which decides what
 * may open, and AskForRating prepares and requests the rating. Text is written over time, so what
 * an input does depends on how far the world was advanced before it.
 */
namespace Marchwyn.Tests.Game.Tutorial;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Leagues;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;
using Character = Marchwyn.Core.Enums.ZurazDialogCharacter;
using Layout = Marchwyn.Core.Enums.ZurazDialogLayout;
using Trigger = Marchwyn.Core.Enums.ZurazDialogTrigger;

public sealed class DialogBoxTests : IDisposable
{
    private const string RatingPage = "https://example.org/rate";

    private readonly MenuWorld menu = new();
    private readonly List<Uri> opened = [];
    private readonly List<int> closed = [];

    public DialogBoxTests()
    {
        // Links end up in the list, and no browser opens during a test.
        WebLinks.Browser = opened.Add;
        ZurazUIDialog.OnTutorialDialogClosed += closed.Add;
    }

    private static ZurazUIDialog Box => ZurazUIDialog.Instance;
    private static bool IsOpen => ZurazUIDialog.IsShown;
    /// <summary>
    /// There are two backgrounds, and a closed dialog must leave neither of them behind.
    /// </summary>
    private static bool IsDimmed => Box.BlackBackground.IsActive || Box.MenuBlackBackground.IsActive;
    private static string Speech => Box.DialogDescription.Text.Value;

    public void Dispose() => menu.Dispose();

    [Theory]
    [InlineData(0.1)] // before the typing starts
    [InlineData(0.8)]
    public void A_tap_completes_the_text_and_continue_closes_the_dialog_once(double tapAfterSeconds)
    {
        LoadBox(TutorialSteps.LeagueTutorial);
        // Replaced at once by the next dialog. Only that one may speak and be reported as closed.
        Box.ShowTutorialDialog(30, Character.SoldierHappy);
        Box.ShowTutorialDialog(TutorialDialogs.ChooseHero, Character.HeroNurgrim);
        menu.Advance(tapAfterSeconds);
        // The whole text is laid out from the start and appears by opacity, so a transparent last
        // glyph means that it is still being written.
        Assert.Equal(0, Box.DialogDescription.Text.Glyphs[^1].Color?.A);
        Assert.False(Box.ButtonContinue.IsActive);

        menu.Tap("DialogTapArea");
        menu.Advance(0.6);
        Assert.Equal(Texts.Get("Tutorial.42.Description"), Speech);
        Assert.Equal(1, Box.DialogDescription.Text.Glyphs[^1].Color?.A);
        Assert.False(Box.ContinueFinger.IsActive);
        // A tap beside the button does not close the dialog but brings up the finger that points
        // to it.
        menu.Tap("DialogMissArea");
        Assert.True(Box.ContinueFinger.IsActive);
        // Escape must not close a tutorial dialog, so nothing is reported yet.
        menu.Press("Escape");
        Assert.Empty(closed);

        menu.Tap("DialogContinue");
        // Further calls after the tap must not report the dialog again.
        Box.ActionCloseDialog();
        Box.ActionCloseDialog();
        Assert.Equal([TutorialDialogs.ChooseHero], closed);
        // nobody hides this dialog outside the hero screen
        menu.Advance(0.3);
        Assert.False(IsOpen || IsDimmed);
    }

    [Fact]
    public void The_second_click_of_a_double_click_hits_nothing_behind_the_box()
    {
        LoadBox(TutorialSteps.Finished);
        var shop = NewPlayer.Shown<UIMainBarButton>().Single(static tab => tab.GetGameScreen() == GameScreen.Shop);
        Box.ShowZurazDialog(1, Trigger.Hero, Character.SoldierHappy, Layout.TapContinue);
        // Lets the text finish, so that the first click closes the box instead of completing the
        // text.
        menu.Advance(2);

        // The clicks aim at the shop tab behind the box. The first closes the box, and the second
        // must not reach the tab. After 0.3 seconds the same tab works.
        MenuWorld.Tap(shop.Object, () => menu.Advance(), times: 2);
        Assert.Equal((false, GameScreen.MainScreen), (IsOpen, MenuWorld.Screen));
        menu.Advance(0.3);
        MenuWorld.Tap(shop.Object, () => menu.Advance());
        Assert.Equal(GameScreen.Shop, MenuWorld.Screen);
    }

    /// <summary>
    /// Dialog 5 stays shut, 1 opens but its closing is not reported, and 46 opens and is reported.
    /// </summary>
    [Theory]
    [InlineData(5, false, false)]
    [InlineData(1, true, false)]
    [InlineData(46, true, true)]
    public void After_the_tutorial_few_dialogs_open_and_fewer_are_reported(int index, bool opens, bool isReported)
    {
        LoadBox(TutorialSteps.Finished);
        Box.ShowTutorialDialog(index, Character.SoldierHappy);
        Assert.Equal((opens, opens), (IsOpen, IsDimmed));
        Box.CloseDialog();
        Assert.Equal(isReported, closed.Contains(index));
    }

    [Fact]
    public void Every_dialog_has_a_text_that_fits_and_every_speaker_a_figure()
    {
        LoadBox(TutorialSteps.LeagueTutorial);
        // the script would react to dialogs of a match that is not there
        TutorialController.Instance.IsEnabled = false;
        // Sixteen letters, so that a text with the name in it is measured at a good length.
        Player.Instance.PlayerName = "RAGNARLODBROKSON";
        // Constants that have no dialog of their own. A new constant without a text has to be
        // added here, or the loop below fails.
        int[] withoutDialog =
        [
            TutorialDialogs.Ambush,
            TutorialDialogs.FirstSkill,
            TutorialDialogs.FirstSkillUsed,
            TutorialDialogs.TreasureAppears,
            TutorialDialogs.ArenaEnds,
        ];
        // Read by reflection, so a new constant is tested without a change here. A field that is
        // not a constant would throw.
        var all = typeof(TutorialDialogs).GetFields().Select(static field => (int)field.GetRawConstantValue()!); // constants
        foreach (int index in all.Except(withoutDialog))
        {
            Box.ShowTutorialDialog(index, Character.SoldierHappy);
            menu.Advance();
            // A text key or an opening bracket in the speech means that a text or a replacement is
            // missing.
            Assert.DoesNotMatch(@"\.Description|\[", Speech);
            Assert.True(Box.DialogDescription.Text.FittedSize >= 36, Speech);
        }
        foreach (var character in Enum.GetValues<Character>())
        {
            Box.ShowTutorialDialog(1, character);
            var figures = Box.GoDialogCharacter.GetAllInChildren<SpeakerFigure>();
            // Freja is the one speaker without a figure. For the others exactly one may remain
            // from the dialogs shown before.
            Assert.Equal(character == Character.HeroFreja ? 0 : 1, figures.Count);
            Assert.DoesNotContain(".", Box.DialogCharacter.Value);
        }
    }

    /// <summary>
    /// Four or five stars lead to the page, three to a mail after a second continue. A continue
    /// without a star leads nowhere, so the third case can still choose five. A null address
    /// expects no link at all.
    /// </summary>
    [Theory]
    [InlineData("Star4 DialogContinue", RatingPage)]
    [InlineData("Star3 DialogContinue DialogContinue", "mailto:help@example.org?subject=My%20thoughts")]
    [InlineData("DialogContinue Star5 DialogContinue", RatingPage)]
    [InlineData("Star5 DialogReject", null)]
    [InlineData("Escape", null)]
    public void The_rating_leads_to_the_page_or_a_mail_and_is_asked_once(string inputs, string? address)
    {
        AskForRating(RatingPage, "help@example.org");
        foreach (string input in inputs.Split(' '))
        {
            // Gives the question time to be written, since an input during the writing does not
            // answer it.
            menu.Advance(2);
            if (input == "Escape")
                menu.Press(input);
            else
                menu.Tap(input);
        }
        Assert.Equal(address is null ? 0 : 1, opened.Count);
        // Passes without a look at the address when the list is empty, as it is when the address
        // is null.
        Assert.All(opened, link => Assert.StartsWith(address, link.AbsoluteUri));

        // Whatever the answer was, even a refusal, a second request must open nothing.
        AskForRating(RatingPage, "help@example.org");
        Assert.False(IsOpen || IsDimmed || UIFeedbackController.Instance.IsBusy);
    }

    [Fact]
    public void Escape_declines_no_question_that_is_still_being_written()
    {
        AskForRating(RatingPage, "help@example.org");

        // Only one second has passed, so this press meets a text in progress and the question
        // stays. The next one declines it.
        menu.Press("Escape");
        Assert.True(IsOpen);
        menu.Press("Escape");
        Assert.False(IsOpen);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void The_rating_comes_between_the_ladder_of_a_won_or_lost_season_and_the_next_season(int position)
    {
        var popups = UIFeedbackController.Instance;
        ServiceSettings.Current = new() { RatingUrl = RatingPage };
        Balancing.Instance.UrlEmail = "help@example.org";
        // Position 1 stands for the won season and 5 for the lost one.
        LeagueReplies.Send(LeagueReplies.Group("1-2"), result: LeagueReplies.Result("1-2", position));
        menu.Advance(17);
        // The order is ladder, rating, cut scene. Each Escape ends one step, and the rating must
        // not cover the ladder or be skipped by the cut scene.
        Assert.Equal((false, FeedbackScreen.LeagueDivision), (IsOpen, popups.CurrentFeedbackScreen));

        menu.Press("Escape");
        menu.Advance(3);
        Assert.Equal((true, FeedbackScreen.None), (IsOpen, popups.CurrentFeedbackScreen));

        menu.Press("Escape");
        menu.Advance(2);
        Assert.Equal((false, FeedbackScreen.LeagueCutScene), (IsOpen, popups.CurrentFeedbackScreen));
    }

    [Theory]
    [InlineData("", "help@example.org")]
    [InlineData(RatingPage, "")]
    public void The_rating_is_not_asked_without_its_page_or_mail_address(string page, string mail)
    {
        AskForRating(page, mail);
        Assert.False(IsOpen);
        // A rating that could not be asked is not used up and may come later.
        Assert.True(AppStartController.Instance.CanShowAppRatingDialog());
    }

    [Fact]
    public void A_refused_name_is_explained_and_the_form_stays()
    {
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);
        menu.Advance(1);
        MenuWorld.Find<GuiPlayerName>().OnEndEdit("admin");
        menu.Advance(3);
        Assert.Equal(Texts.Get("Tutorial.Hero.1.Description"), Speech);

        menu.Tap("DialogContinue");
        Assert.False(IsOpen || IsDimmed);
        // The explanation is not a tutorial dialog, so its closing must not be reported as one.
        Assert.Empty(closed);
        Assert.Equal(FeedbackScreen.PlayerName, UIFeedbackController.Instance.CurrentFeedbackScreen);
    }

    [Fact]
    public void The_name_form_takes_letters_also_after_a_click_beside_its_field()
    {
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);
        menu.Advance(1);
        var form = MenuWorld.Find<GuiPlayerName>();

        // The tap lands beside the input field, yet the letter typed next must arrive in it.
        menu.Tap("Question");
        menu.Advance();
        World.Current.Input.TypeCharacter('U');
        menu.Advance();

        Assert.Equal("U", form.InputField.Value);
    }

    [Fact]
    public void The_greeting_comes_once_in_24_hours_and_the_cloud_question_needs_its_service()
    {
        LoadBox(TutorialSteps.LeagueTutorial);
        // the game compares local times, and its day has 23 or 25 hours when summer time begins or ends
        var clock = new FakeTimeProvider(new DateTimeOffset(2026, 5, 4, 12, 0, 0, TimeSpan.Zero));
        // This clock moves only when it is advanced, and its local zone is UTC unless set
        // otherwise, so a day has 24 hours.
        DeviceClock.Provider = clock;
        var dialogs = ZurazDialogController.Instance;
        // The number is larger than the ticks of any DateTime. Such an entry must not keep the
        // greeting away.
        Preferences.Set("LastAppStartDialogTime", $"{long.MaxValue}");
        // The hours add up: greeted at 0, not at 23, and again at 23 + 1 = 24.
        foreach (var (hours, greets) in new[] { (0, true), (23, false), (1, true) })
        {
            clock.Advance(TimeSpan.FromHours(hours));
            dialogs.CheckToOpenZurazWelcomeDialog();
            Assert.Equal(greets, IsOpen);
            // Without this the box would still be open in the next round and count as a greeting.
            Box.HideDialog();
        }

        dialogs.ShowCloudSaveDialog();
        // Without a service the question is neither shown nor marked as seen, so it can still be
        // asked once there is one.
        Assert.False(IsOpen || dialogs.HasSeenCloudSaveDialog());
        CloudSave.Service = new CloudSaveTests.StubCloud();
        dialogs.ShowCloudSaveDialog();
        Box.ActionAccept();
        Assert.True(!IsOpen && dialogs.HasSeenCloudSaveDialog() && SaveController.Instance.IsCloudSaveEnabled());
    }

    [Theory]
    [InlineData(true, 162)]
    [InlineData(false, 161)]
    public void The_notification_question_sets_the_switch_and_is_answered(bool accepts, int reply)
    {
        LoadBox(TutorialSteps.LeagueTutorial);
        // Starts opposite to the answer, so the switch has to move in both cases.
        OptionController.Instance.IsNotificationActivate = !accepts;
        Box.ShowZurazDialog(160, Trigger.Notification, Character.SoldierNeutral, Layout.TwoButtons);
        (accepts ? (Action)Box.ActionAccept : Box.ActionReject)();
        // The answer leads on to a dialog of its own, 162 after yes and 161 after no.
        Assert.Equal((accepts, reply), (OptionController.Instance.IsNotificationActivate, Box.CurrentDialogIndex));
    }

    private void LoadBox(int step)
    {
        Scenes.Load(SceneNames.Dialog);
        menu.Advance(1);
        // Set after the scene has run for a second, so that its start cannot overwrite the step.
        TutorialController.Instance.CurrentTutorialStep = step;
    }

    /// <summary>
    /// Page and address must be set before the request, which opens nothing if either is empty.
    /// After the one second the box is open but its text is still being written.
    /// </summary>
    private void AskForRating(string page, string mail)
    {
        ServiceSettings.Current = new() { RatingUrl = page };
        Balancing.Instance.UrlEmail = mail;
        AppStartController.Instance.ShowAppRatingDialog();
        menu.Advance(1);
    }
}
