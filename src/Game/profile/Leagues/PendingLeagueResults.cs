namespace Marchwyn.Profile;

/// <summary>The results of seasons, saved on arrival until they are paid.</summary>
internal static class PendingLeagueResults
{
    public static string Key => BackendAddress.GetKey("PendingLeagueResults");

    /// <summary>The oldest result; null if none waits.</summary>
    public static LeagueResult? First => All.FirstOrDefault();

    private static List<LeagueResult> All
    {
        get =>
            JSONObject.Parse(Preferences.GetText(Key)) is { IsArray: true } results
                ? [.. results.Select(static result => LeagueResult.Parse(result)).OfType<LeagueResult>()]
                : [];
        set => Preferences.Set(Key, JSONObject.CreateArray(value.Select(static result => result.Serialize())).ToText());
    }

    /// <summary>A result that comes again is ignored.</summary>
    public static void Add(LeagueResult result)
    {
        string id = $"{result.Group.ID}";
        if (PendingAcknowledgements.LeagueResults.Contains(id))
            return;
        All = [.. All, result];
        PendingAcknowledgements.LeagueResults.Add(id);
    }

    /// <summary>False if the result was not waiting.</summary>
    public static bool Remove(LeagueResult result)
    {
        var results = All;
        // a server that has lost its database numbers its groups anew
        if (results.RemoveAll(other => GetSeason(other) == GetSeason(result)) == 0)
            return false;
        All = results;
        return true;

        static (int, int) GetSeason(LeagueResult result) => (result.Group.ID, result.Group.EndTime);
    }
}
