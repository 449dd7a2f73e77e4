/*
 * Keeps CurrentSwarms, the list of swarms in the capture area, up to date as they enter, leave or
 * are destroyed. All clients keep the list and raise the entry event, but only the master goes on
 * to set the owner and to start, check or reset a conquest. A swarm's level and its number of
 * soldiers are two separate measures here, each with its own search for the biggest.
 */
namespace Marchwyn.ConquerObject;

// The swarms in the capture area, and which of them conquers.
public partial class ConquerObject
{
    /// <summary>The first swarm of the highest level; swarms of level 0 don't count.</summary>
    public SwarmController? GetBiggestSwarmInZone()
    {
        SwarmController? biggest = null;
        int level = 0;
        foreach (var swarm in CurrentSwarms)
        {
            if (swarm.Exists() && swarm.GetSwarmStrength() > level)
                (biggest, level) = (swarm, swarm.GetSwarmStrength());
        }
        return biggest;
    }

    [PublicAPI]
    public int GetNumberOfSwarmsInZone() => CurrentSwarms.Count;

    /// <summary>
    /// Swarms of all armies count, not just the owner's. It is 0 when none is above level 0.
    /// </summary>
    [PublicAPI]
    public float GetBiggestSwarmStrengthOfOwners() => GetBiggestSwarmInZone()?.GetSwarmStrength() ?? 0;

    public void ContactEntered(ContactShape other)
    {
        if (
            other.Get<WholeSwarmCollider>() is not { CurrentSwarmController: var swarm }
            || IsClosedTo(swarm.IsGoldenGoat)
        )
            return;
        if (!CurrentSwarms.Contains(swarm))
            CurrentSwarms.Add(swarm);
        OnConquerAreaEntered?.Invoke(swarm.GetGroupId(), ObjectType, Object.Position);
        if (!Multiplayer.Client.IsMaster)
            return;
        // A rival only triggers a check of the running conquest. In the cooldown neither branch
        // applies, and the swarm is merely listed.
        if (conquerState == ConquerState.Conquering && swarm.GetGroupId() != CurrentOwner)
        {
            CheckConquer(false);
        }
        else if (conquerState == ConquerState.Open)
        {
            // The owner is set first, so that StartConquer already finds the new one.
            CurrentOwner = swarm.GetGroupId();
            StartConquer();
        }
    }

    public void ContactLeft(ContactShape other)
    {
        if (other.Get<WholeSwarmCollider>() is { } collider)
            RemoveCurrentOwnerSwarm(collider.CurrentSwarmController);
    }

    /// <summary>The swarm with the most soldiers; the first to arrive wins a tie.</summary>
    private SwarmController? GetBiggestSwarmInCaptureArea()
    {
        SwarmController? biggest = null;
        foreach (var swarm in CurrentSwarms)
        {
            if (swarm.Exists() && (biggest is null || swarm.BoidCount > biggest.BoidCount))
                biggest = swarm;
        }
        return biggest;
    }

    /// <summary>
    /// The list is updated on every client before the master check. A swarm that was never listed,
    /// such as a golden goat turned away at the entrance, ends here.
    /// </summary>
    private void RemoveCurrentOwnerSwarm(SwarmController swarm)
    {
        if (!CurrentSwarms.Remove(swarm) || !Multiplayer.Client.IsMaster || swarm.GetGroupId() != CurrentOwner)
            return;
        // If the owner has 4 soldiers left against a rival's 6, the conquest is reset. At 6 each,
        // the earlier arrival decides. An empty area gives null, which also resets.
        if (GetBiggestSwarmInCaptureArea()?.GetGroupId() != CurrentOwner)
            ResetConquer();
        CheckConquer(false);
    }

    /// <summary>
    /// Finds the destroyed swarm by its id and treats it like one that left, so it doesn't linger
    /// in the list.
    /// </summary>
    private void HandleOnSwarmDestroyed(int swarmId, Vector3 position)
    {
        if (CurrentSwarms.Find(swarmId, static (swarm, id) => swarm.GetSwarmId() == id) is { } destroyed)
            RemoveCurrentOwnerSwarm(destroyed);
    }

    /// <summary>The golden goat may only open treasures.</summary>
    private bool IsClosedTo(bool isGoldenGoat) => isGoldenGoat && ObjectType != Type.Treasure;
}
