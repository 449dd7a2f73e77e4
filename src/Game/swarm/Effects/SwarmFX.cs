namespace Marchwyn.SwarmLogic;

/// <summary>
/// Plays a swarm's pooled effects, and returns the attached ones to the pool when they end or the swarm does.
/// </summary>
public sealed class SwarmFX : Component
{
    private const float ShieldLingerSeconds = 2;
    private const float LevelChangeSeconds = 2;

    /// <summary>The longest life of what a trail leaves behind.</summary>
    private const float TrailSeconds = 1.6f;
    private const float GrowScale = 0.4f;
    private const float PowerUpScale = 0.4f;
    private const float ExpiryMarginSeconds = 0.01f;

    private readonly List<ActivePowerUp> activePowerUpEffects = [];
    private readonly PlacedFx terrorGoatHitFx = new(FXPool.PoolType.TerrorGoatHitFx);
    private readonly PlacedFx teleporterStartFx = new(FXPool.PoolType.TeleporterStartFx);
    private readonly PlacedFx teleporterEndFx = new(FXPool.PoolType.TeleporterEndFx);
    private SceneObject? shieldFx;
    private SceneObject? speedFx;
    private SceneObject? shockWaveFx;
    private SceneObject? armyGrowFx;
    private SceneObject? armyShrinkFx;
    private SceneObject? protectionShieldFx;
    private SceneObject? wildStrikeSpawnFx;
    private SceneObject? lightningStrikeSpawnFx;

    // the anchors of attached effects
    public SceneObject FX { get; set; }
    public SceneObject SwarmCenter { get; set; }

    /// <summary>Shows which shields are up; the last one lingers for a moment.</summary>
    public void SetShieldFx(bool shieldActive)
    {
        CancelCalls(nameof(StopShieldFx));
        if (!shieldActive)
            CallLater(nameof(StopShieldFx), ShieldLingerSeconds);
        else
            shieldFx ??= Attach(FXPool.PoolType.ActiveSkillShield, FX);
    }

    public void SetSpeedFx(SwarmController swarmController, bool isBigSwarm)
    {
        CancelCalls(nameof(StopSpeedFx));
        speedFx ??= Attach(FXPool.PoolType.SpeedFx, FX);
        SetEmission(speedFx, true);
    }

    public void SetArmyGrowFx()
    {
        StopArmyGrowFx();
        armyGrowFx = AttachLevelChange(FXPool.PoolType.ArmyGrowFx, GrowScale);
        CallLater(nameof(StopArmyGrowFx), LevelChangeSeconds);
    }

    public void SetArmyShrinkFx(int swarmStrength)
    {
        StopArmyShrinkFx();
        armyShrinkFx = AttachLevelChange(
            FXPool.PoolType.ArmyShrinkFx,
            Helpers.FXLinear(swarmStrength, 1, 10, 2, 2.8f, false)
        );
        CallLater(nameof(StopArmyShrinkFx), LevelChangeSeconds);
    }

    public void StopShieldFx() => Stop(ref shieldFx, nameof(StopShieldFx));

    public void StopSpeedFx() => Stop(ref speedFx, nameof(StopSpeedFx));

    /// <summary>The dust settles.</summary>
    public void EndSpeedFx() => EndTrail(speedFx, nameof(StopSpeedFx));

    public void StopArmyGrowFx() => Stop(ref armyGrowFx, nameof(StopArmyGrowFx));

    public void StopArmyShrinkFx() => Stop(ref armyShrinkFx, nameof(StopArmyShrinkFx));

    public void FreeAllFx()
    {
        StopSelfEnding(ref lightningStrikeSpawnFx, FX);
        StopSelfEnding(ref shockWaveFx, Object);
        StopWildStrikeFx();
        StopHeroShieldFx();
        StopArmyGrowFx();
        StopArmyShrinkFx();
        RemoveEndedPowerUpFx(true);
        terrorGoatHitFx.Stop();
        StopShieldFx();
        StopSpeedFx();
    }

    public void SetHeroSkillFx(Enums.EffectType effectType, bool hasHero, bool isFullUpgrade, float duration)
    {
        switch (effectType)
        {
            case Enums.EffectType.WildStrike:
                StopWildStrikeFx();
                wildStrikeSpawnFx = Attach(
                    isFullUpgrade ? FXPool.PoolType.HeroFX_WildStrike_2 : FXPool.PoolType.HeroFX_WildStrike_1,
                    SwarmCenter
                );
                SetEmission(wildStrikeSpawnFx, true);
                CallLater(nameof(EndWildStrikeFx), duration);
                break;
            case Enums.EffectType.ProtectiveShield:
                StopHeroShieldFx();
                protectionShieldFx = Attach(
                    isFullUpgrade
                        ? FXPool.PoolType.HeroFX_ProtectiveShield_2
                        : FXPool.PoolType.HeroFX_ProtectiveShield_1,
                    FX
                );
                CallLater(nameof(StopHeroShieldFx), duration);
                break;
            case Enums.EffectType.LightningStrike when hasHero:
                lightningStrikeSpawnFx = Attach(FXPool.PoolType.HeroFX_LightningStrikeSpawn, FX);
                break;
        }
    }

    // one-shot effects at a world position, which return to the pool by themselves

