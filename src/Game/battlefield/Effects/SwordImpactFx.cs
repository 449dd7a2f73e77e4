namespace Marchwyn.Battlefield;

/// <summary>A sword strikes.</summary>
public sealed partial class SwordImpactFx : Component
{
    public void Init(SwarmController winner, SwarmController loser)
    {
    }
}
