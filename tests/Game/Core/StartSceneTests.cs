/*
 * Starts the game from its first scene and checks that it reaches the main screen with its
 * controllers, scenes and tuning in place. A new world is built for each test case and disposed
 * after it. The tuning test puts a stub server behind the game's port, gives one answer per case,
 * and compares the values used and the order of the logged steps.
 */
namespace Marchwyn.Tests.Game.Core;

using System.Text;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.UI;
using Xunit;

public sealed class StartSceneTests : IDisposable
{
    private readonly GameWorld world = new(isStarting: true);

    public void Dispose() => world.Dispose();

    [Fact]
    public void Every_controller_that_outlives_a_match_is_there_from_the_start()
    {
        var errors = new List<string>();
        Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error)
                errors.Add(text);
        };

        world.Advance(1);

        Assert.Empty(Wiring.MissingControllers(Wiring.Stage.Start));
        Assert.Empty(errors);
    }

    [Theory]
    [InlineData("""{"MaxZoom": 41}""", true)]
    [InlineData("""{"MaxZoom": 41, "SwarmRadius": [5]}""", true)]
    [InlineData("""{"MaxZoom": 41, "title": "no such file"}""", false, 404)]
    [InlineData("<html>Sorry</html>", false)]
    [InlineData(null, false)] // accepts the request and never answers
    public void The_game_comes_up_whatever_the_tuning_server_says(string? answer, bool isTaken, int status = 200)
    {
        using var server = new StubHttpServer(request =>
        {
            request.Response.StatusCode = status;
            return answer is null ? null : Encoding.UTF8.GetBytes(answer);
        });
        Multiplayer.Settings.Port = server.Port;
        GameServer.Ready = Task.CompletedTask;
        var steps = new List<string>();
        Log.Written += (_, text) => steps.Add(text);

        // Gives the game time to stop waiting for an answer that never comes.
        if (answer is null)
            world.Advance(10);
        world.Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen);

        // 41 comes from the server, 37 is the value without it.
        Assert.Equal((isTaken, isTaken ? 41 : 37), (Balancing.IsBalancingLoaded, Balancing.Instance.MaxZoom));
        string[] inOrder =
        [
            "Balancing Loaded",
            "Additional Scenes loaded",
            "Game Loaded!",
            "#AppStartController IsStartedOverNotification: False",
        ];
        // The filter keeps the logged order and repeats, so a step that is missing, doubled or
        // early fails.
        Assert.Equal(inOrder, steps.Where(inOrder.Contains));
        Assert.True(Scenes.IsLoaded("Additional") && Scenes.IsLoaded("InGamePools_Scene"));
    }
}
