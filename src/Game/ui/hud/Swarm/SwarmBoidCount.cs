namespace Marchwyn.UI;

/// <summary>The bar over a swarm: how far it is to the next level.</summary>
public sealed partial class SwarmBoidCount : Component
{
    public void SetBoidCount(int boidCount, int maxBoidCount)
    {
    }
}
