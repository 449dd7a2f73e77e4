namespace Marchwyn.AI;

/// <summary>A bot's sight, alert and danger distances, measured from its army's centre.</summary>
public sealed class AiVisionZones
{
    public float SwarmRadius { get; set; }
    public float VisibilityDistance { get; set; }
    public float AlertDistance { get; set; }
    public float DangerDistance { get; set; }
}
