namespace Marchwyn.Battlefield;

/// <summary>A sword strikes the edge of a beaten band.</summary>
public sealed class SwordImpactFx : Component
{
    public void Init(SwarmController winner, SwarmController loser)
    {
        var way = winner.GetSwarmPosition() - loser.GetSwarmPosition();
        Object.LocalScale = Vector3.One;
        Object.Position = loser.Object.Position + way.NormalizedOrZero() * loser.GetRadius();
    }
}
