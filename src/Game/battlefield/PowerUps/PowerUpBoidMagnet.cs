/*
 * Scales the pickup collider up when the swarm's own army uses a magnet, and back to one after a
 * delay. Widen is reached through PowerUpManager's event with the full duration, or directly from
 * its resume call with the seconds that are left.
 */
namespace Marchwyn.Battlefield;

/// <summary>Widens a swarm's pickup trigger while its army's magnet runs.</summary>
public sealed class PowerUpBoidMagnet : Component
{
    public SceneObject ColliderGo { get; set; }
    public SwarmController CurrentSwarmController { get; set; }

    internal void Widen(float seconds)
    {
        ColliderGo.LocalScale = new Vector3(Balancing.Instance.PowerUpBoidMagnetDistanceIncreaseFactor);
        // A reset still pending from an earlier magnet would otherwise end the new one too soon.
        CancelCalls(nameof(DisablePowerUp));
        CallLater(nameof(DisablePowerUp), seconds);
    }

    protected override void Enabled() => PowerUpManager.OnPowerUpUsed += HandleOnPowerUpUsed;

    protected override void Disabled()
    {
        PowerUpManager.OnPowerUpUsed -= HandleOnPowerUpUsed;
        // The collider must not stay wide, since the delayed reset is cancelled here too.
        DisablePowerUp();
    }

    private void HandleOnPowerUpUsed(SwarmGroupController swarmGroup, PowerUp.PowerUpType powerUp, Vector3 origin)
    {
        if (powerUp == PowerUp.PowerUpType.BoidMagnet && swarmGroup == CurrentSwarmController.ParentGroup)
            Widen(Balancing.Instance.PowerUpBoidMagnetDuration);
    }

    private void DisablePowerUp()
    {
        CancelCalls(nameof(DisablePowerUp));
        ColliderGo.LocalScale = Vector3.One;
    }
}
