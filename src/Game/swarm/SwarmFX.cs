namespace Marchwyn.SwarmLogic;

/// <summary>The effects that a swarm carries.</summary>
public sealed partial class SwarmFX : Component
{
    // where effects are fixed
    public SceneObject FX { get; set; }
    public SceneObject SwarmCenter { get; set; }

    public void SetShieldFx(bool shieldActive)
    {
    }

    public void SetSpeedFx(SwarmController swarmController, bool isBigSwarm)
    {
    }

    public void SetPowerUpFx(PowerUp.PowerUpType powerUpType, int swarmStrength, float duration)
    {
    }

    public void RemoveEndedPowerUpFx(bool removeAll)
    {
    }

    public void SetArmyGrowFx()
    {
    }

    public void SetArmyShrinkFx(int swarmStrength)
    {
    }

    public void SetSplitFx(Vector3 pos, Quaternion quaternion)
    {
    }

    public void SetShockWaveFx(Vector3 position, Quaternion quaternion, float swarmRadius, float colliderScale)
    {
    }

    public void SetHeroSkillFx(Enums.EffectType effectType, bool hasHero, bool isFullUpgrade, float duration)
    {
    }

    public void SetTerrorGoatHitFx(Vector3 position)
    {
    }

    public void SetTeleporterStartFx(Vector3 position)
    {
    }

    public void SetTeleporterEndFx(Vector3 position)
    {
    }

    public void StopSpeedFx()
    {
    }

    public void FreeAllFx()
    {
    }
}
