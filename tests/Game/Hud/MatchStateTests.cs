/*
 * Loads the HUD's scene in an offline room and compares its texts and panels with the state of the
 * game's controllers. The constructor keeps the HUD's root object in hud, and each test switches
 * it on itself, after setting whatever must be in place by then. Switching it off and on again
 * plays the part of a respawn. Find locates a widget by a path that may begin at any depth, and
 * Read and ReadRows turn what is shown into text.
 */
namespace Marchwyn.Tests.Game.Hud;

using Marchwyn.Core;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Rooms.Client;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Core.LeaderboardController.PointIncreaseSource;

/// <summary>The HUD's clock, scores, points, level and gold.</summary>
public sealed class MatchStateTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly SceneObject hud;

    public MatchStateTests()
    {
        GameController.Instance.RestartGame();
        world.EnterRoom();
        World.Current.Scenes.LoadNow("GameUI_Scene");
        // The search includes inactive objects, so the HUD is found whether or not it is switched
        // on.
        hud = Scenes.Find<GuiGame>(includeInactive: true)!.Object;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_clock_follows_the_round_and_beats_before_the_winner_is_named()
    {
        Multiplayer.Client.SetNickname("Rex");
        // Set before the HUD is switched on, so that the clock has the full ten minutes from its
        // first reading.
        Balancing.Instance.UsePlayTime = true;
        hud.SetActive(true);
        Assert.Equal("10:00", Read("BattleClock/timerText"));
        GameController.Instance.StartNewRound();
        TimeController.Instance.IsGameRunning = true;
        world.Advance(400);
        Assert.Equal(
            Helpers.GetBattleTimeStringFromSeconds((int)TimeController.Instance.LeftTimeInSeconds),
            Read("BattleClock/timerText")
        );
        // Of 600 seconds 400 have passed; the 200 that are left make 3:20.
        Assert.StartsWith("03:", Read("BattleClock/timerText"), StringComparison.Ordinal);

        // after a respawn the clock shows the current time
        hud.SetActive(false);
        world.Advance(100);
        hud.SetActive(true);
        // Another 100 seconds went by while the HUD was off, which leaves 1:40.
        Assert.StartsWith("01:", Read("BattleClock/timerText"), StringComparison.Ordinal);

        var beat = Find("BattleClock").GetRequired<Animator>();
        world.Advance(60);
        // About 40 seconds are left here and about 20 at the next check, so the beat must set in
        // between the two.
        Assert.False(beat.IsEnabled);
        world.Advance(20);
        Assert.Equal("Ending", beat.StateName);

        Assert.False(Find("Winner").IsActive);
        // Runs some five seconds past the end of the round.
        world.Advance(25);
        Assert.Equal(("00:00", "Rex"), (Read("BattleClock/timerText"), Read("WinnerName")));
        Assert.True(Find("Winner/Card").IsActive);
        Assert.Equal("Rex", Read("FinalScores/content/LeaderboardRow/nameText"));
    }

    [Fact]
    public void Scores_order_the_rows_and_only_the_first_three_are_seen()
    {
        Multiplayer.Client.SetNickname("Rex");
        hud.SetActive(true);
        Assert.Equal(["1. Rex 0 (own)"], ReadRows());

        var scores = LeaderboardController.Instance.GetCurrentLeaderboard();
        scores.Add(new RoomPlayer(2, "ann", "Ann"), new PlayerScore { Score = 300 });
        scores.Add(new RoomPlayer(3, "ben", "Bartholomew the Bold"), new PlayerScore { Score = 200 });
        scores.Add(new RoomPlayer(4, "cid", "Cid"), new PlayerScore { Score = 100 });
        // Dan would lead with 900 points, but with this status he gets no row.
        scores.Add(new RoomPlayer(5, "dan", "Dan"), new PlayerScore { Score = 900, Status = 2 });
        // Ann's row is still expected below, so a player who bears the name given here must stay.
        LeaderboardController.Instance.RemoveBot("Ann");
        // Rex is fourth with 0 points and drops out of sight. The long name is cut after twelve
        // characters, the space included, and gets three dots.
        Assert.Equal(["1. Ann 300", "2. Bartholomew ... 200", "3. Cid 100"], ReadRows());
        float height = Find("Scoreboard").Rect.Height;

        LeaderboardController.Instance.AddScoreToPlayer(
            1,
            Multiplayer.Client.LocalPlayer.UserId,
            250,
            0,
            0,
            0,
            LiveMission
        );
        Assert.Equal(["1. Ann 300", "2. Rex 250 (own)", "3. Bartholomew ... 200"], ReadRows());
        // Rex has pushed Cid out, so there are still three rows and the board keeps its height.
        Assert.Equal(height, Find("Scoreboard").Rect.Height);

        LeaderboardUI.Instance.ActionOnSignClick();
        Assert.Equal(["1. Ann 300"], ReadRows());
        // Two of the three rows are folded away, which takes 80 units off the height.
        Assert.Equal(height - 80, Find("Scoreboard").Rect.Height, 0.01);
    }

    [Fact]
    public void Counters_follow_what_the_player_wins()
    {
        hud.SetActive(true);
        string gold = Read("Gold/Amount");
        CurrencyGold.AddGold(25);
        GameController.Instance.LeaguePointsToAddToUser = 40;
        int level = Level.PlayerLevel;
        // Three points more than the level needs, so that exactly these are left over on the next
        // one.
        Level.AddXp(Level.GetXpAmountForLevelUp() + 3);
        // Nothing has advanced yet: the level is up to date at once, while gold and points still
        // show the old figures.
        Assert.Equal((gold, "0", $"{level + 1}"), (Read("Gold/Amount"), Read("Points/Amount"), Read("textLevel")));

        world.Advance(1);
        Assert.Equal(
            ($"{CurrencyGold.Gold}", "+25", "40"),
            (Read("Gold/Amount"), Read("Gold/Gain/Sum"), Read("Points/Amount"))
        );
        Assert.Equal($"3/{Level.GetRequiredXp()}", Read("textXp"));
        Assert.Equal(Level.GetLevelProgress(), Find("imageProgressBar").GetRequired<Image>().Fill, 0.001);
    }

    [Fact]
    public void Points_that_were_won_while_the_HUD_was_hidden_are_not_counted_again()
    {
        hud.SetActive(true);
        GameController.Instance.LeaguePointsToAddToUser = 10;
        world.Advance(1);
        hud.SetActive(false);
        // Won while the HUD is off, so the counter must start from 60 when it comes back, and not
        // from the 10 it showed last.
        GameController.Instance.LeaguePointsToAddToUser = 60;
        hud.SetActive(true);

        GameController.Instance.LeaguePointsToAddToUser = 70;

        var shown = new List<int>();
        // Reads before each step, so the first figure is the one the counter starts from. The last
        // is read after 24 steps, or 0.96 seconds, by which time it must have reached 70.
        for (int i = 0; i < 25; i++)
        {
            shown.Add(int.Parse(Read("Points/Amount")));
            world.Advance(0.04);
        }
        Assert.Equal((60, 70), (shown.Min(), shown.Max()));
    }

    [Fact]
    public void The_gold_counter_shows_a_large_balance_to_the_last_coin()
    {
        // At this size a float moves in steps of 128, so a counter that went through one would
        // lose the last digits. With the 25 added below the sum still fits into an int.
        CurrencyGold.SetGold(2_000_001_101);
        hud.SetActive(true);
        Assert.Equal("2000001101", Read("Gold/Amount"));

        CurrencyGold.AddGold(25);
        world.Advance(1);
        Assert.Equal(("2000001126", "+25"), (Read("Gold/Amount"), Read("Gold/Gain/Sum")));
    }

    [Fact]
    public void A_gain_is_no_longer_shown_after_a_respawn()
    {
        hud.SetActive(true);
        CurrencyGold.AddGold(25);
        world.Advance(0.6);
        var gain = Find("Gold/Gain").GetRequired<CanvasGroup>();
        Assert.Equal(1, gain.Alpha);

        hud.SetActive(false);
        world.Advance(3);
        hud.SetActive(true);
        // Checked without advancing, so the old gain must be gone the moment the HUD is back.
        Assert.Equal(0, gain.Alpha);

        CurrencyGold.AddGold(5);
        world.Advance(0.6);
        // The sum begins anew: "+5" and not "+30".
        Assert.Equal((1, "+5"), (gain.Alpha, Read("Gold/Gain/Sum")));
        world.Advance(3);
        Assert.Equal(0, gain.Alpha);
    }

    private SceneObject Find(string path) => Find(hud, path)!; // the test names what the scene holds

    /// <summary>
    /// Tries the path right below the root, then searches each child in the same way, so
    /// "Winner/Card" is found wherever Winner lies. Inactive objects are found too; null means that
    /// no branch has the path.
    /// </summary>
    private static SceneObject? Find(SceneObject root, string path) =>
        root.Child(path)
        ?? root.Children.Select(child => Find(child, path)).FirstOrDefault(static found => found is not null);

    private string Read(string path) => Find(path).GetRequired<Text>().Value;

    /// <summary>
    /// Gives the rows as a player sees them, such as "2. Rex 250 (own)". A row that is inactive or
    /// faded out to an alpha of 0 is left out, though it still exists in the scene.
    /// </summary>
    private string[] ReadRows() =>
        [
            .. Find("Scoreboard/content")
                .Children.Where(static row => row.IsActive && row.GetRequired<CanvasGroup>().Alpha > 0)
                .Select(static row =>
                    $"{TextOf(row, "Place/rankText")} {TextOf(row, "nameText")} {TextOf(row, "scoreText")}"
                    + (row.Child("Own")!.IsActive ? " (own)" : "")
                ),
        ];

    private static string TextOf(SceneObject row, string part) => row.Child(part)!.GetRequired<Text>().Value;
}
