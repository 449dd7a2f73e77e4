namespace Marchwyn.Profile;

/// <summary>The results of seasons, saved on arrival until they are paid.</summary>
internal static class PendingLeagueResults
{
    /// <summary>A month of seasons.</summary>
    private const int MaxPaid = 30;

    public static string Key => BackendAddress.GetKey("PendingLeagueResults");

    /// <summary>The oldest result; null if none waits.</summary>
    public static LeagueResult? First => All.FirstOrDefault();

    private static string LastPaidKey => BackendAddress.GetKey("LastRewardReceivedLeagueId");

    private static string PaidKey => BackendAddress.GetKey("PaidSeasons");

    /// <summary>
    /// The seasons that were paid last. A server whose database was restored from a backup ends one of them again.
    /// </summary>
    private static string[] Paid
    {
        get => Preferences.GetText(PaidKey).Split(' ');
        set => Preferences.Set(PaidKey, string.Join(' ', value));
    }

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
        // earlier versions stored no ids, only which result was paid last
        bool isKnown =
            Preferences.GetText(LastPaidKey) == id
            || Paid.Contains(GetSeason(result))
            || All.Exists(other => GetSeason(other) == GetSeason(result));
        if (!isKnown)
            All = [.. All, result];
        Preferences.Delete(LastPaidKey);
        PendingAcknowledgements.LeagueResults.Add(id);
    }

    /// <summary>False if the result was not waiting.</summary>
    public static bool Remove(LeagueResult result)
    {
        var results = All;
        if (results.RemoveAll(other => GetSeason(other) == GetSeason(result)) == 0)
            return false;
        All = results;
        Paid = [.. Paid.Append(GetSeason(result)).TakeLast(MaxPaid)];
        return true;
    }

    // a server that has lost its database starts numbering its groups from the beginning again
    private static string GetSeason(LeagueResult result) => $"{result.Group.ID}/{result.Group.EndTime}";
}