    public void SetSplitFx(Vector3 pos, Quaternion quaternion) =>
        FXPool.SpawnAt(FXPool.PoolType.SplitFx, pos, quaternion);

    /// <summary>The wave travels with the swarm, as its stunning box does.</summary>
    public void SetShockWaveFx(Vector3 position, Quaternion quaternion, float swarmRadius, float colliderScale)
    {
        StopSelfEnding(ref shockWaveFx, Object);
        shockWaveFx = FXPool.SpawnAt(FXPool.PoolType.ShockWaveFx, position, quaternion);
        shockWaveFx?.SetParent(Object);
        shockWaveFx?.Get<ActiveSkillSplitShockWaveFx>()?.Init(swarmRadius, colliderScale);
    }

    public void SetTerrorGoatHitFx(Vector3 position) => terrorGoatHitFx.Play(position);

    public void SetTeleporterStartFx(Vector3 position) => teleporterStartFx.Play(position);

    public void SetTeleporterEndFx(Vector3 position) => teleporterEndFx.Play(position);

    public void StopWildStrikeFx()
    {
        CancelCalls(nameof(EndWildStrikeFx));
        Stop(ref wildStrikeSpawnFx, nameof(StopWildStrikeFx));
    }

    /// <summary>The flames burn down.</summary>
    public void EndWildStrikeFx() => EndTrail(wildStrikeSpawnFx, nameof(StopWildStrikeFx));

    public void StopHeroShieldFx() => Stop(ref protectionShieldFx, nameof(StopHeroShieldFx));

    public void SetPowerUpFx(PowerUp.PowerUpType powerUpType, int swarmStrength, float duration)
    {
        RemoveEndedPowerUpFx(false);
        FXPool.PoolType? type = powerUpType switch
        {
            PowerUp.PowerUpType.PowerStar => swarmStrength < 4 ? FXPool.PoolType.PowerStarFxTill4
            : swarmStrength < 7 ? FXPool.PoolType.PowerStarFxTill7
            : FXPool.PoolType.PowerStarFxTillMax,
            PowerUp.PowerUpType.BoidMagnet => FXPool.PoolType.BoidMagnetFx,
            _ => null,
        };
        RemovePowerUps(powerUp => powerUp.Type == powerUpType);
        var effect = type is { } poolType ? Attach(poolType, Object, PowerUpScale) : null;
        effect?.Get<PowerStarFx>()?.StartEmission(duration);
        activePowerUpEffects.Add(new ActivePowerUp(powerUpType, Time.Now + duration, effect));
        CallLater(nameof(RemoveEndedPowerUpFx), duration + ExpiryMarginSeconds);
    }

    public void RemoveEndedPowerUpFx() => RemoveEndedPowerUpFx(false);

    public void RemoveEndedPowerUpFx(bool removeAll) =>
        RemovePowerUps(removeAll ? static _ => true : static powerUp => powerUp.End < Time.Now);

    protected override void Disabled() => FreeAllFx();

    /// <summary>The arrows, its child objects, are for the player's own swarm: a fight has enough to look at.</summary>
    private SceneObject? AttachLevelChange(FXPool.PoolType type, float scale)
    {
        var effect = Attach(type, FX, scale);
        for (int i = 0; i < effect?.ChildCount; i++)
            effect.Child(i).SetActive(Get<SwarmController>() is { IsLocalPlayersSwarm: true });
        return effect;
    }

    private static SceneObject? Attach(FXPool.PoolType type, SceneObject parent, float scale = 1)
    {
        if (FXPool.Instance.GetPooledObject(type) is not { } effect)
            return null;
        effect.SetParent(parent);
        effect.LocalPosition = Vector3.Zero;
        effect.LocalRotation = Quaternion.Identity;
        effect.LocalScale = new Vector3(scale);
        effect.SetActive(true);
        return effect;
    }

    private static void SetEmission(SceneObject? effect, bool isEmitting) =>
        effect?.Get<ParticleSystem>()?.IsEmitting = isEmitting;

    private void EndTrail(SceneObject? effect, string stop)
    {
        SetEmission(effect, false);
        CancelCalls(stop);
        CallLater(stop, TrailSeconds);
    }

    private void Stop(ref SceneObject? effect, string pendingCall)
    {
        CancelCalls(pendingCall);
        FXPool.Instance.OrNull()?.FreePooledObject(effect);
        effect = null;
    }

    /// <summary>An effect that has ended by itself may have been handed to another swarm since.</summary>
    private static void StopSelfEnding(ref SceneObject? effect, SceneObject parent)
    {
        if (effect.Exists() && effect.Parent == parent)
            FXPool.Instance.OrNull()?.FreePooledObject(effect);
        effect = null;
    }

    private void RemovePowerUps(Predicate<ActivePowerUp> predicate)
    {
        for (int i = 0; i < activePowerUpEffects.Count; i++)
        {
            var powerUp = activePowerUpEffects[i];
            if (!predicate(powerUp))
                continue;
            activePowerUpEffects.RemoveAt(i--);
            // an effect that ended by itself may have been handed to another swarm since
            if (powerUp.Go.Exists() && powerUp.Go.Parent == Object)
                FXPool.Instance.OrNull()?.FreePooledObject(powerUp.Go);
        }
    }

    private readonly record struct ActivePowerUp(PowerUp.PowerUpType Type, float End, SceneObject? Go);
}
