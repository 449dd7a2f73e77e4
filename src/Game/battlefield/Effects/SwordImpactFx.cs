namespace Marchwyn.Battlefield;

/// <summary>A sword strike at the edge of the losing swarm.</summary>
public sealed class SwordImpactFx : Component
{
    public void Init(SwarmController winner, SwarmController loser)
    {
        var offset = winner.GetSwarmPosition() - loser.GetSwarmPosition();
        Object.LocalScale = Vector3.One;
        Object.Position = loser.Object.Position + offset.NormalizedOrZero() * loser.GetRadius();
    }
}
