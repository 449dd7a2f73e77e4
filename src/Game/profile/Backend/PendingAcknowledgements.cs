namespace Marchwyn.Profile;

/// <summary>
/// The backend repeats a gift or a league result until the game names it as saved. These ids are still to be named.
/// They are saved in the same commit as what they stand for.
/// </summary>
internal sealed class PendingAcknowledgements(string name)
{
    public static readonly PendingAcknowledgements Gifts = new("SavedGifts");
    public static readonly PendingAcknowledgements LeagueResults = new("SavedLeagueResults");

    /// <summary>More would not fit into the address of a request.</summary>
    private const int MaxNamed = 100;

    public string Key => BackendAddress.GetKey(name);

    /// <summary>What the next request names.</summary>
    public string[] Next => [.. Ids.Take(MaxNamed)];

    private IEnumerable<string> Ids =>
        JSONObject.Parse(Preferences.GetText(Key)) is { IsArray: true } ids ? ids.Select(static id => id.AsText()) : [];

    /// <summary>Whether it is already saved. The backend sends it again because it doesn't know that yet.</summary>
    public bool Contains(string id) => Ids.Contains(id);

    public void Add(string id) => Save(Ids.Append(id));

    /// <summary>Forgets what the backend has heard.</summary>
    public void Confirm(string[] named)
    {
        if (named.Length > 0)
            Save(Ids.Except(named));
    }

    private void Save(IEnumerable<string> ids)
    {
        var record = JSONObject.CreateArray(ids.Select(static id => (JSONObject)id));
        SaveController.Commit(() => Preferences.SetRecord(Key, record));
    }
}
