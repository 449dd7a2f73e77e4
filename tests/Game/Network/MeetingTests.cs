namespace Marchwyn.Tests.Game;

using System.Diagnostics;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using Xunit;

/// <summary>Whole games that meet on a real server, from the play button on.</summary>
public sealed class MeetingTests : IAsyncLifetime
{
    private static GameWorld? world;

    private readonly List<GameCopy> games = [];
    private LiveServer server;

    public async ValueTask InitializeAsync() => server = await LiveServer.StartAsync();

    public async ValueTask DisposeAsync()
    {
        foreach (var game in games.ToArray())
            Close(game);
        await server.DisposeAsync();
    }

    [Fact]
    public void Who_comes_late_finds_the_match_as_it_is_and_keeps_it_going_alone()
    {
        var (ann, ben) = (Start(), Start());
        ReachMenus();
        Play(ann, "");
        int armies = ann.Get(CountArmies);
        Play(ben, "");

        Assert.Equal(
            ann.Get(static () => Multiplayer.Client.Room.Name),
            ben.Get(static () => Multiplayer.Client.Room.Name)
        );
        Until(() => ann.Get(CountArmies) == ben.Get(CountArmies) && ann.Get(CountArmies) >= armies);
        Assert.Equal(
            (true, false, true),
            (ann.Get(IsMaster), ben.Get(IsMaster), ben.Get(static () => GameController.Instance.IsRoundStarted))
        );
        armies = ben.Get(CountArmies);

        Close(ann);

        Until(() => ben.Get(IsMaster) && ben.Get(CountArmies) == armies - 1);
        Assert.True(ben.Get(static () => TimeController.Instance.IsGameRunning));
        Assert.True(
            ben.Get(static () =>
                SwarmsController
                    .Instance.GetAllSwarmGroups()
                    .TrueForAll(static army => army.Object.Need<NetworkView>().IsMine)
            )
        );
    }

    [Fact]
    public void Who_presses_play_at_the_same_moment_meets_too()
    {
        GameCopy[] both = [Start(), Start()];
        ReachMenus();

        foreach (var game in both)
            game.Run(static () => NetworkController.Instance.StartBattle(""));

        Until(() => both.All(static game => game.Get(IsFighting)));
        Until(() => both.All(static game => game.Get(CountPlayers) == 2));
    }

    [Fact]
    public void Friends_meet_by_a_code_and_nobody_else_does()
    {
        var (ann, ben, cleo) = (Start(), Start(), Start());
        ReachMenus();
        string code = ann.Get(static () => NetworkController.Instance.JoinRoomCode);
        Play(ann, code);
        Play(ben, $" {code.ToLowerInvariant()}\n");
        Play(cleo, "");

        Assert.Equal((2, 2, 1), (ann.Get(CountPlayers), ben.Get(CountPlayers), cleo.Get(CountPlayers)));
        Assert.Equal((code, 2), (ben.Get(static () => Multiplayer.Client.Room.Name), ben.Get(CountArmies)));
        Assert.False(ben.Get(static () => GameController.Instance.IsRoundStarted));
        // the host waits on a slow machine
        ann.Run(static () => World.Current.Advance(40, 0.1));
        Assert.True(ann.Get(IsMaster));
        ann.Run(static () => GameController.Instance.StartFriendsMatch());
        Until(() => ben.Get(static () => GameController.Instance.IsRoundStarted));
    }

    [Fact]
    public void Who_goes_on_fights_in_another_room_and_is_not_thrown_out_with_the_old_one()
    {
        var ann = Start();
        ReachMenus();
        Play(ann, "");
        string room = ann.Get(static () => Multiplayer.Client.Room.Name);

        ann.Run(static () => GUIController.Instance.ActionContinueBattle());

        Until(() => ann.Get(static () => Multiplayer.Client.Room.Name) != room && ann.Get(IsFighting));
        ann.Run(static () => world!.Advance(10));
        Assert.Equal((true, 1), (ann.Get(IsFighting), ann.Get(CountPlayers)));
    }

