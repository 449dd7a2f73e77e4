namespace Marchwyn.Core;

using System.ComponentModel.DataAnnotations;

/// <summary>Camera settings.</summary>
public sealed partial class Balancing
{
    public float DefaultZoom { get; set; } = 34;
    public float MaxZoom { get; set; } = 37;
    public float[] RangedZoom { get; set; } = [];

    /// <summary>Added while the army stands, by its level.</summary>
    [MinLength(SwarmLevelCount)]
    public float[] StandingZoomOut { get; set; } = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];

    /// <summary>How far the camera looks ahead of a walking army.</summary>
    public float LookForwardToSwarmDirection { get; set; } = 30;

    /// <summary>The camera's smoothing time.</summary>
    public float CameraInterpolationSpeed { get; set; } = 0.005f;
}
