/*
 * Turns one row of a league group's JSON into an immutable value, and that value back into JSON or
 * into the LeaguePlayer for the screens. LeagueDataEntry calls ParseScoreEntry for each row it
 * reads and Serialize for each row it writes. Both use the same field names, so a saved row can be
 * read again.
 */
namespace Marchwyn.Profile;

/// <summary>One row of a league group.</summary>
public readonly record struct ScoreEntry(string UserId)
{
    private const string UnknownName = "unknown";

    /// <summary>Far more than a name may have; a friend's server may send any length.</summary>
    private const int MaxNameLength = 64;

    public string Username { get; init; } = UnknownName;
    public string SocialId { get; init; } = "";
    public int Score { get; init; }
    public int Level { get; init; } = 1;
    public int PrestigeLevel { get; init; }

    /// <summary>The number of the player's face, as he has published it.</summary>
    public int Portrait { get; init; } = PlayerPortraits.None;

    /// <summary>
    /// A level or prestige that the row lacks becomes -1, not the initial 1 or 0. The name is cut
    /// last, so the limit holds for the converted text.
    /// </summary>
    public static ScoreEntry ParseScoreEntry(JSONObject row) =>
        new($"{row.GetInt("userId", -1)}")
        {
            Username = string.Concat(
                Helpers
                    .GetConvertedPlayerName(Helpers.GetPlayerNameWithoutId(row.GetText("username", UnknownName)))
                    .Take(MaxNameLength)
            ),
            SocialId = row.GetText("socialId"),
            Score = row.GetInt("score"),
            Level = row.GetInt("level", -1),
            PrestigeLevel = row.GetInt("prestige", -1),
            Portrait = row.GetInt("portrait", PlayerPortraits.None),
        };

    /// <summary>
    /// The id is written as a number because parsing reads a number; text that is no integer goes
    /// out as -1.
    /// </summary>
    public JSONObject Serialize() =>
        new()
        {
            ["userId"] = int.TryParse(UserId, out int id) ? id : -1,
            ["socialId"] = SocialId,
            ["username"] = Username,
            ["score"] = Score,
            ["level"] = Level,
            ["prestige"] = PrestigeLevel,
            ["portrait"] = Portrait,
        };

    public LeaguePlayer GetLeaguePlayer() =>
        new()
        {
            UserId = UserId,
            PlayerName = Helpers.GetPlayerNameWithoutId(Username),
            SocialId = SocialId,
            Score = Score,
            Level = Level,
            PrestigeLevel = PrestigeLevel,
            Portrait = Portrait,
        };
}
