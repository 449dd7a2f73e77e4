/*
 * Builds level and league widgets by hand under one panel and checks the texts and fill levels
 * they show. The panel starts inactive: each test adds its widgets, wires their fields and sets
 * the saved data first, and only then activates the panel, so that no widget starts half set up.
 * Time passes only when a test advances the game or its clock.
 */
namespace Marchwyn.Tests.Game.Leagues;

using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

/// <summary>The widgets that show levels and the league's countdown, each on its own.</summary>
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
        // The clock is now 10 s beyond the 90 s countdown, so a label without a lower limit would
        // show a negative time. It is read only after the game itself has run on.
        game.Advance(1.1);

        Assert.Equal("Ends in 0", label.Value);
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
        // The bar starts at 0.5 and is to end at 0.25. A fill of 0.9 or more lies above both, so
        // it can only come from filling up for the old level first.
        Assert.InRange(bar.ProgressFillBarImage.Fill, 0.9f, 1);
        game.Advance(0.8);
        Assert.Equal((0.25f, "XP 0 / 200"), (bar.ProgressFillBarImage.Fill, bar.NationHeroProgressText.Value));

        bar.SetFillbarToMax();
        game.Advance(0.6);
        Assert.Equal((1, "Max"), (bar.ProgressFillBarImage.Fill, bar.NationHeroLevelText.Value));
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

    /// <summary>
    /// Gives each component an object of its own below the panel, which keeps it inactive until the
    /// panel is activated.
    /// </summary>
    private T Add<T>()
        where T : Component, new() => new SceneObject(typeof(T).Name, panel).Add<T>();
}
