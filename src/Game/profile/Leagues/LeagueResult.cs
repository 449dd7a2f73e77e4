namespace Marchwyn.Profile;

using LeagueFinishedState = LeagueDataController.LeagueFinishedState;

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
    /// <summary>Nobody advances while he puts off his prestige, but the first place is still a victory.</summary>
    public bool IsVictory => Advances || Position == 1;

    // the winner of the last league stays in it
    public LeagueFinishedState State =>
        IsInSameLeague && IsVictory ? LeagueFinishedState.Victory
        : IsInSameLeague ? LeagueFinishedState.Stay
        : Advances ? LeagueFinishedState.Promotion
        : StepsDown ? LeagueFinishedState.Degradation
        : LeagueFinishedState.Stay;

    private bool IsInSameLeague => Group.LeagueID == NextLeagueID;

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
