namespace Marchwyn.Profile;

using System.Globalization;

/// <summary>The tuning file's competition: to raise one statistic by a target, counted from the player's first load.</summary>
public sealed class CompetitionController : Component
{
    private const string ValueKey = "CompetitionStartedValue";
    private const string TicksKey = "CompetitionStartedTicks";

    private uint competitionStartedValue;
    private DateTime competitionStartedDateTime;

    public static CompetitionController Instance { get; private set; }

    /// <summary>None while no competition runs. It is decided at each load.</summary>
    public PlayerStatsType CurrentCompetitionType { get; private set; } = PlayerStatsType.None;

    public uint GetCompetitionStartedValue() =>
        CurrentCompetitionType == PlayerStatsType.None ? 0 : competitionStartedValue;

    public DateTime GetCompetitionStartedDateTime() => competitionStartedDateTime;

    /// <summary>The gain since the start; 0 if the statistic has fallen, as it can with a cloud record.</summary>
    public uint GetProgress() =>
        CurrentCompetitionType == PlayerStatsType.None
            ? 0
            : (uint)Math.Max((long)PlayerStats.Instance.GetScore(CurrentCompetitionType) - competitionStartedValue, 0);

    // the start value is kept while none runs: one run without the server's tuning file must not reset it
    public void InitCompetition()
    {
        var tuning = Balancing.Instance;
        var now = TimeController.Instance.CurrentServerUTCTime;
        var start = Helpers.TimeFromUnixTimestamp(tuning.CompetitionStartUnixTimestamp);
        bool isRunning = now > start && now < Helpers.TimeFromUnixTimestamp(tuning.CompetitionEndUnixTimestamp);
        CurrentCompetitionType = isRunning ? tuning.CompetitionType : PlayerStatsType.None;
        if (CurrentCompetitionType == PlayerStatsType.None || competitionStartedDateTime >= start)
            return;
        competitionStartedDateTime = now;
        competitionStartedValue = PlayerStats.Instance.GetScore(CurrentCompetitionType);
        SaveController.RequestSave();
    }

    public JSONObject SaveValues()
    {
        string ticks = competitionStartedDateTime.Ticks.ToString(CultureInfo.InvariantCulture);
        Preferences.Set(ValueKey, competitionStartedValue);
        Preferences.Set(TicksKey, competitionStartedDateTime.Ticks);
        return new JSONObject { [ValueKey] = competitionStartedValue, [TicksKey] = ticks };
    }

    public void LoadValues(JSONObject? json)
    {
        competitionStartedValue = json?.GetUInt(ValueKey) ?? Preferences.GetUInt(ValueKey);
        long ticks = json?.GetLong(TicksKey) ?? Preferences.GetLong(TicksKey);
        competitionStartedDateTime = new DateTime(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
        TimeController.OnServerTimeAvailable -= HandleOnServerTimeAvailable;
        if (TimeController.Instance.ServerTimeIsAvailable)
            InitCompetition();
        else
            TimeController.OnServerTimeAvailable += HandleOnServerTimeAvailable;
    }

    protected override void Created() => Instance = this;

    protected override void Disabled() => TimeController.OnServerTimeAvailable -= HandleOnServerTimeAvailable;

    private void HandleOnServerTimeAvailable(bool isAvailable, DateTime time)
    {
        TimeController.OnServerTimeAvailable -= HandleOnServerTimeAvailable;
        InitCompetition();
    }
}
