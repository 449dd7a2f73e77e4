namespace Marchwyn.Profile;

/// <summary>The results of seasons, saved on arrival until they are paid.</summary>
internal static class PendingLeagueResults
{
    public static string Key => BackendAddress.GetKey("PendingLeagueResults");

    /// <summary>The oldest result; null if none waits.</summary>
    public static LeagueResult? First => All.FirstOrDefault();

    private static string LastPaidKey => BackendAddress.GetKey("LastRewardReceivedLeagueId");

    private static List<LeagueResult> All
    {
        get =>
            JSONObject.Parse(Preferences.GetText(Key)) is { IsArray: true } results
                ? [.. results.Select(static result => LeagueResult.Parse(result)).OfType<LeagueResult>()]
                : [];
        set => Preferences.SetRecord(Key, JSONObject.CreateArray(value.Select(static result => result.Serialize())));
    }

    /// <summary>A result that comes again is ignored.</summary>
    public static void Add(LeagueResult result)
    {
        string id = $"{result.Group.ID}";
        if (PendingAcknowledgements.LeagueResults.Contains(id))
            return;
        // earlier versions noted no ids, but only which result was paid last
        if (Preferences.GetText(LastPaidKey) != id && !All.Exists(other => IsSameSeason(other, result)))
            All = [.. All, result];
        Preferences.Delete(LastPaidKey);
        PendingAcknowledgements.LeagueResults.Add(id);
    }

    /// <summary>False if the result was not waiting.</summary>
    public static bool Remove(LeagueResult result)
    {
        var results = All;
        if (results.RemoveAll(other => IsSameSeason(other, result)) == 0)
            return false;
        All = results;
        return true;
    }

    // a server that has lost its database numbers its groups anew
    private static bool IsSameSeason(LeagueResult first, LeagueResult second) =>
        (first.Group.ID, first.Group.EndTime) == (second.Group.ID, second.Group.EndTime);
}
