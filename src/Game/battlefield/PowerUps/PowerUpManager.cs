namespace Marchwyn.Battlefield;

/// <summary>The power-up that an army holds.</summary>
public sealed class PowerUpManager : Component
{
    public delegate void OnPowerUpUsedHandler(SwarmGroupController army, PowerUp.PowerUpType type, Vector3 position);

    public static event OnPowerUpUsedHandler? OnPowerUpUsed;

    public delegate void OnPowerUpAvailableHandler(
        PowerUp.PowerUpType type,
        PowerUp.PowerUpType secondType,
        int armyId
    );

    public static event OnPowerUpAvailableHandler? OnPowerUpAvailable;

    public PowerUp.PowerUpType PowerUpType1 { get; set; }

    /// <summary>The power-up that the army can use.</summary>
    public PowerUp.PowerUpType CurrentPowerUpType => PowerUpType1;

    /// <summary>The power-up that is active.</summary>
    public PowerUp.PowerUpType CurrentActivePowerUp { get; private set; }

    public bool HasPowerUp() => CurrentPowerUpType != PowerUp.PowerUpType.None;

    /// <summary>Whether the power star is active: the army then beats enemies of any level.</summary>
    public bool HasPowerFistActive() => CurrentActivePowerUp == PowerUp.PowerUpType.PowerStar;

    public float GetPowerUpTimeLeft(PowerUp.PowerUpType type) =>
        type == PowerUp.PowerUpType.PowerStar ? Balancing.Instance.PowerUpStarDuration : 0;

    public void UsePowerUp(PowerUp.PowerUpType type) { }
}
