/*
 * Builds league replies as JSON and feeds them to the LeagueDataController of the running game.
 * Group makes the table of one season, Result wraps the table of a finished one, and Send packs
 * them into the envelope that ParseLeagueData reads. Send also sets the user id to PlayerId, which
 * is how the row that Group built with that id becomes the player's own.
 */
namespace Marchwyn.Tests.Game.Leagues;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Profile;

/// <summary>Hands the game league replies, as if the backend had sent them.</summary>
internal static class LeagueReplies
{
    private const int PlayerId = 1042;

    /// <summary>Rows are named P1, P2 and so on, and score 1,000 less with each rank.</summary>
    public static JSONObject Group(string league, int rows = 6, int ownRank = 1, int id = 7, int secondsLeft = 3600)
    {
        int now = Helpers.UnixTimestampFromDateTime(TimeController.GetServerOrLocalUtcTime());
        // With 6 rows, rank 1 scores 1000 * (6 + 1 - 1) = 6,000 and rank 6 scores 1,000.
        var scores = Enumerable
            .Range(1, rows)
            .Select(rank => new ScoreEntry($"{(rank == ownRank ? PlayerId : rank)}")
            {
                Username = $"P{rank}_{rank}",
                Score = 1000 * (rows + 1 - rank),
            });
        return new LeagueDataEntry(id)
        {
            LeagueID = league,
            IsRunning = secondsLeft > 0,
            StartTime = now - 1,
            EndTime = now + secondsLeft,
            Scores = [.. scores],
        }.Serialize(withZones: false);
    }

    /// <summary>
    /// Id 6 keeps the finished season apart from Group's default of 7, and zero seconds left makes
    /// IsRunning false.
    /// </summary>
    public static JSONObject Result(string league, int position) =>
        new()
        {
            ["advances"] = position <= 3,
            ["position"] = position,
            ["finalChunk"] = Group(league, ownRank: position, id: 6, secondsLeft: 0),
        };

    public static void Send(
        JSONObject group,
        int? stage = null,
        int advance = 3,
        int stepDown = 2,
        JSONObject? result = null
    )
    {
        var league = LeagueDataController.Instance;
        GameState.Instance.UserIdFromServer = $"{PlayerId}";
        // Without a stage, the index is looked up from the group's own league name.
        league.ParseLeagueData(
            new JSONObject
            {
                ["playerstage"] = stage ?? league.GetLeagueIndexByLeagueString(group.GetText("league")),
                ["zones"] = new JSONObject { ["advance"] = advance, ["stepDown"] = stepDown },
                ["chunk"] = group,
                ["result"] = result,
            },
            fromServer: true
        );
    }
}
