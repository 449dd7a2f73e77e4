namespace Marchwyn.SwarmLogic;

public sealed class SwarmLevelAnimator : Component
{
    public SwarmStrength SwarmStrength { get; set; }

    /// <summary>An event of the badge's animation.</summary>
    public void SetTargetSprite() => SwarmStrength.SetSwarmStrengthSprite();
}
