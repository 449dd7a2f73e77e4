/*
 * Plays animations on the swarm's boids and passes effects on to SwarmFx. SetAnimationToBoids
 * records the swarm's lasting animation; StrikeAt and Cheer override it on the boids without
 * recording it, so StopCheering can lead them back to it.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private const int LastLevelOfSmallOnes = 5;
    private const float SecondsToCheer = 2.2f;

    private SwarmAnimation currentSwarmAnimation;

    public SwarmAnimation GetCurrentSwarmAnimation() => currentSwarmAnimation;

    public void SetAnimationToBoids(SwarmAnimation swarmAnimation, Vector3 swarmDirection)
    {
        foreach (var boid in completeBoidList)
        {
            if (boid.Exists())
                boid.SetAnimation(swarmAnimation, swarmDirection, false);
        }
        currentSwarmAnimation = swarmAnimation;
    }

    /// <summary>Everybody strikes towards the point, wherever the swarm is going.</summary>
    public void StrikeAt(Vector3 enemy)
    {
        foreach (var boid in completeBoidList)
        {
            // The direction is reckoned from each boid's own position, so they converge on the
            // point.
            if (boid.Exists())
                boid.SetAnimation(SwarmAnimation.Fight, enemy - boid.Object.Position, false);
        }
    }

    /// <summary>Whoever stands jumps for joy for a moment; whoever runs goes on running.</summary>
    public void Cheer()
    {
        // A new cheer drops the pending end of the last one: cheers at 0 and 2 seconds end at 4.2,
        // not at 2.2.
        CancelCalls(nameof(StopCheering));
        foreach (var boid in boids)
        {
            // those who have just changed sides run to their new comrades first
            if (boid.IsParented)
                boid.SetAnimation(SwarmAnimation.Collect, SwarmDirection, false);
        }
        CallLater(nameof(StopCheering), SecondsToCheer);
    }

    private void StopCheering()
    {
        foreach (var boid in boids)
        {
            // Boids that got another command meanwhile keep it.
            if (boid.LastAnimationCommand.SwarmAnimation == SwarmAnimation.Collect)
                boid.SetAnimation(currentSwarmAnimation, SwarmDirection, false);
        }
    }

    public void SetActiveSkillFx(ActiveSkillType effectType, bool isActive)
    {
        if (effectType != ActiveSkillType.Speed)
            return;
        // Levels 6 and up pass true, level 5 still false.
        if (isActive)
            SwarmFx.SetSpeedFx(this, GetSwarmStrength() > LastLevelOfSmallOnes);
        else
            SwarmFx.StopSpeedFx();
    }

    public void SetHeroSkillFx(Enums.EffectType effectType, bool isFullUpgrade, float duration)
    {
        // Only the lightning strike depends on the swarm being visible; other hero effects are
        // passed on regardless.
        if (effectType != Enums.EffectType.LightningStrike || IsVisible)
            SwarmFx.SetHeroSkillFx(effectType, HasHero, isFullUpgrade, duration);
    }

    public void SetPowerUpFx(PowerUp.PowerUpType powerUpType, float duration) =>
        SwarmFx.SetPowerUpFx(powerUpType, GetSwarmStrength(), duration);
}
