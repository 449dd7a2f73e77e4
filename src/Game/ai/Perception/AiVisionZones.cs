namespace Marchwyn.AI;

/// <summary>How far a bot sees, and within which distance it worries. Measured from the middle of its army.</summary>
public sealed class AiVisionZones
{
    public float SwarmRadius { get; set; }
    public float VisibilityDistance { get; set; }
    public float AlertDistance { get; set; }
    public float DangerDistance { get; set; }
}
