namespace Marchwyn.Battlefield;

/// <summary>A ring where a swarm fell.</summary>
public sealed partial class DeathCycleFx : Component
{
    public void Init(SwarmController swarm)
    {
    }
}
