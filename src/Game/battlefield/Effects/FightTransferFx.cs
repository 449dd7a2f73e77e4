namespace Marchwyn.Battlefield;

/// <summary>Soldiers change sides.</summary>
public sealed partial class FightTransferFx : Component
{
    public void Init(SwarmController winner, SwarmController loser)
    {
    }
}
