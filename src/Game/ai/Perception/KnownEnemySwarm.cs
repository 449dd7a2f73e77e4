namespace Marchwyn.AI;

/// <summary>An enemy that a bot has seen.</summary>
public sealed class KnownEnemySwarm
{
    public int Id { get; set; }
    public SwarmController Swarm { get; set; }
    public float Distance { get; set; }
}
