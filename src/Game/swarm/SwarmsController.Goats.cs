/*
 * Handles the start and end of contact between a terror goat and a swarm. During contact the goat
 * is on the swarm's StayAwayFromThisTerrorGoats list, and the hit itself goes out from the master
 * through the swarm's army.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmsController
{
    /// <summary>A goat has run into a swarm. The goat runs on all clients; the master's decides, or it would hit once for each player.</summary>
    public void StartTerrorGoatCollision(
        TerrorGoatCollider terrorGoatCollider,
        WholeSwarmCollider swarmCollider,
        float damage
    )
    {
        var (goat, swarm) = (terrorGoatCollider.CurrentTerrorGoat, swarmCollider.CurrentSwarmController);
        if (!goat.Exists() || !swarm.Exists() || swarm.IsInvincible())
            return;
        // Comes before the master check, so clients that send no hit still record the goat.
        swarm.StayAwayFromThisTerrorGoats.Add(goat);
        if (
            Multiplayer.Client.IsMaster
            && GetSwarmGroupByID(swarm.GetGroupId()) is { } army
            && GetSwarmGroupByID(goat.GroupId) is { } goatsArmy
        )
            army.SendHitByTerrorGoat(goatsArmy, ContactPoint(swarm, goat.GetPosition()), swarm.GetSwarmId(), damage);
    }

    /// <summary>
    /// The list belongs to the swarm, so there is nothing to remove once the swarm is gone.
    /// </summary>
    public void StopTerrorGoatCollision(TerrorGoatCollider terrorGoatCollider, WholeSwarmCollider swarmCollider)
    {
        if (terrorGoatCollider.CurrentTerrorGoat.Exists() && swarmCollider.CurrentSwarmController.Exists())
            swarmCollider.CurrentSwarmController.StayAwayFromThisTerrorGoats.Remove(
                terrorGoatCollider.CurrentTerrorGoat
            );
    }
}
