namespace Marchwyn.SwarmLogic;

public sealed class SwarmLevelAnimator : Component
{
    public SwarmStrength SwarmStrength { get; set; }

    /// <summary>Called by the animation of the badge.</summary>
    public void SetTargetSprite() => SwarmStrength.SetSwarmStrengthSprite();
}
