/*
 * Plays single rounds without a network and checks how they end, how scores are merged and when a
 * slow device is reported. The constructor subscribes to the events, restarts the game, enters a
 * room and starts the round, so a test begins about one second in with a restart and a running
 * clock on record. Score adds points as the local player, whereas Report delivers running totals
 * the way a network message would. Tests move time by hand, and the order of the recorded events
 * is part of what they check.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Xunit;
using static Marchwyn.Core.LeaderboardController.PointIncreaseSource;

/// <summary>A round in an offline room, on a hand-driven clock.</summary>
public sealed class RoundTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly List<string> events = [];

    public RoundTests()
    {
        Balancing.Instance.UsePlayTime = true;
        // Subscribed before RestartGame, as otherwise the first "restart" would be missing from
        // the expected lists.
        GameController.OnRestart += () => events.Add("restart");
        TimeController.OnTimeIsRunning += isRunning => events.Add(isRunning ? "time runs" : "time is up");
        LeaderboardController.OnRoundFinished += winner => events.Add($"{winner.Actor} has won");
        GameController.Instance.RestartGame();
        world.EnterRoom();
        GameController.Instance.StartNewRound();
        world.Advance(1);
    }

    private static LeaderboardController Board => LeaderboardController.Instance;
    private static RoomPlayer Self => Multiplayer.Client.LocalPlayer;

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_round_ends_when_its_time_is_up()
    {
        Assert.Equal(600, (int)TimeController.Instance.GetRemainingTime(), 2.0);
        // Together with the second from the constructor 591 have passed, which leaves about 9.
        world.Advance(590);
        Assert.InRange(TimeController.Instance.LeftTimeInSeconds, 7u, 10u);
        // 250 points are too few to end the round, so the win has to come from the clock.
        Score(250);
        world.Advance(12);

        Assert.Equal(["restart", "time runs", "time is up", "1 has won"], events);
        Assert.Equal(
            (true, Self, 0u),
            (
                Board.HasPlayerWonRound,
                GameController.Instance.PlayerOfTheMatch,
                TimeController.Instance.LeftTimeInSeconds
            )
        );
        Assert.False(Multiplayer.Client.Room.IsOpen);
    }

    [Fact]
    public void A_round_ends_when_somebody_has_enough_points()
    {
        // 199 kills at 10 points make 1990, just short of the 2000 needed; the next kill reaches
        // it exactly.
        for (int kills = 0; kills < 199; kills++)
            Score(Balancing.Instance.PointsPerKill, kills: 1);
        Assert.Equal(["restart", "time runs"], events);
        Score(Balancing.Instance.PointsPerKill, kills: 1);
        // Points that arrive after the win are ignored, so the leader stays at 2000.
        Score(500);

        Assert.Equal((2000u, 200u), (Board.GetLeaderScore(), Board.GetCurrentLeaderboard()[Self].Kills));
        // Longer than a whole round: a decided round must report neither the end of its time nor a
        // second winner.
        world.Advance(700);
        Assert.Equal(["restart", "time runs", "1 has won"], events);
    }

    [Fact]
    public void A_won_round_leaves_nothing_to_the_next_one()
    {
        Score(20_000);
        world.Advance(4);
        Assert.True(Board.HasPlayerWonRound);

        GameController.Instance.RestartGame();
        world.EnterRoom();
        // Checked before new points are added, since the old score would otherwise decide the new
        // round at once.
        Assert.Equal((false, 0u), (Board.HasPlayerWonRound, Board.GetLeaderScore()));
        Score(20_000);
        world.Advance();

        Assert.Equal(["1 has won", "restart", "1 has won"], events[^3..]);
    }

    [Fact]
    public void The_next_room_has_a_time_of_its_own()
    {
        world.Advance(300.5);
        Multiplayer.Client.LeaveRoom();
        world.Advance(0.2);
        GameController.Instance.RestartGame();
        Multiplayer.Client.CreateRoom("Yard", new RoomOptions());
        // The room is 100 seconds old when its round starts. Were time counted from the opening of
        // the room, or from the room before, far less than 597 seconds would be left.
        world.Advance(100);
        GameController.Instance.StartNewRound();
        world.Advance(2);

        Assert.InRange(TimeController.Instance.LeftTimeInSeconds, 597u, 600u);
    }

    [Theory]
    [InlineData(false, 2)] // the first who reached the points
    [InlineData(true, 3)] // the last who caught up in time
    public void Of_equal_scores_one_wins(bool isByTime, int winner)
    {
        // 2500 lies above the winning score and ends the round through points; 500 lies below it
        // and leaves the decision to the clock.
        uint score = isByTime ? 500u : 2500u;
        Board.GetCurrentLeaderboard().Add(new RoomPlayer(2, "ann", "Ann"), new PlayerScore { Score = score });
        Board.GetCurrentLeaderboard().Add(new RoomPlayer(3, "ben", "Ben"), new PlayerScore { Score = score });
        // The two rows were put on the board directly; this regular gain makes the board look at
        // the scores, and its 100 points leave the local player third.
        Score(100);
        world.Advance(700);

        Assert.Equal($"{winner} has won", events[^1]);
        Assert.Equal(3, GameController.Instance.CurrentRank);
    }

    [Fact]
    public void Several_reports_of_one_gain_count_once_and_none_takes_back_another()
    {
        var gains = new List<uint>();
        LeaderboardController.OnPlayerPointsChanged += (_, gain) => gains.Add(gain);

        // Reports carry totals, and each counter keeps its highest value. The exact repeat raises
        // no event, the next two raise one with a gain of 0 for a new death and a new kill, and 45
        // after 30 gains 15.
        Report(score: 30, kills: 1, deaths: 0);
        Report(score: 30, kills: 1, deaths: 0);
        Report(score: 30, kills: 1, deaths: 1);
        Report(score: 20, kills: 2, deaths: 0);
        Report(score: 45, kills: 0, deaths: 0);
        // A source of 200 is refused as a whole: neither its event nor its 99 points show up.
        Report(score: 99, kills: 9, deaths: 9, source: 200);

        Assert.Equal([30, 0, 0, 15], gains);
        var row = Board.GetCurrentLeaderboard()[Self];
        Assert.Equal((45u, 2u, 1u, 7), (row.Score, row.Kills, row.Deaths, row.SwarmGroupID));
    }

    /// <summary>
    /// Ranged damage counts a tenth, with halves rounded to the even number: 2.5 becomes 2 and 3.5
    /// becomes 4. Points from a live mission count in full.
    /// </summary>
    [Theory]
    [InlineData(25, RangeAttack, 2)]
    [InlineData(35, RangeAttack, 4)]
    [InlineData(35, LiveMission, 35)]
    public void Points_are_a_part_of_what_was_done(
        int score,
        LeaderboardController.PointIncreaseSource source,
        int points
    )
    {
        Board.AddScoreToPlayer(1, Self.UserId, score, 0, 0, 0, source);

        Assert.Equal((uint)points, Board.GetLeaderScore());
    }

    [Fact]
    public void A_slow_device_is_told_on_after_ten_bad_seconds_in_a_row()
    {
        int violations = 0;
        PerformanceMonitorController.OnPerformanceViolation += () => violations++;
        void Play(double seconds, int framesPerSecond) => World.Current.Advance(seconds, 1.0 / framesPerSecond);

        Scenes.Find<PerformanceMonitorController>()!.TargetMinFramesPerSec = 30;
        // Two seconds at the target break the series, so twice nine bad seconds, 18 in all, are no
        // violation.
        for (int i = 0; i < 2; i++)
        {
            Play(2, 30);
            Play(9, 29);
        }
        Assert.Equal(0, violations);
        // These follow directly on the last nine and make eleven in a row, which crosses the limit
        // once.
        Play(2, 29);
        Assert.Equal(1, violations);
        // now 25 are enough
        Play(30, 25);
        Assert.Equal(1, violations);
    }

    private static void Score(int score, int kills = 0) =>
        Board.AddScoreToPlayer(1, Self.UserId, score, kills, 0, 0, MeleeAttack);

    /// <summary>
    /// Calls the network handler directly, with a message marked as coming from master and owner.
    /// The 7 is the group that ends up in the row, and the counters are converted as a sender would
    /// do it.
    /// </summary>
    private static void Report(uint score, uint kills, uint deaths, byte source = 0) =>
        Board.OnPlayerScore(
            7,
            TextHash.Of(Self.UserId),
            Helpers.ConvertUintToInt(score),
            Helpers.ConvertUintToInt(kills),
            Helpers.ConvertUintToInt(deaths),
            0,
            source,
            new MessageInfo(Self, 0, IsFromMaster: true, IsFromOwner: true)
        );
}
