namespace Marchwyn.Modes;

/// <summary>A task of the tutorial.</summary>
public sealed class Mission
{
    /// <summary>The mission's number as a string.</summary>
    public string MissionID { get; set; } = "";
}
