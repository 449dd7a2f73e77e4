/*
 * Shows the effects of hero skills and of single events. Hero effects are borrowed, fixed to the
 * swarm and remembered in fields, so that they can be given back later. Put serves the others: it
 * places an effect in the world and leaves no reference in a field.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmFX
{
    private SceneObject? protectionShieldFx;
    private SceneObject? wildStrikeSpawnFx;
    private SceneObject? lightningStrikeSpawnFx;

    public void SetHeroSkillFx(Enums.EffectType effectType, bool hasHero, bool isFullUpgrade, float duration)
    {
        switch (effectType)
        {
            case Enums.EffectType.WildStrike:
                // Gives back the running effect and cancels its timer; otherwise the field would
                // lose the old effect, and the old timer would end the new one too early.
                StopWildStrikeFx();
                wildStrikeSpawnFx = Borrow(
                    isFullUpgrade ? FXPool.PoolType.HeroFX_WildStrike_2 : FXPool.PoolType.HeroFX_WildStrike_1,
                    SwarmCenter
                );
                CallLater(nameof(StopWildStrikeFx), duration);
                break;
            case Enums.EffectType.ProtectiveShield:
                StopHeroShieldFx();
                protectionShieldFx = Borrow(
                    isFullUpgrade
                        ? FXPool.PoolType.HeroFX_ProtectiveShield_2
                        : FXPool.PoolType.HeroFX_ProtectiveShield_1,
                    FX
                );
                CallLater(nameof(StopHeroShieldFx), duration);
                break;
            // Gets no timer, unlike the two above, as it ends by itself; without a hero nothing is
            // shown.
            case Enums.EffectType.LightningStrike when hasHero:
                lightningStrikeSpawnFx = Borrow(FXPool.PoolType.HeroFX_LightningStrikeSpawn, FX);
                break;
        }
    }

    // the following play once where they are put, and end by themselves

    public void SetSplitFx(Vector3 pos, Quaternion quaternion) => Put(FXPool.PoolType.SplitFx, pos, quaternion);

    public void SetShockWaveFx(Vector3 position, Quaternion quaternion, float swarmRadius, float colliderScale) =>
        Put(FXPool.PoolType.ShockWaveFx, position, quaternion)
            ?.Get<ActiveSkillSplitShockWaveFx>()
            ?.Init(swarmRadius, colliderScale);

    public void SetTerrorGoatHitFx(Vector3 position) =>
        Put(FXPool.PoolType.TerrorGoatHitFx, position, Quaternion.Identity);

    public void SetTeleporterStartFx(Vector3 position) =>
        Put(FXPool.PoolType.TeleporterStartFx, position, Quaternion.Identity);

    public void SetTeleporterEndFx(Vector3 position) =>
        Put(FXPool.PoolType.TeleporterEndFx, position, Quaternion.Identity);

    public void StopWildStrikeFx() => Stop(ref wildStrikeSpawnFx, nameof(StopWildStrikeFx));

    public void StopHeroShieldFx() => Stop(ref protectionShieldFx, nameof(StopHeroShieldFx));

    /// <summary>It ends by itself, but not below a swarm that has gone.</summary>
    private void StopLightningStrikeFx()
    {
        // Once it has ended, the pool may have lent it to another swarm; the parent tells whether
        // it is still this one's.
        if (lightningStrikeSpawnFx.Exists() && lightningStrikeSpawnFx.Parent == FX)
            FXPool.Instance.OrNull()?.FreePooledObject(lightningStrikeSpawnFx);
        lightningStrikeSpawnFx = null;
    }

    /// <summary>
    /// Doesn't attach the effect to the swarm, so it stays where it happened while the swarm walks
    /// on; returns null when the pool gives none.
    /// </summary>
    private static SceneObject? Put(FXPool.PoolType kind, Vector3 position, Quaternion rotation)
    {
        if (FXPool.Instance.GetPooledObject(kind) is not { } effect)
            return null;
        effect.Position = position;
        effect.Rotation = rotation;
        effect.LocalScale = Vector3.One;
        effect.SetActive(true);
        return effect;
    }
}
