/*
 * Takes a single player from the start scene through a round against bots and back to the main
 * screen, twice in the same world. The second pass shows that a match can follow another without a
 * restart. A stub server supplies the tuning, and Reach runs the world until a given screen is
 * open.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using Xunit;

public sealed class WholeMatchTests
{
    [Fact]
    public void One_player_starts_the_game_plays_a_round_against_bots_and_comes_back_to_the_menus()
    {
        using var server = new StubHttpServer(static _ =>
            """{"UsePlayTime": true, "RoundTimeInSeconds": 40, "LiveMissionDelayBetweenMissions": 60}"""u8.ToArray()
        );
        using var world = new GameWorld(isStarting: true);
        Multiplayer.Settings.Port = server.Port;
        GameServer.Ready = Task.CompletedTask;
        var winners = new List<int>();
        LeaderboardController.OnRoundFinished += winner => winners.Add(winner.Actor);
        void Reach(GameScreen screen) =>
            world.Until(() => MainUIController.Instance.CurrentGameScreen == screen, speed: 4);

        for (int match = 1; match <= 2; match++)
        {
            Reach(GameScreen.MainScreen);
            world.Advance(1);
            NetworkController.Instance.StartBattle("");
            Reach(GameScreen.Battle);
            Assert.Equal(8, SwarmsController.Instance.GetAllSwarmGroups().Count);
            Assert.True(TimeController.Instance.IsGameRunning);
            Assert.True(World.Current.KeepsScreenOn);

            // Two seconds more than the round, so it must be over by now.
            world.Advance(42);
            // One more winner per match: a finish reported twice would already fail here.
            Assert.Equal(match, winners.Count);
            Assert.False(TimeController.Instance.IsGameRunning);
            Reach(GameScreen.MatchResult);
            Assert.Equal("Empty", Scenes.LevelName);
            Assert.False(World.Current.KeepsScreenOn);
            // The loop waits for the main screen at its top, so the player has to be sent back
            // there.
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        }
        Assert.Equal([1, 1], winners);
    }
}
