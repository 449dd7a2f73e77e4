namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public PowerUpManager CurrentPowerUpManager { get; private set; }
    public TerrorGoat? GroupTerrorGoat { get; set; }

    /// <summary>Uses what the army holds.</summary>
    public void SendUsePowerUp()
    {
    }

    public void SendUsePowerUp(PowerUp.PowerUpType powerUpType)
    {
    }

    public void RequestPowerUpUsed(PowerUp.PowerUpType powerUpType)
    {
    }

    public void StartDropBomb(Vector3 targetPos)
    {
    }

    public Vector3 GetBombDropPointBehindSwarms() => groupCenter;
}
