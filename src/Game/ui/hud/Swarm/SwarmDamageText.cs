namespace Marchwyn.UI;

/// <summary>A number that rises from a swarm.</summary>
public sealed partial class SwarmDamageText : Component
{
    public void InitDamageAnimation(int damageCount)
    {
    }
}
