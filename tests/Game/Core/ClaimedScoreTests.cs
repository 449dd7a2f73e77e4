/*
 * Three connected games check that the second player cannot win a round by sending the others an
 * inflated score. His reports go out once before the third player joins and once after, so an
 * early witness and a newcomer are both put to the test. A property sent last marks the moment
 * from which the scores can be compared.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Xunit;

public sealed class ClaimedScoreTests
{
    private const int Ben = 2;

    private static bool hasEnded;

    [Theory]
    [InlineData("")]
    [InlineData("FRIENDS")] // a stranger may know their code
    public async Task A_visitor_of_a_match_cannot_end_it_with_the_points_that_he_claims(string code)
    {
        await using var clients = await GameClients.OpenAsync();
        var (ann, ben, cleo) = (clients.Start(), clients.Start(), clients.Start());
        clients.ReachMenus();
        foreach (var game in new[] { ann, cleo })
            game.Run(static () => LeaderboardController.OnRoundFinished += static _ => hasEnded = true);
        clients.Play(ann, code);
        clients.Play(ben, code);

        ben.Run(Claim);
        clients.Play(cleo, code);
        ben.Run(Claim);
        // Sent after both claims, so a game that sees it has ben's claims behind it; the wait
        // below also stops as soon as a claim did end the round.
        ben.Run(static () => Multiplayer.Client.SetPlayerProperties(new PropertyTable { ["Done"] = true }));
        clients.UntilAll(static () => hasEnded || Multiplayer.Client.Room.Find(Ben)!.Properties.ContainsKey("Done"));

        uint score = ann.Get(ScoreOfBen);
        // The lower bound demands that ben has a row with points of his own, the upper one rules
        // out the claimed 2000.
        Assert.InRange(score, 1u, 600u);
        Assert.Equal(score, cleo.Get(ScoreOfBen));
        Assert.False(ann.Get(HasEnded) || cleo.Get(HasEnded));

        static uint ScoreOfBen() => LeaderboardController.Instance.GetScoreOfPlayer(Ben);
        static bool HasEnded() => hasEnded || !Multiplayer.Client.Room.IsOpen;
    }

    /// <summary>Enough to win, in both ways in which players report.</summary>
    private static void Claim()
    {
        var view = LeaderboardController.Instance.Object.GetRequired<NetworkView>();
        int user = TextHash.Of(Multiplayer.Client.LocalPlayer.UserId);
        // A total of 2000 is enough to end a round, and counters travel as signed integers, hence
        // the conversion.
        int points = Helpers.ConvertUintToInt(2000);
        view.Call("OnPlayerScore", CallTarget.Others, Ben, user, points, points, points, (byte)0, (byte)0);
        view.Call("OnTotalsReceived", CallTarget.Others, [new[] { Ben, points, points, points }]);
    }
}
