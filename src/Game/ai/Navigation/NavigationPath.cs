namespace Marchwyn.AI;

/// <summary>A path around the arena's obstacles; its first corner is the start.</summary>
public sealed class NavigationPath
{
    public enum PathStatus
    {
        Complete,

        /// <summary>The target is walled off, and the path ends as near as possible.</summary>
        Partial,

        /// <summary>The start or the target is off the battlefield or inside an obstacle.</summary>
        Invalid,
    }

    public List<Vector3> Corners { get; } = [];

    public PathStatus Status { get; set; } = PathStatus.Invalid;
}
