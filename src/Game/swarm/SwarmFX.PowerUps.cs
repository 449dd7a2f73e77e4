/*
 * Keeps the effects of running power-ups in a list, each with its end time. SetPowerUpFx replaces
 * an entry of the same type and plans a clean-up; Remove gives effects back to the pool as it
 * drops their entries. The end time decides, not the call, so a call planned for a replaced entry
 * does its successor no harm.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmFX
{
    private const float SizeOfPowerUp = 0.4f;
    /// <summary>
    /// An entry is over only when End is below Time.Now, so one that ends at 15 s is cleaned up at
    /// about 15.01 s.
    /// </summary>
    private const float SecondsMore = 0.01f;

    private readonly List<ActivePowerUp> activePowerUpEffects = [];

    public void SetPowerUpFx(PowerUp.PowerUpType powerUpType, int swarmStrength, float duration)
    {
        RemoveEndedPowerUpFx(false);
        // Levels up to 3 take the Till4 effect, 4 to 6 Till7, and 7 upwards TillMax; other types
        // get no effect but are listed all the same.
        FXPool.PoolType? kind = powerUpType switch
        {
            PowerUp.PowerUpType.PowerStar => swarmStrength < 4 ? FXPool.PoolType.PowerStarFxTill4
            : swarmStrength < 7 ? FXPool.PoolType.PowerStarFxTill7
            : FXPool.PoolType.PowerStarFxTillMax,
            PowerUp.PowerUpType.BoidMagnet => FXPool.PoolType.BoidMagnetFx,
            _ => null,
        };
        Remove(power => power.Type == powerUpType);
        var effect = kind is { } known ? Borrow(known, Object, SizeOfPowerUp) : null;
        effect?.Get<PowerStarFx>()?.StartEmission(duration);
        activePowerUpEffects.Add(new ActivePowerUp(powerUpType, Time.Now + duration, effect));
        CallLater(nameof(RemoveEndedPowerUpFx), duration + SecondsMore);
    }

    public void RemoveEndedPowerUpFx() => RemoveEndedPowerUpFx(false);

    public void RemoveEndedPowerUpFx(bool removeAll) => Remove(power => removeAll || power.End < Time.Now);

    private void Remove(Predicate<ActivePowerUp> isOver) =>
        activePowerUpEffects.RemoveAll(power =>
        {
            if (!isOver(power))
                return false;
            // a star that went out by itself may shine for somebody else by now
            if (power.Go.Exists() && power.Go.Parent == Object)
                FXPool.Instance.OrNull()?.FreePooledObject(power.Go);
            return true;
        });

    private readonly record struct ActivePowerUp(PowerUp.PowerUpType Type, float End, SceneObject? Go);
}
