/*
 * Two isolated games connect to one live server, join the same room and must see the same level,
 * object and remote call. Ann acts first throughout: she enters the room, loads the level and
 * creates the object, while Ben only receives. What happened is read from the text notes that
 * Listener keeps in each game. Nothing moves by itself, so each wait goes through Until, which
 * advances the network worlds of the games it is given.
 */
namespace Marchwyn.Tests.Game;

using System.Numerics;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Xunit;

public sealed class TwoGamesTests
{
    /// <summary>
    /// Each game has its own copy of this static: both assign it, and Ben's still runs after Ann's
    /// has been disposed.
    /// </summary>
    private static NetworkWorld? world;

    [Fact]
    public async Task Two_games_share_objects_calls_and_levels()
    {
        await using var server = await LiveServer.StartAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];
        foreach (var game in both)
            game.Run(static port => world = new NetworkWorld(port), server.Port);

        // One game is fully in the room before the other asks, so Ann is the first player there,
        // which the "made by 1" below depends on.
        foreach (var game in both)
        {
            Until(both, () => game.Get(static () => Multiplayer.Client.IsReady));
            game.Run(static () => Multiplayer.Client.JoinOrCreateRoom("Hall", new RoomOptions()));
            Until(both, () => game.Get(static () => Multiplayer.Client.IsInRoom));
        }
        ann.Run(static () => Multiplayer.Client.LoadLevel("Island"));
        Until(both, () => ann.Get(static () => Scenes.LevelName) == "Island");
        // Cleared after the level has loaded, so that Ann's notes begin with the swarm. Ben's are
        // left alone and still hold the entry for view 2001.
        ann.Run(static () => Listener.Notes.Clear());
        ann.Run(static () =>
            Multiplayer
                .CreateForRoom("Swarm", Vector3.UnitX, Quaternion.Identity, 5)!
                .GetRequired<NetworkView>()
                .Call("Decide", CallTarget.All)
        );

        Until(both, () => ben.Get(static () => Listener.Notes.Contains("decided")));
        int id = ann.Get(static () => Scenes.FindByName("Swarm")!.GetRequired<NetworkView>().ViewId);
        // The "started" note is cut out before comparing, so the test doesn't depend on where it
        // falls among the others.
        Assert.Equal(
            $"enabled {id} 0 True, made by 1 with 5, hello, decided",
            ann.Get(Listener.Take).Replace(", started", "")
        );
        Assert.Equal(
            $"enabled 2001 0 False, enabled {id} 0 False, made by 1 with 5, hello, decided",
            ben.Get(Listener.Take).Replace(", started", "")
        );

        ann.Run(static () => world!.Dispose());
        // Ann's world is gone, so the wait advances Ben alone. Her object must survive and pass
        // into his ownership.
        Until([ben], () => ben.Get(static () => Scenes.FindByName("Swarm")!.GetRequired<NetworkView>().IsMine));
        ben.Run(static () => world!.Dispose());
    }

    private static void Until(IsolatedGame[] games, Func<bool> condition) =>
        IsolatedGame.Until(games, static () => world!.Advance(), condition);
}
