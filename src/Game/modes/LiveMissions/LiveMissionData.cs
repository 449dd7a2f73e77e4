namespace Marchwyn.LiveMission;

/// <summary>The tuning values of one live mission type.</summary>
public sealed class LiveMissionData
{
    public LiveMissionType LiveMissionType { get; set; }

    /// <summary>The winning score, for missions that have one.</summary>
    public int TargetValue { get; set; }
    public int DurationInSeconds { get; set; }
    public int Points { get; set; }

    /// <summary>The mission can be selected.</summary>
    public bool IsAvailable { get; set; }

    /// <summary>The localised goal.</summary>
    public string GetDescription() =>
        Helpers.GetLocalizedString($"LiveMission.{LiveMissionType}.Desc").Replace("[value]", $"{TargetValue}");

    /// <summary>For a mission that the tuning file lacks: it is never selected, but another master may start it.</summary>
    public static LiveMissionData CreateDefault(LiveMissionType type) =>
        type == LiveMissionType.None
            ? new()
            : new()
            {
                LiveMissionType = type,
                TargetValue = type == LiveMissionType.GoldRush ? 30 : 3,
                DurationInSeconds = 90,
            };
}
