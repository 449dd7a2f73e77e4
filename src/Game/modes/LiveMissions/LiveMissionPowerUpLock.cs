namespace Marchwyn.LiveMission;

/// <summary>Power-ups that are locked during one kind of live mission.</summary>
public sealed class LiveMissionPowerUpLock
{
    public LiveMissionType Mission { get; set; }
    public List<PowerUp.PowerUpType> LockedPowerUps { get; set; } = [];

    public bool IsPowerUpLocked(PowerUp.PowerUpType powerUp) => LockedPowerUps.Contains(powerUp);
}
