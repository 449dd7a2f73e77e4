/*
 * Turns league JSON into the controller's state and back. ParseLeagueData hands a server reply to
 * ReceiveReply, which queues a season's result in PendingLeagueResults before it applies the
 * group; a saved record goes straight to Apply. SaveValues and LoadValues keep the record in
 * Preferences under RecordKey, which depends on the stored bot league flag. While the bot league
 * is active, a reply can add a result but not replace the current group.
 */
namespace Marchwyn.Profile;

/// <summary>The backend's league reply and the save record, which share their form.</summary>
public sealed partial class LeagueDataController
{
    private const string StageField = "playerstage";
    private const string UpdateTimeField = "lastLeagueDataUpdateDateTime";

    /// <summary>Each server has its own record, but the bot league's travels with the player.</summary>
    public static string RecordKey =>
        Preferences.GetBool(BotLeagueKey) ? "botLeagueDataSave" : BackendAddress.GetKey("leagueDataSave");

    public void ParseLeagueData(JSONObject? jsonData, bool fromServer)
    {
        if (jsonData is null)
            DebugController.LogWarning("ParseLeagueData called with null object!");
        else if (fromServer)
            ReceiveReply(jsonData);
        else
        {
            // Must come before Apply, whose ApplyResult puts the group of a waiting result in its
            // place and which then notifies the screens.
            if (jsonData["finishedChunk"] is { } finished)
                FinishedLeagueData = LeagueDataEntry.Parse(finished);
            Apply(jsonData);
        }
    }

    public JSONObject? SaveValues()
    {
        if (!CurrentLeagueData.HasData)
            return null;
        var record = new JSONObject
        {
            [StageField] = CurrentPlayerStage,
            ["chunk"] = CurrentLeagueData.Serialize(withZones: true),
            ["finishedChunk"] = FinishedLeagueData.Serialize(withZones: false),
            [UpdateTimeField] = Helpers.UnixTimestampFromDateTime(LastLeagueDataUpdateDateTime),
        };
        AnalyticsController.Instance.SetUserProperty("CurrentPlayerStage", $"{CurrentPlayerStage}");
        // Set before the record is written, because RecordKey reads this flag: in the other order,
        // a new bot league could be filed under a server's key.
        Preferences.Set(BotLeagueKey, IsBotLeagueActive);
        Preferences.SetRecord(RecordKey, record);
        // Skipped while a reminder for this same end time is set, so that repeated saves do not
        // schedule it anew.
        if (CurrentLeagueData.EndTime != remindedEndTime)
            SetBotLeagueEndLocalNotification();
        return record;
    }

    public void LoadValues(JSONObject? jsonLeagueData)
    {
        IsBotLeagueActive = Preferences.GetBool(BotLeagueKey);
        // A passed record wins over the one in Preferences. With neither, both groups are cleared
        // but CurrentPlayerStage stays.
        if ((jsonLeagueData ?? JSONObject.Parse(Preferences.GetText(RecordKey))) is { } record)
            ParseLeagueData(record, fromServer: false);
        else
            CurrentLeagueData = FinishedLeagueData = default;
    }

    private void ReceiveReply(JSONObject reply)
    {
        var group = reply["chunk"];
        var result = LeagueResult.Parse(reply["result"], group?.GetText("league"));
        bool hasGroup = group is not null && group.GetInt("id", -1) != -1;
        SaveController.Commit(() =>
        {
            if (result is not null)
            {
                DebugController.Log("#### ParseLeagueData - FinishedLeagueData - LastLeagueRank: " + result.Position);
                ServerCommunicationCache.DeleteCachedResponse(RequestType.LoadLeagueData, RequestMethodeType.Get);
                PendingLeagueResults.Add(result);
            }
            if (hasGroup && !IsBotLeagueActive)
                Apply(reply);
        });
        // A result that arrives during the bot league stays queued, and a later check shows it.
        if (IsBotLeagueActive)
            return;
        leagueDataFetched = true;
        StartShowingResults();
        if (!hasGroup && result is null && MainUIController.Instance.CurrentGameScreen == GameScreen.League)
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    private void Apply(JSONObject data)
    {
        CurrentLeagueData = LeagueDataEntry.Parse(data["chunk"]);
        if (data["zones"] is { } zones)
            CurrentLeagueData = CurrentLeagueData with
            {
                AdvanceZone = zones.GetInt("advance"),
                DegradationZone = zones.GetInt("stepDown"),
            };
        // Parse has built a new entry, so the flags and rank of a waiting result must be copied in
        // again.
        ApplyResult();
        // A missing stage keeps the current one. The range is 0 to 10, so 12 would become 10.
        CurrentPlayerStage = Math.Clamp(data.GetInt(StageField, CurrentPlayerStage), 0, MaxStage + 1);
        if (data.GetInt(UpdateTimeField, -1) is >= 0 and var time)
            LastLeagueDataUpdateDateTime = Helpers.TimeFromUnixTimestamp(time);
        DebugController.Log("### Current Player Stage: " + CurrentPlayerStage);
        DebugController.Log("### Player Chunk: " + data["chunk"]);
        RaiseUpdated();
    }

    /// <summary>Whether the backend lists the player with an outdated name, level, prestige or face.</summary>
    internal bool IsPlayerRowOutdated()
    {
        // Without a row this is an empty entry, which HasPlayerRow keeps from counting as
        // outdated.
        var row = GetPlayerScoreEntry();
        return !IsBotLeagueActive
            && HasPlayerRow
            && (
                !row.Username.Equals(Player.Instance.PlayerName, StringComparison.OrdinalIgnoreCase)
                || row.Level != Level.PlayerLevel
                || row.PrestigeLevel != ReportedPrestigeLevel
                || row.Portrait != PlayerPortraits.Own
            );
    }
}