    [Fact]
    public void Who_pauses_leaves_the_decisions_to_somebody_who_plays()
    {
        GameCopy[] all = [Start(), Start(), Start()];
        ReachMenus();
        foreach (var game in all)
            Play(game, "");
        all[1].Run(static () => Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["inPause"] = true }));
        Until(() =>
            all[0].Get(static () => NetworkController.Instance.IsPlayerInPause(Multiplayer.Client.Room.Players[1]))
        );

        all[0].Run(static () => World.Current.Pause(true));

        Until(() => all[2].Get(IsMaster) && all[2].Get(CountPlayers) == 2);
        all[0].Run(static () => World.Current.Pause(false));
        Until(() => all[0].Get(static () => Scenes.LevelName == "Empty" && Multiplayer.Client.IsReady));
    }

    [Fact]
    public void A_master_that_brings_nobody_to_an_island_is_replaced()
    {
        var (ann, ben) = (Start(), Start());
        ReachMenus();
        ann.Run(static () =>
            Multiplayer.Client.CreateRoom(
                "Nowhere",
                new RoomOptions
                {
                    Properties = new()
                    {
                        ["MatchMakingTier"] = 0,
                        ["EndlessMode"] = false,
                        ["IsLiveMissionCooldownActive"] = true,
                    },
                }
            )
        );
        Until(() => ann.Get(static () => Multiplayer.Client.IsInRoom));
        ben.Run(static () => NetworkController.Instance.StartBattle(""));
        Until(() => ben.Get(static () => Multiplayer.Client.IsInRoom));

        ben.Run(static () => world!.Advance(15));

        Until(() => ben.Get(IsFighting));
        Assert.Equal(("Nowhere", true), (ben.Get(static () => Multiplayer.Client.Room.Name), ben.Get(IsMaster)));
    }

    [Fact]
    public void Of_several_changes_in_one_moment_the_last_one_counts()
    {
        GameCopy[] both = [Start(), Start()];
        ReachMenus();
        foreach (var game in both)
            Play(game, "");
        Until(() => both[1].Get(CountSoldiers) > 0);

        both[0]
            .Run(static () =>
            {
                var army = SwarmGroupController.Instance;
                for (int i = 0; i < 5; i++)
                {
                    army.GetSwarms()[0].BoidCount++;
                    army.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
                }
                // arrives after them
                Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["sent"] = true });
            });
        int soldiers = both[0].Get(CountSoldiers);

        Until(() => both[1].Get(static () => Multiplayer.Client.Room.Players[0].Properties.ContainsKey("sent")));
        Assert.Equal(soldiers, both[1].Get(CountSoldiers));
    }

    private GameCopy Start()
    {
        var game = new GameCopy();
        games.Add(game);
        game.Run(
            static port =>
            {
                world = new GameWorld(isStarting: true);
                Multiplayer.Settings.Port = port;
                GameServer.Ready = Task.CompletedTask;
            },
            server.Port
        );
        return game;
    }

    private void ReachMenus() => Until(() => games.TrueForAll(static game => game.Get(IsInMenu)));

    private void Play(GameCopy game, string code)
    {
        game.Run(static code => NetworkController.Instance.StartBattle(code), code);
        Until(() => game.Get(IsFighting));
    }

    private void Close(GameCopy game)
    {
        games.Remove(game);
        game.Run(static () => world!.Dispose());
        game.Dispose();
    }

    private static bool IsInMenu() =>
        MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen && Multiplayer.Client.IsReady;

    private static bool IsFighting() =>
        Multiplayer.Client.IsInRoom
        && SwarmGroupController.Instance.Exists()
        && MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;

    private static bool IsMaster() => Multiplayer.Client.IsMaster;

    private static int CountPlayers() => Multiplayer.Client.Room.Players.Count;

    /// <summary>Those of the first player.</summary>
    private static int CountSoldiers() =>
        SwarmsController.Instance.GetSwarmGroupByID(1)?.GetSwarms().Sum(static swarm => swarm.GetCurrentBoidCount())
        ?? 0;

    private static int CountArmies() => SwarmsController.Instance.GetAllSwarmGroups().Count;

    /// <summary>As fast as real time: the games also give up by the clock.</summary>
    private void Until(Func<bool> condition)
    {
        long start = Stopwatch.GetTimestamp();
        for (double played = 0; !condition(); )
        {
            Thread.Sleep(2);
            double real = Stopwatch.GetElapsedTime(start).TotalSeconds;
            Assert.True(real < 60, "it did not happen");
            foreach (var game in games)
                game.Run(static seconds => world!.Advance(seconds), real - played);
            played = real;
        }
    }
}
