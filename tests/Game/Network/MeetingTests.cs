namespace Marchwyn.Tests.Game;

using Marchwyn.Engine;
using Marchwyn.Network;
using Marchwyn.Rooms;
using Marchwyn.Server;
using Marchwyn.UI;
using Xunit;

/// <summary>Whole games that meet on a real server, from the play button on.</summary>
public sealed class MeetingTests
{
    private static GameWorld? world;

    [Fact]
    public async Task Who_presses_play_meets_whoever_plays_already()
    {
        int port = Ports.Free();
        await using var server = ServerProgram.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        using var ann = Start(port);
        using var ben = Start(port);
        GameCopy[] both = [ann, ben];
        Until(both, () => both.All(static game => game.Get(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen)));

        ann.Run(static () => NetworkController.Instance.StartBattle(""));
        Until(both, () => ann.Get(IsInBattle));
        ben.Run(static () => NetworkController.Instance.StartBattle(""));
        Until(both, () => ben.Get(IsInBattle));

        Assert.Equal(ann.Get(static () => Multiplayer.Client.Room.Name), ben.Get(static () => Multiplayer.Client.Room.Name));
        Assert.Equal((2, 2), (ann.Get(CountPlayers), ben.Get(CountPlayers)));
    }

    private static GameCopy Start(int port)
    {
        var game = new GameCopy();
        game.Run(static port =>
        {
            Multiplayer.Settings.Port = port;
            world = new GameWorld(isStarting: true);
            Multiplayer.Settings.Port = port;
            GameServer.Ready = Task.CompletedTask;
        }, port);
        return game;
    }

    private static bool IsInBattle() => MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;

    private static int CountPlayers() => Multiplayer.Client.Room.Players.Count;

    private static void Until(GameCopy[] games, Func<bool> condition) =>
        GameCopy.Until(games, static () => world!.Advance(), condition);
}
