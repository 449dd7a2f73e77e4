namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class MatchResultTests : IDisposable
{
    private const string Continue = "MainInterface/FullScreen/Panel/Continue";

    private readonly MenuWorld world = new();

    private static SceneObject Panel => Scenes.Find<UIMatchResultScreen>()!.Object;

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_rows_show_what_the_local_player_got()
    {
        var won = new LiveMissionResult(1) { WinnerState = LiveMissionResult.PlayerWon, LiveMission = "Gold Rush" };
        var results = (List<LiveMissionResult>)LiveMissionController.Instance.GetLiveMissionResults();
        results.Add(won with { IsLocalWinner = true, LeaguePoints = 50, UnlockedChest = true });
        results.Add(won with { LeaguePoints = 10 });
        Open(points: 60);
        world.Advance(2);

        Assert.Equal(
            [
                "Gold Rush|Won!|Chest + league points|+50|Chest_Silver 1",
                "Gold Rush|Chest + league points|+10|Slots full|Chest_Bronze 0.5",
                "Not played",
            ],
            Panel.GetAllInChildren<UIMatchResultLiveMissionEntry>().Select(Describe)
        );
        Assert.Empty(results);
        Assert.Equal(["After the battle"], MenuWorld.Read(Panel.Child("Title")!));
        Assert.Equal((true, false), (Panel.Child("Won")!.IsActive, Panel.Child("Lost")!.IsActive));
        Assert.Equal(["Victory!"], MenuWorld.Read(Panel.Child("Won")!));

        static string Describe(UIMatchResultLiveMissionEntry row) =>
            string.Join('|', MenuWorld.Read(row.Object))
            + (
                row.UiMatchResultLiveMissionReward.Chest is { IsEnabled: true } chest
                    ? $"|{chest.Sprite!.Name.Split('/')[^1]} {chest.Color.A}"
                    : ""
            );
    }

    [Theory]
    [InlineData(1, 60, 0, "990<color=#89D76B> +60</color>")]
    [InlineData(5, 0, 140, "950")]
    [InlineData(20, 7, 1380, "800<color=#89D76B> +7</color>")]
    public void The_points_fly_into_the_own_row(int rank, uint points, float scroll, string score)
    {
        GameState.Instance.UserIdFromServer = $"{rank}";
        var scores = Enumerable
            .Range(1, 20)
            .Select(static id => new JSONObject { ["userId"] = id, ["score"] = 1000 - 10 * id });
        LeagueDataController.Instance.ParseLeagueData(
            new JSONObject
            {
                ["chunk"] = new JSONObject { ["id"] = 1, ["scores"] = JSONObject.CreateArray(scores) },
            },
            fromServer: false
        );
        int landings = 0;
        UIMatchResultLeagueProgressEntry.OnGameToLeaguePointsAnimationFinished += () => landings++;
        Open(points);

        world.Advance(2.5);
        var own = Assert.Single(
            Panel.GetAllInChildren<UIMatchResultLeagueProgressEntry>(),
            static row => row.OwnMark.IsActive
        );
        Assert.Equal($"{rank}.", own.LeagueRangText.Value);
        Assert.Equal(scroll, own.Object.Parent!.Rect.At.Y, 0.5);
        Assert.Equal(points == 0 ? 1 : 0, landings);
        if (points > 0)
            Assert.Equal(
                own.LeaguePointsText.Object.Position.Y,
                Scenes.Find<UIRewardAnimation>()!.Object.Position.Y,
                0.1
            );

        world.Advance(0.5);
        Assert.Equal((1, score), (landings, own.LeaguePointsText.Value));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Leaving_books_the_points_once_also_without_a_league(bool withEscape)
    {
        int returns = 0;
        MainUIController.OnGoBackToMainMenu += () => returns++;
        Open(points: 60);
        world.Advance(1.2);
        var screen = Panel.GetRequired<UIMatchResultScreen>();
        Assert.Equal(0u, GameController.Instance.UnbookedLeaguePoints);
        Assert.Equal((false, true), (Panel.Child("Won")!.IsActive, Panel.Child("Lost")!.IsActive));

        if (withEscape)
            world.Press("Escape");
        else
            world.Tap(Continue);
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
        screen.ActionOnContinue();

        var game = GameController.Instance;
        Assert.Equal((60u, 0u, 1), (game.UnbookedLeaguePoints, game.LeaguePointsToAddToUser, returns));
    }

    [Fact]
    public void Escape_does_not_skip_a_result_that_is_still_covered()
    {
        Open(points: 10);
        world.Advance(1.2);
        LogoAnimationCanvas.Instance.ShowBlackScreen(true);

        world.Press("Escape");

        Assert.Equal(GameScreen.MatchResultLiveMission, MenuWorld.Screen);
    }

    private void Open(uint points)
    {
        GameController.Instance.LeaguePointsToAddToUser = points;
        MainUIController.Instance.OpenScreen(GameScreen.MatchResult, GameScreen.MatchResultLiveMission, true);
        world.Until(GameScreen.MatchResultLiveMission);
    }
}
