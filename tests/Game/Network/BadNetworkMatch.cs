namespace Marchwyn.Tests.Game.Network;

using System.Diagnostics;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.SwarmLogic;

/// <summary>
/// Three real clients and their bots in real time, with 10 % loss and 200 ms jitter on every link. It measures for how
/// long the clients disagree on each fact: an army's existence and count, a player's score.
/// </summary>
internal sealed class BadNetworkMatch : IDisposable
{
    private const int Players = 3;
    private const float RespawnSeconds = 5;

    // each game has its own copy of these
    private static float nextOrder;
    private static float aliveAt;
    private static int fights;

    private readonly int port;
    private readonly List<IsolatedGame> games = [];
    private readonly Dictionary<string, (double Since, string Views)> open = [];
    private readonly Stopwatch clock = Stopwatch.StartNew();
    private double played;

    public BadNetworkMatch(int port)
    {
        this.port = port;
        for (int i = 0; i < Players; i++)
            Join();
    }

    /// <summary>The disagreements that have ended.</summary>
    public List<(string Fact, double Seconds, string Views)> Disagreements { get; } = [];

    /// <summary>The disagreements that still last.</summary>
    public IEnumerable<string> Unsettled => open.Select(static pair => $"{pair.Key}: {pair.Value.Views}");

    public int Fights { get; private set; }

    private IsolatedGame? Master => games.Find(static game => game.Get(static () => Multiplayer.Client.IsMaster));

    public void Play(double seconds)
    {
        double end = clock.Elapsed.TotalSeconds + seconds;
        PlayUntil(() => clock.Elapsed.TotalSeconds > end);
    }

    public void HandOver()
    {
        PlayUntil(() => Master is not null);
        Master?.Run(static () => NetworkController.Instance.SwitchMasterClient());
    }

    /// <summary>
    /// The master leaves the room, or falls silent until the server drops it; a new player takes the seat.
    /// </summary>
    public void ReplaceMaster(bool isKilled)
    {
        PlayUntil(() => Master is not null);
        var master = Master!; // just waited for
        if (isKilled)
            master.Run(static () => Multiplayer.Client.Conditions.LossPercent = 100);
        else
            master.Run(static () => Multiplayer.Client.LeaveRoom());
        games.Remove(master);
        PlayUntil(() => Master is not null);
        Close(master);
        Join();
    }

    /// <summary>Stops the game clocks, and delivers what is still on its way until all clients agree.</summary>
    public void Settle()
    {
        double end = clock.Elapsed.TotalSeconds + Patience.Limit.TotalSeconds;
        do
        {
            SharedArena.AdvanceRooms(0.005);
            foreach (var game in games)
                game.Run(static () => World.Current.Frame(1e-6));
            Compare();
            Thread.Sleep(5);
        } while (open.Count > 0 && clock.Elapsed.TotalSeconds < end);
    }

    public void Dispose() => games.ForEach(Close);

    private void Close(IsolatedGame game)
    {
        Fights = Math.Max(Fights, game.Get(static () => fights));
        SharedArena.Leave(game);
        game.Dispose();
    }

    /// <summary>
    /// All games share the test's thread, so the others stand still while one loads. That time is not measured; the
    /// newcomer counts from its first frame in the arena.
    /// </summary>
    private void Join()
    {
        clock.Stop();
        var game = new IsolatedGame();
        game.Run(static () => SharedArena.CanSimulateNetwork = true);
        if (games.Count == 0)
            SharedArena.CreateRoom(game, port);
        else
            SharedArena.Join(game, port, [game]);
        game.Run(Spawn);
        games.Add(game);
        clock.Start();
    }

    private void PlayUntil(Func<bool> condition)
    {
        for (double end = played + Patience.Limit.TotalSeconds; !condition(); Thread.Sleep(5))
        {
            Xunit.Assert.True(played < end, "it did not happen");
            double now = clock.Elapsed.TotalSeconds;
            double step = Math.Min(now - played, 0.2);
            SharedArena.AdvanceRooms(step);
            foreach (var game in games)
                game.Run(Step, step);
            played = now;
            Compare();
        }
    }

    private void Compare()
    {
        double now = clock.Elapsed.TotalSeconds;
        var views = games.ConvertAll(static game => game.Get(Facts));
        bool hasMaster = Master is not null;
        foreach (string fact in views.SelectMany(static view => view.Keys).Concat(open.Keys).Distinct().ToArray())
        {
            var values = views.ConvertAll(view => view.GetValueOrDefault(fact, "none"));
            string text = string.Join(" | ", values);
            if (hasMaster && values.Distinct().Count() > 1)
            {
                var (since, seen) = open.GetValueOrDefault(fact, (now, text));
                open[fact] = (since, seen.EndsWith(text, StringComparison.Ordinal) ? seen : $"{seen} > {text}");
            }
            else if (open.Remove(fact, out var ended))
                Disagreements.Add((fact, now - ended.Since, $"at {ended.Since:0.0} s: {ended.Views}"));
        }
    }

    private static Dictionary<string, string> Facts()
    {
        var facts = new Dictionary<string, string>();
        foreach (var army in SwarmsController.Instance.GetAllSwarmGroups())
            facts[$"army {army.GetGroupID()}"] = $"{army.GetGroupBoidCount()}";
        foreach (var (player, row) in LeaderboardController.Instance.GetCurrentLeaderboard())
            facts[$"score {player.Actor}"] = $"{row.Score}/{row.Kills}/{row.Deaths}";
        return facts;
    }

    private static void Spawn()
    {
        var conditions = Multiplayer.Client.Conditions;
        (conditions.IsEnabled, conditions.LossPercent, conditions.JitterMilliseconds) = (true, 10, 200);
        Balancing.Instance.PointsNeededToWinRound = int.MaxValue;
        Balancing.Instance.RoundTimeInSeconds = 3600;
        GameState.Instance.CurrentPlayMode = GameState.PlayMode.Battle;
        SwarmGroupController.OnSwarmWonFight += static (_, _) => fights++;
        UnitCreator.Instance.CreatePlayer();
        TimeController.Instance.IsGameRunning = true;
    }

    /// <summary>The player gets an order every second, and respawns after a death.</summary>
    private static void Step(double seconds)
    {
        World.Current.Advance(seconds, 0.02);
        var own = SwarmGroupController.Instance;
        if (own.IsAlive())
            aliveAt = Time.Now;
        else if (Time.Now > aliveAt + RespawnSeconds)
            own.Respawn(false, false);
        if (Time.Now < nextOrder || !own.IsAlive())
            return;
        nextOrder = Time.Now + 1;
        ScriptedPlayer.Act();
    }
}
