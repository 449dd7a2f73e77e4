namespace Marchwyn.Profile;

/// <summary>The backend sends a result only once, so it is saved on arrival and stays until it is paid.</summary>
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
        set => Preferences.Set(Key, JSONObject.CreateArray(value.Select(static result => result.Serialize())).ToText());
    }

    /// <summary>A result that waits already, or has just been paid, is ignored.</summary>
    public static void Add(LeagueResult result)
    {
        if (Preferences.GetText(LastPaidKey) != $"{result.Group.ID}" && !Contains(result))
            All = [.. All, result];
    }

    /// <summary>False if the result was not waiting.</summary>
    public static bool Remove(LeagueResult result)
    {
        if (!Contains(result))
            return false;
        All = All.FindAll(other => other.Group.ID != result.Group.ID);
        Preferences.Set(LastPaidKey, $"{result.Group.ID}");
        return true;
    }

    /// <summary>For a new account: a server that has lost its database numbers its groups anew.</summary>
    public static void ForgetLastPaid() => Preferences.Delete(LastPaidKey);

    private static bool Contains(LeagueResult result) => All.Exists(other => other.Group.ID == result.Group.ID);
}
