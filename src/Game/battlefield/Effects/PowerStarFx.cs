namespace Marchwyn.Battlefield;

/// <summary>The glow of a swarm that nobody can beat.</summary>
public sealed partial class PowerStarFx : Component
{
    public void StartEmission(float duration)
    {
    }
}
