namespace Marchwyn.Modes;

/// <summary>A task of the tutorial.</summary>
public sealed class Mission
{
    /// <summary>Its number, as text.</summary>
    public string MissionID { get; set; } = "";
}
