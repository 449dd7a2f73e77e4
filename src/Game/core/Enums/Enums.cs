namespace Marchwyn.Core;

/// <summary>
/// Shared enumerations. Their values are stored and sent, and files use their names: keep both.
/// </summary>
public sealed partial class Enums : Component
{
    /// <summary>The graphics quality, from best to worst.</summary>
    public enum Quality
    {
        High,
        Medium,
        Low,
    }

    /// <summary>The value is the angle in degrees, clockwise from the top of the map.</summary>
    public enum Direction
    {
        Up = 0,
        UpRight = 45,
        Right = 90,
        DownRight = 135,
        Down = 180,
        DownLeft = 225,
        Left = 270,
        UpLeft = 315,
    }

    public enum NationType
    {
        None,
        Vikings,
        Romans,
    }

    public enum Platform
    {
        Android,
        Apple,
        Unknown,
    }

    public enum LeaveGameLogEvent
    {
        None,
        LeaveGame,
        LeaveGameCards,
    }
}
