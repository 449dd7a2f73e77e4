namespace Marchwyn.ActiveSkills;

/// <summary>The shape by which swarms and attacks set a bomb off.</summary>
public sealed class BombTrigger : Component
{
    public BombImpactZone Bomb { get; set; }
}
