namespace Marchwyn.Modes;

/// <summary>A task of the tutorial.</summary>
public sealed class Mission
{
    /// <summary>The mission's number as a string.</summary>
    public string MissionID { get; set; } = "";

    /// <summary>The term of the task's text.</summary>
    public string DescriptionKey { get; set; } = "";
    public int CurrentValue { get; set; }
    public int TargetValue { get; set; }

    public bool IsDone() => CurrentValue >= TargetValue;
}
