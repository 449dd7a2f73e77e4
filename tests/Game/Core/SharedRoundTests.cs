/*
 * Plays one round across two isolated games on a live server: ann opens the room and starts the
 * round, ben enters while it runs, then ann goes away and ben carries on as master. Both games
 * share one server, and Until advances the worlds of the games it is given until a condition
 * holds. Each step depends on the one before, so the waits between them must stay.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Xunit;

public sealed class SharedRoundTests
{
    /// <summary>
    /// Statics exist once per IsolatedGame, so ann and ben each see their own world and flag
    /// through the same name.
    /// </summary>
    private static GameWorld? world;
    private static bool hasJoinedRunningRound;

    [Fact]
    public async Task Who_joins_late_plays_the_same_round_and_keeps_it_going()
    {
        await using var server = await LiveServer.StartAsync();
        using var ann = new IsolatedGame();
        using var ben = new IsolatedGame();
        IsolatedGame[] both = [ann, ben];
        foreach (var game in both)
        {
            game.Run(
                static port =>
                {
                    world = new GameWorld();
                    GameController.OnFriendsMatchStarted += static () => hasJoinedRunningRound = true;
                    Multiplayer.Settings.Port = port;
                    Multiplayer.Client.Connect();
                },
                server.Port
            );
        }
        Until(both, () => both.All(static game => game.Get(static () => Multiplayer.Client.IsReady)));

        Join(both, ann);
        ann.Run(static () => GameController.Instance.StartNewRound());
        // Zero counts as not opened yet. Ben may enter only after this, or he would not be joining
        // a running round.
        Until(both, () => ann.Get(OpenedAt) != 0);
        Join(both, ben);
        Until(both, () => ben.Get(static () => GameController.Instance.IsRoundStarted));
        Assert.Equal(
            (false, true),
            (ann.Get(static () => hasJoinedRunningRound), ben.Get(static () => hasJoinedRunningRound))
        );

        ann.Run(static () =>
            LeaderboardController.Instance.AddScoreToPlayer(
                1,
                Multiplayer.Client.LocalPlayer.UserId,
                300,
                1,
                0,
                0,
                LeaderboardController.PointIncreaseSource.EnemyKilled
            )
        );
        // 300 points for EnemyKilled count as 30 on the board.
        Until(both, () => ben.Get(static () => LeaderboardController.Instance.GetLeaderScore()) == 30);

        int openedAt = ann.Get(OpenedAt);
        ann.Run(static () => world!.Dispose());
        // Ann's world is disposed by now, so only ben may be advanced here.
        Until([ben], () => ben.Get(static () => Multiplayer.Client.IsMaster));
        // The new master sets the start time again, and the room must still keep the opening time
        // that ann gave it.
        ben.Run(static () => GameController.Instance.SetServerStartTime());
        ben.Run(static () => world!.Advance(1));
        Assert.Equal(openedAt, ben.Get(OpenedAt));
        ben.Run(static () => world!.Dispose());
    }

    private static int OpenedAt() => Multiplayer.Client.Room.Properties.Get<int>(GameController.RoomOpenKey);

    private static void Join(IsolatedGame[] all, IsolatedGame game)
    {
        game.Run(static () => Multiplayer.Client.JoinOrCreateRoom("Hall", new RoomOptions()));
        Until(all, () => game.Get(static () => Multiplayer.Client.IsInRoom));
    }

    private static void Until(IsolatedGame[] games, Func<bool> condition) =>
        IsolatedGame.Until(games, static () => world!.Advance(), condition);
}
