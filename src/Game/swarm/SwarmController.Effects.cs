namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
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

    public void SetActiveSkillFx(ActiveSkillType effectType, bool isActive)
    {
    }

    public void SetHeroSkillFx(Enums.EffectType effectType, bool isFullUpgrade, float duration)
    {
    }

    public void SetPowerUpFx(PowerUp.PowerUpType powerUpType, float duration)
    {
    }
}
