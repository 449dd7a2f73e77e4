/*
 * Borrows effects from FXPool, fixes them to the swarm and gives them back. A field holds each
 * effect shown here, with null for none: Borrow supplies it and Stop clears it. The methods that
 * end an effect also serve as delayed calls, so Stop takes the caller's name to cancel the one
 * that is pending. Disabled frees whatever is still held, or it would be lost to the pool.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>The effects that a swarm carries. They are borrowed: it gives them back when they end, and all when it leaves.</summary>
public sealed partial class SwarmFX : Component
{
    private const float ShieldLingers = 2;
    private const float LevelChangeSeconds = 2;
    private const float SizeOfGrowth = 0.4f;

    private SceneObject? shieldFx;
    private SceneObject? speedFx;
    private SceneObject? armyGrowFx;
    private SceneObject? armyShrinkFx;

    // where effects are fixed
    public SceneObject FX { get; set; }
    public SceneObject SwarmCenter { get; set; }

    /// <summary>Shows which shields are up; the last one lingers for a moment.</summary>
    public void SetShieldFx(bool shieldActive)
    {
        // A shield that is raised again within 2 s keeps its effect, and one that drops again
        // starts the 2 s anew.
        CancelCalls(nameof(StopShieldFx));
        if (!shieldActive)
            CallLater(nameof(StopShieldFx), ShieldLingers);
        else
            shieldFx ??= Borrow(FXPool.PoolType.ActiveSkillShield, FX);
    }

    public void SetSpeedFx(SwarmController swarmController, bool isBigSwarm)
    {
        CancelCalls(nameof(StopSpeedFx));
        speedFx ??= Borrow(FXPool.PoolType.SpeedFx, FX);
    }

    public void SetArmyGrowFx()
    {
        // If the swarm grows at 0 s and again at 1 s, the effect restarts and ends at 3 s; had the
        // first call not been cancelled here, it would end at 2 s.
        StopArmyGrowFx();
        armyGrowFx = Borrow(FXPool.PoolType.ArmyGrowFx, FX, SizeOfGrowth);
        CallLater(nameof(StopArmyGrowFx), LevelChangeSeconds);
    }

    public void SetArmyShrinkFx(int swarmStrength)
    {
        StopArmyShrinkFx();
        armyShrinkFx = Borrow(FXPool.PoolType.ArmyShrinkFx, FX, Helpers.FXLinear(swarmStrength, 1, 10, 2, 2.8f, false));
        CallLater(nameof(StopArmyShrinkFx), LevelChangeSeconds);
    }

    public void StopShieldFx() => Stop(ref shieldFx, nameof(StopShieldFx));

    public void StopSpeedFx() => Stop(ref speedFx, nameof(StopSpeedFx));

    public void StopArmyGrowFx() => Stop(ref armyGrowFx, nameof(StopArmyGrowFx));

    public void StopArmyShrinkFx() => Stop(ref armyShrinkFx, nameof(StopArmyShrinkFx));

    public void FreeAllFx()
    {
        StopLightningStrikeFx();
        StopWildStrikeFx();
        StopHeroShieldFx();
        StopArmyGrowFx();
        StopArmyShrinkFx();
        RemoveEndedPowerUpFx(true);
        StopShieldFx();
        StopSpeedFx();
    }

    protected override void Disabled() => FreeAllFx();

    private static SceneObject? Borrow(FXPool.PoolType kind, SceneObject parent, float scale = 1)
    {
        if (FXPool.Instance.GetPooledObject(kind) is not { } effect)
            return null;
        // The local values below count from the parent, so it has to be set first.
        effect.SetParent(parent);
        effect.LocalPosition = Vector3.Zero;
        effect.LocalRotation = Quaternion.Identity;
        effect.LocalScale = new Vector3(scale);
        effect.SetActive(true);
        return effect;
    }

    /// <summary>
    /// The field comes by reference so that it can be cleared; a leftover would keep the setters'
    /// ??= from borrowing again.
    /// </summary>
    private void Stop(ref SceneObject? effect, string ownCall)
    {
        CancelCalls(ownCall);
        // The pool may already be gone when Disabled runs; then only the reference is dropped.
        FXPool.Instance.OrNull()?.FreePooledObject(effect);
        effect = null;
    }
}
