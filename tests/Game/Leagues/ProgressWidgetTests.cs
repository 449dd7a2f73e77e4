namespace Marchwyn.Tests.Game.Leagues;

using Marchwyn.Core;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

/// <summary>The widgets that no screen has yet.</summary>
public sealed class ProgressWidgetTests : IDisposable
{
    private readonly SavedGame game = new();
    private readonly SceneObject panel;

    public ProgressWidgetTests() => panel = new SceneObject("Panel", active: false);

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_timer_counts_down_to_zero_and_no_further()
    {
        LeagueReplies.Send(LeagueReplies.Group("1-1", secondsLeft: 90));
        var label = Add<Text>();
        label.Object.Add<UILeagueTimer>();
        panel.SetActive(true);
        Assert.Equal("Ends in 00:01:30", label.Value);

        game.Clock.Advance(TimeSpan.FromSeconds(100));
        game.Advance(1.1);

        Assert.Equal("Ends in 0", label.Value);
    }

    [Fact]
    public void A_league_label_keeps_its_text_and_notes_both_terms()
    {
        var label = Add<Text>();
        label.Term = "League.Division";
        var fixer = label.Object.Add<LeagueLabelLocalize>();

        panel.SetActive(true);

        Assert.Equal(
            ("Leagues", null, "SinglePlayerLeague.Division"),
            (label.Value, label.Term, fixer.SinglePlayerLeagueLocaKey)
        );
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void Every_second_reward_row_has_a_background(int counter, bool hasBackground)
    {
        var row = Add<UILeagueRewardEntry>();
        (row.CounterText, row.RewardValueText) = (Add<Text>(), Add<Text>());
        (row.RewardBackgroundImage, row.RewardDoneCheckMarkImage) = (Add<Image>(), Add<Image>());
        row.RewardImage = Add<Image>();

        row.Init(counter, new Reward(RewardType.Rubies, 5, ""), isDone: false);

        Assert.Equal((hasBackground, "+5"), (row.RewardBackgroundImage.IsEnabled, row.RewardValueText.Value));
        Assert.EndsWith("currencyIcon_Rubies", row.RewardImage.Sprite?.Name);
    }

    [Fact]
    public void The_level_bar_fills_up_before_it_starts_again_and_ends_at_the_maximum()
    {
        var bar = Add<NationHeroLevelBar>();
        (bar.ProgressFillBarImage, bar.Animator, bar.MaxLevelFx) = (Add<Image>(), Add<Animator>(), Add<Image>().Object);
        (bar.NationHeroLevelText, bar.NationHeroProgressText) = (Add<Text>(), Add<Text>());
        bar.Animator.Animations = new AnimationFile();
        panel.SetActive(true);

        bar.SetProgress(0.5f, 0.25f, lvlup: true);
        game.Advance(0.44);
        Assert.InRange(bar.ProgressFillBarImage.Fill, 0.9f, 1);
        game.Advance(0.8);
        Assert.Equal((0.25f, "XP 0 / 200"), (bar.ProgressFillBarImage.Fill, bar.NationHeroProgressText.Value));

        bar.SetFillbarToMax();
        game.Advance(0.6);
        Assert.Equal((1, "Max"), (bar.ProgressFillBarImage.Fill, bar.NationHeroLevelText.Value));
    }

    [Fact]
    public void A_running_upgrade_replaces_the_marker_for_a_new_one()
    {
        var indicator = Add<GuiHeroUpgradeIndicator>();
        var (isNew, isOngoing) = (Add<Image>().Object, Add<Image>().Object);
        (indicator.UpgradeNewImage, indicator.UpgradeOngoingImage) = (isNew, isOngoing);
        panel.SetActive(true);
        indicator.EnableNewUpgradeIndicator();

        indicator.OnHeroSkillUpgradeStarted(1, 1);
        Assert.Equal((false, true), (isNew.IsActive, isOngoing.IsActive));
        indicator.OnHeroSkillUpgradeFinished(1, 1);
        Assert.False(isOngoing.IsActive);
    }

    [Fact]
    public void The_progression_shows_the_way_to_the_next_level()
    {
        Level.AddXp(40);
        var view = Add<UIPlayerProgression>();
        (view.NextPlayerLevelText, view.TextXpProgress) = (Add<Text>(), Add<Text>());

        panel.SetActive(true);

        Assert.Equal(("LV 2", "40/200 XP"), (view.NextPlayerLevelText.Value, view.TextXpProgress.Value));
    }

    [Theory]
    [InlineData(true, true, FeedbackScreen.None)]
    [InlineData(false, false, FeedbackScreen.None)]
    [InlineData(false, true, FeedbackScreen.AllowNotifications)]
    public void The_sign_up_asks_for_notifications_only_while_they_are_off(
        bool areOn,
        bool areAvailable,
        FeedbackScreen expected
    )
    {
        _ = new Services.FakeLocalNotifications { IsAvailable = areAvailable };
        OptionController.Instance.IsNotificationActivate = areOn;

        Add<UILeagueApplicationVerification>().ActionOnOk();
        game.Advance(1);

        Assert.Equal(expected, UIFeedbackController.Instance.CurrentFeedbackScreen);
    }

    private T Add<T>()
        where T : Component, new() => new SceneObject(typeof(T).Name, panel).Add<T>();
}
