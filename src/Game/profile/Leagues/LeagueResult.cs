namespace Marchwyn.Profile;

/// <summary>How a season ended for the player.</summary>
/// <param name="NextLeagueID">The league in which he plays on.</param>
internal sealed record LeagueResult(
    LeagueDataEntry Group,
    bool Advances,
    bool StepsDown,
    int Position,
    string NextLeagueID
)
{
    // the winner of the last league advances, too, but stays in it
    public LeagueDataController.LeagueFinishedState State =>
        Group.LeagueID == NextLeagueID ? LeagueDataController.LeagueFinishedState.Stay
        : Advances ? LeagueDataController.LeagueFinishedState.Promotion
        : StepsDown ? LeagueDataController.LeagueFinishedState.Degradation
        : LeagueDataController.LeagueFinishedState.Stay;

    /// <summary>Null if there is no result, or it lacks its group.</summary>
    public static LeagueResult? Parse(JSONObject? result, string? nextLeagueID = null) =>
        result?["finalChunk"] is { IsObject: true } group
            ? new(
                LeagueDataEntry.Parse(group),
                result.GetBool("advances"),
                result.GetBool("stepsDown"),
                result.GetInt("position"),
                nextLeagueID ?? result.GetText("nextLeague", LeagueDataEntry.NoLeague)
            )
            : null;

    public JSONObject Serialize() =>
        new()
        {
            ["advances"] = Advances,
            ["stepsDown"] = StepsDown,
            ["position"] = Position,
            ["nextLeague"] = NextLeagueID,
            ["finalChunk"] = Group.Serialize(withZones: false),
        };
}
