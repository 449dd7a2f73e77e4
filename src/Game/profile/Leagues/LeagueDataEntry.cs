namespace Marchwyn.Profile;

/// <summary>One league group: the players who compete for one season.</summary>
public readonly record struct LeagueDataEntry(int ID)
{
    public const string NoLeague = "-1";

    /// <summary>The group of the league that runs on the device.</summary>
    public const int BotLeagueID = 0;

    /// <summary>As many as the bot league has. A friend's server may send any number, and each is saved and shown.</summary>
    private const int MaxRows = 100;

    private readonly IReadOnlyList<ScoreEntry>? scores = [];

    /// <summary>In the order of rank. A list is never changed: new scores come in a new one.</summary>
    public IReadOnlyList<ScoreEntry> Scores
    {
        get => scores ?? [];
        init => scores = PlayerPortraits.DealToRivals(value);
    }

    /// <summary>False for the default value, which stands for "no league data yet".</summary>
    public bool HasData => scores is not null;

    public bool IsRunning { get; init; }

    // in Unix seconds, for SavedTime
    public int StartTime { get; init; } = -1;
    public int EndTime { get; init; } = -1;

    /// <summary>"1-1" to "3-3", or <see cref="NoLeague"/>.</summary>
    public string LeagueID
    {
        get => field ?? NoLeague;
        init;
    }

    // the result of the season before this group's, until the player has seen it
    public bool HasResult { get; init; }
    public bool LeagueUp { get; init; }
    public bool LeagueDown { get; init; }
    public int LastLeagueRank { get; init; }

    // how many places at the top advance, and how many at the bottom step down
    public int AdvanceZone { get; init; }
    public int DegradationZone { get; init; }

    /// <summary>Never more than the season lasts, even if it seems to begin ahead because a clock is wrong.</summary>
    public TimeSpan TimeLeft
    {
        get
        {
            if ((SavedTime.Find(StartTime), SavedTime.Find(EndTime)) is not ({ } start, { } end))
                return TimeSpan.Zero;
            var duration = end - start;
            // a server's season goes by that server's clock
            var left =
                ID == BotLeagueID
                    ? CountdownClock.GetTimeLeft(start, duration)
                    : end - TimeController.GetServerOrLocalUtcTime();
            return TimeSpan.FromTicks(Math.Max(Math.Min(left.Ticks, duration.Ticks), 0));
        }
    }

    /// <summary>Reads a group of a reply or of the save; only the latter has the zones in it.</summary>
    public static LeagueDataEntry Parse(JSONObject? group)
    {
        if (group is null)
        {
            DebugController.LogWarning("ParseLeagueDataEntry called with null object!");
            return new(0) { StartTime = 0, EndTime = 0 };
        }
        return new(group.GetInt("id", -1))
        {
            Scores = group["scores"] is { IsArray: true } rows
                ? [.. rows.Take(MaxRows).Select(ScoreEntry.ParseScoreEntry)]
                : [],
            IsRunning = group.GetBool("running"),
            StartTime = unchecked((int)group.GetLong("startTime", -1)),
            EndTime = unchecked((int)group.GetLong("endTime", -1)),
            LeagueID = group.GetText("league", NoLeague),
            AdvanceZone = group.GetInt("advanceZone"),
            DegradationZone = group.GetInt("degradationZone"),
        };
    }

    public JSONObject Serialize(bool withZones) =>
        new()
        {
            ["id"] = ID,
            ["running"] = IsRunning,
            ["startTime"] = StartTime,
            ["endTime"] = EndTime,
            ["advanceZone"] = withZones ? AdvanceZone : (JSONObject?)null,
            ["degradationZone"] = withZones ? DegradationZone : (JSONObject?)null,
            ["league"] = LeagueID,
            ["scores"] = JSONObject.CreateArray(Scores.Select(static row => row.Serialize())),
        };
}
