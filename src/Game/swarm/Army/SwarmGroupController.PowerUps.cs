/*
 * Spends power-ups and applies their effects to the army's swarms. SendUsePowerUp either drops a
 * bomb at once or passes the type to networkSwarmGroup; RequestPowerUpUsed then does the work for
 * the other types, on the manager first and on each swarm after that.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public PowerUpManager CurrentPowerUpManager { get; private set; }
    public TerrorGoat? GroupTerrorGoat { get; set; }

    /// <summary>Uses what the army holds.</summary>
    public void SendUsePowerUp()
    {
        SendUsePowerUp(CurrentPowerUpManager.CurrentPowerUpType);
        AiVision.OrNull()?.SetAiActionCooldown(AiVision.AiAction.PowerUp, 1);
    }

    /// <summary>A bomb is an object of its own, which all see; everything else is told to all.</summary>
    public void SendUsePowerUp(PowerUp.PowerUpType powerUpType)
    {
        if (powerUpType != PowerUp.PowerUpType.Bomb)
        {
            networkSwarmGroup.SendPowerUpUsed(powerUpType);
            return;
        }
        // No remote call follows for a bomb, so its use is booked right here.
        StartDropBomb(GetBombDropPointBehindSwarms());
        CurrentPowerUpManager.UsePowerUp(PowerUp.PowerUpType.Bomb);
    }

    public void RequestPowerUpUsed(PowerUp.PowerUpType powerUpType)
    {
        CurrentPowerUpManager.UsePowerUp(powerUpType);
        float seconds = CurrentPowerUpManager.GetPowerUpTimeLeft(powerUpType);
        // The magnet's soldiers are shared out evenly: 30 for 3 swarms are 10 each. Without swarms
        // the body never runs, so the count it divides by isn't zero.
        foreach (var swarm in swarms.ToArray())
        {
            swarm.SetPowerUpFx(powerUpType, seconds);
            if (powerUpType == PowerUp.PowerUpType.PowerStar)
            {
                swarm.SetPowerStar(Balancing.Instance.PowerUpStarDuration);
                UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
            }
            else if (powerUpType == PowerUp.PowerUpType.BoidMagnet)
                swarm.AddBoidsFromMercenary(
                    Balancing.Instance.PowerUpBoidMagnetBoidCount / swarms.Count,
                    [Vector3.Zero],
                    false,
                    true
                );
        }
    }

    public void StartDropBomb(Vector3 targetPos)
    {
        var balancing = Balancing.Instance;
        UnitCreator.Instance.CreateBombImpactZone(
            targetPos,
            balancing.PowerUpBombDamage,
            balancing.PowerUpBombDamageImpactRadius,
            balancing.PowerUpBombTimeTillArmed,
            groupID
        );
    }

    /// <summary>One army radius behind the army, or behind its rearmost swarm when there are several.</summary>
    public Vector3 GetBombDropPointBehindSwarms()
    {
        // Subtracting the heading leads backwards: heading (1, 0, 0), rear at x = 10 and radius 3
        // give x = 7.
        var heading = GetSwarmDirection();
        return swarms.RearPosition(GetGroupCenter(), heading) - heading * GetWholeSwarmGroupRadius();
    }
}
