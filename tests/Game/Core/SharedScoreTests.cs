/*
 * Checks that scores, ranks and the round's winner come out alike in several isolated games joined
 * to one room. InitializeAsync brings ann, ben and cleo to the menus and lets ann and then ben
 * enter, which makes them players 1 and 2; cleo enters in the tests that need a third. Tests add
 * points through the leaderboard inside a game, let the clients run until a condition holds, and
 * compare the text from Scores or the result that the finish handler has stored. Static members
 * belong to the single game whose code is running.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.Core.LeaderboardController.PointIncreaseSource;
using static Marchwyn.Tests.Game.GameClients;

/// <summary>Three players in a friends' room that has not started, so that only the test scores.</summary>
public sealed class SharedScoreTests : IAsyncLifetime
{
    private const string Code = "FRIENDS";

    /// <summary>A player can have earned so much right after the start.</summary>
    private const int Goal = 300;

    /// <summary>
    /// Null until a round finishes in this game. The handler appends, so a second finish would
    /// lengthen the text and break the comparisons.
    /// </summary>
    private static string? result;
    private static HostilePlayer? crashed;

    private GameClients clients;
    private IsolatedGame ann;
    private IsolatedGame ben;
    private IsolatedGame cleo;

    private static LeaderboardController Board => LeaderboardController.Instance;

    public async ValueTask InitializeAsync()
    {
        clients = await GameClients.OpenAsync();
        (ann, ben, cleo) = (clients.Start(true), clients.Start(true), clients.Start(true));
        clients.ReachMenus();
        foreach (var game in new[] { ann, ben, cleo })
            game.Run(static () =>
            {
                // The goal is set in each game, since each has its own Balancing.
                Balancing.Instance.PointsNeededToWinRound = Goal;
                LeaderboardController.OnRoundFinished += static winner => result += $"{winner.Actor} wins: {Scores()}";
            });
        // The order of entry decides the numbers in the expected texts: ann is 1 and the first
        // master, ben is 2.
        clients.Play(ann, Code);
        clients.Play(ben, Code);
    }

    public ValueTask DisposeAsync() => clients.DisposeAsync();

    [Fact]
    public void A_late_joiner_gets_the_totals_and_equal_scores_have_one_order_and_one_winner()
    {
        ben.Run(Score, 40);
        ann.Run(Score, 40);
        // Cleo enters after both have scored, so she can know the 40s only from totals handed to
        // her.
        clients.Play(cleo, Code);

        clients.UntilAll(static () => Scores() == "1:40 2:40 3:0" && Ranks() == "1 2 3");
        // Time runs out in all three games with 40 points each for the first two, so the tie must
        // be broken the same way everywhere.
        foreach (var game in new[] { ann, ben, cleo })
            game.Run(static () => Board.TimeIsUp());

        Assert.Equal("2 wins: 1:40 2:40 3:0", AgreedResult(ann, ben, cleo));
    }

    [Fact]
    public void A_player_who_is_overtaken_ends_with_the_lower_place()
    {
        // Ann leads with 40 until ben reaches 300, so her rank has to fall from first to second
        // before the match is left.
        ann.Run(Score, 40);
        ben.Run(Score, Goal);
        AgreedResult(ann, ben);

        ben.Run(static () => GameController.Instance.CancelGame(true, false));
        // Ben cancels, but the wait is for ann, whose game has to leave the room as well before
        // the ranks are read.
        clients.Until(() => !ann.Get(static () => Multiplayer.Client.IsInRoom));

        Assert.Equal(
            [2, 1],
            new[] { ann, ben }.Select(static game => game.Get(static () => GameController.Instance.CurrentRank))
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_who_reach_the_goal_at_once_see_the_same_winner(bool isMasterLost)
    {
        clients.Play(cleo, Code);
        // The master is frozen before the points are made and closed after them, so ben and cleo
        // have to settle the winner without her.
        if (isMasterLost)
            clients.Freeze(ann);

        ben.Run(Score, Goal);
        cleo.Run(Score, Goal);
        if (isMasterLost)
            clients.Close(ann);

        // Either may win, as both reach 300 together, but AgreedResult demands one text from both
        // games, and the winner named must hold the full goal.
        Assert.Matches($"^(2 wins.*2:{Goal}|3 wins.*3:{Goal})", AgreedResult(ben, cleo));
        Assert.False(ben.Get(static () => Multiplayer.Client.Room.IsOpen));
    }

    [Fact]
    public void A_hung_master_delays_the_result_but_cannot_withhold_it()
    {
        clients.Freeze(ann);
        ben.Run(Score, Goal);

        // Only ben's game advances here. There is no result after 14, and there must be one after
        // 16, so the time he waits for the master lies between the two.
        ben.Run(Advance, 14.0);
        Assert.Null(ben.Get(static () => result));
        ben.Run(Advance, 2.0);

        Assert.Equal($"2 wins: 1:0 2:{Goal}", ben.Get(static () => result));
    }

    [Fact]
    public void Only_the_master_reports_for_others()
    {
        ben.Run(static () =>
        {
            // Ben is a guest here, and player 1 is ann, the master. He sends reports in her name,
            // in his own with a wrong number or status, and then whole totals and a round result.
            string other = Multiplayer.Client.Room.Players[0].UserId;
            string own = Multiplayer.Client.LocalPlayer.UserId;
            Forge(1, other, 5000, status: 0);
            Forge(2, other, 5000, status: 0);
            Forge(1, own, 5000, status: 0);
            Forge(2, own, 5000, status: 200);
            var view = Board.Object.GetRequired<NetworkView>();
            int[] totals = [1, .. Enumerable.Repeat(Helpers.ConvertUintToInt(5000), 3)];
            view.Call("OnTotalsReceived", CallTarget.Others, totals);
            view.Call("OnRoundResult", CallTarget.Others, true, totals);
            // A negative score must not count either: the board is to show 7 for ben, not -43.
            Score(-50);
            Score(7);
        });
        // The master grants ben 3 on her side while his 7 is under way. The expected total stays
        // 7, not 10.
        ann.Run(static () =>
            Board.AddScoreToPlayer(2, Multiplayer.Client.Room.Players[1].UserId, 3, 0, 0, 0, LiveMission)
        );
        // The 7 is the last thing ben sends, so the wait does not end before it has been counted.
        clients.Until(() => ann.Get(static () => Board.GetLeaderScore()) >= 7);

        Assert.Equal(("1:0 2:7", null), (ann.Get(Scores), ann.Get(static () => result)));
    }

    /// <summary>
    /// The kill is worth 10 and the fight a tenth of the soldiers, so 40 gives 10 + 4 = 14 and 400
    /// gives 10 + 40 = 50. The fight is once the smaller and once the larger part, so keeping just
    /// the greater of the two would fail both cases.
    /// </summary>
    [Theory]
    [InlineData(40)]
    [InlineData(400)]
    public void A_kill_that_the_master_counts_and_a_fight_at_the_same_moment_both_score(int soldiers)
    {
        clients.Play(cleo, Code);
        ann.Run(ScoreKill, 2);
        ben.Run(
            static soldiers =>
                Board.AddScoreToPlayer(2, Multiplayer.Client.LocalPlayer.UserId, soldiers, 0, 0, 0, MeleeAttack),
            soldiers
        );

        string expected = $"1:0 2:{10 + soldiers / 10} 3:0";
        clients.Until(() => new[] { ann, ben, cleo }.All(game => game.Get(Scores) == expected));
    }

    /// <summary>The server throws out who sends too much.</summary>
    [Fact]
    public void A_guest_answers_a_master_who_reports_all_the_time_only_now_and_then()
    {
        ben.Run(static () =>
            Board.AddScoreToPlayer(2, Multiplayer.Client.LocalPlayer.UserId, 400, 0, 0, 0, MeleeAttack)
        );
        clients.Until(() => ann.Get(Scores) == "1:0 2:40");
        // The count is taken after the 40 points have arrived, so that sending them is not charged
        // to the answers.
        long sent = ben.Get(static () => Multiplayer.Client.Statistics.MessagesOut);

        ann.Run(static () =>
        {
            // The kills rise with each report, so the arrival of 200 shows that the last one was
            // handled. The score of 0 lies below the 40 ben already has.
            for (uint kills = 1; kills <= 200; kills++)
                Forge(2, Multiplayer.Client.Room.Players[1].UserId, 0, status: 0, kills);
        });
        clients.Until(() => ben.Get(static () => Board.GetCurrentLeaderboard().Last().Value.Kills) == 200);

        // At most 100 messages may go out for 200 reports, so ben cannot be answering them one by
        // one.
        Assert.InRange(ben.Get(static () => Multiplayer.Client.Statistics.MessagesOut) - sent, 0, 100);
    }

    [Fact]
    public void Who_is_back_after_a_crash_scores_beside_his_old_seat()
    {
        // A bare client runs inside cleo's game and takes seat 3 before her real client enters,
        // which therefore becomes player 4.
        cleo.Run(static () => crashed = new HostilePlayer(Multiplayer.Settings, Multiplayer.Settings.Secret));
        cleo.Run(static () => crashed!.Client.Connect());
        clients.Until(() => cleo.Get(static () => Poll().IsReady));
        cleo.Run(static code => Poll().JoinOrCreateRoom(code, new RoomOptions()), Code);
        clients.Until(() => cleo.Get(static () => Poll().IsInRoom) && ann.Get(CountPlayers) == 3);
        // Seat 3 collects three kills, or 30 points. Player 4 must still show 10 after one kill,
        // so nothing is carried over from the old seat.
        for (int kill = 0; kill < 3; kill++)
            ann.Run(ScoreKill, 3);
        clients.Play(cleo, Code);

        ann.Run(ScoreKill, 4);

        clients.UntilAll(static () => Board.GetScoreOfPlayer(4) == 10);
        cleo.Run(static () => crashed!.Dispose());
    }

    [Fact]
    public void Scores_agree_again_after_loss_jitter_and_master_changes()
    {
        IsolatedGame[] all = [ann, ben, cleo];
        foreach (var game in all)
            game.Run(static () =>
            {
                var network = Multiplayer.Client.Conditions;
                (network.IsEnabled, network.LossPercent, network.JitterMilliseconds) = (true, 10, 200);
            });
        ben.Run(Score, 100);
        clients.Play(cleo, Code);

        for (int round = 0; round < 6; round++)
        {
            foreach (var game in all)
                game.Run(static () =>
                {
                    Score(5);
                    // The master grants 10 to everyone and then hands the role on, so later rounds
                    // are scored by another master while messages are still late or lost.
                    if (!IsMaster())
                        return;
                    foreach (var player in Multiplayer.Client.Room.Players)
                        Board.AddScoreToPlayer(player.Actor, player.UserId, 10, 1, 0, 0, LiveMission);
                    NetworkController.Instance.SwitchMasterClient();
                });
            // The next round starts once the three boards read the same, whatever the numbers are.
            clients.Until(() => all.Select(static game => game.Get(Scores)).Distinct().Count() == 1);
        }

        // Ben's own points come to 100 + 6 × 5 = 130, and the masters' grants can add 6 × 10 = 60.
        // The bounds are therefore the totals with none and with all of the grants.
        Assert.InRange(cleo.Get(static () => Board.GetScoreOfPlayer(2)), 130u, 190u);
    }

    private static void Score(int points)
    {
        var self = Multiplayer.Client.LocalPlayer;
        Board.AddScoreToPlayer(self.Actor, self.UserId, points, 0, 0, 0, LiveMission);
    }

    /// <summary>As the master does for an army that has beaten another.</summary>
    private static void ScoreKill(int actor) =>
        Board.AddScoreToPlayer(actor, Multiplayer.Client.Room.Find(actor)!.UserId, 100, 1, 0, 0, EnemyKilled);

    /// <summary>
    /// Nothing else drives the extra client, so each look at its state has to poll it first. It
    /// must have been created in this game.
    /// </summary>
    private static RoomsClient Poll()
    {
        crashed!.Client.Poll();
        return crashed.Client;
    }

    /// <summary>
    /// Calls the network view directly and so goes past AddScoreToPlayer. Without kills, the
    /// converted score is sent in that place too.
    /// </summary>
    private static void Forge(int armyId, string userId, uint score, byte status, uint? kills = null)
    {
        int total = Helpers.ConvertUintToInt(score);
        Board
            .Object.GetRequired<NetworkView>()
            .Call(
                "OnPlayerScore",
                CallTarget.Others,
                armyId,
                TextHash.Of(userId),
                total,
                kills is { } count ? Helpers.ConvertUintToInt(count) : total,
                total,
                status,
                (byte)0
            );
    }

    /// <summary>
    /// Gives text such as "1:40 2:40 3:0", a player number and a score for each row, in the order
    /// of the leaderboard.
    /// </summary>
    private static string Scores() =>
        string.Join(' ', Board.GetCurrentLeaderboard().Select(static row => $"{row.Key.Actor}:{row.Value.Score}"));

    /// <summary>The players' ranks as the HUD shows them.</summary>
    private static string Ranks() =>
        string.Join(
            ' ',
            Multiplayer.Client.Room.Players.Select(static player => LeaderboardUI.Instance.GetPlayerRank(player.UserId))
        );

    /// <summary>
    /// Waits until each given game has a result, then fails if two of them differ. A frozen or
    /// closed game must not be passed, as it would never get there.
    /// </summary>
    private string? AgreedResult(params IsolatedGame[] games)
    {
        clients.Until(() => games.All(static game => game.Get(static () => result is not null)));
        return Assert.Single(games.Select(static game => game.Get(static () => result)).Distinct());
    }
}
