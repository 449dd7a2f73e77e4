/*
 * Keeps a copy of the swarm values that were last recorded and compares live swarms with it.
 * Record replaces the copy, Matches builds fresh snapshots and compares them one by one, and after
 * Clear only an empty list matches.
 */
namespace Marchwyn.Network;

/// <summary>What the master last sent about an army's swarms, to notice a change without building a package.</summary>
internal sealed class SentArmyState
{
    private readonly List<SwarmSnapshot> snapshots = new(4);

    public void Record(List<SwarmController> swarms)
    {
        snapshots.Clear();
        foreach (var swarm in swarms)
            snapshots.Add(Snapshot(swarm));
    }

    public void Clear() => snapshots.Clear();

    public bool Matches(List<SwarmController> swarms)
    {
        if (swarms.Count != snapshots.Count)
            return false;
        // Snapshots are compared by position, so the same swarms in another order count as a
        // change.
        for (int i = 0; i < swarms.Count; i++)
        {
            if (Snapshot(swarms[i]) != snapshots[i])
                return false;
        }
        return true;
    }

    private static SwarmSnapshot Snapshot(SwarmController swarm) =>
        new(swarm.GetSwarmId(), swarm.BoidCount, swarm.CurrentSubSwarmState, swarm.ShieldStatesByte);

    /// <summary>
    /// A record struct compares by value, field by field; a field added here also takes part in
    /// Matches.
    /// </summary>
    private readonly record struct SwarmSnapshot(
        int Id,
        int Soldiers,
        SwarmController.SubSwarmState SubState,
        byte Shields
    );
}
