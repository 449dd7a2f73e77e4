namespace Marchwyn.ActiveSkills;

public static class AttackContacts
{
    private static readonly Layers TargetLayers = Layers.Of("WholeSwarm", "RangeAttackTarget");

    /// <summary>The shapes of the swarms and the bombs that a circle touches.</summary>
    public static List<ContactShape> FindTargets(Vector3 center, float radius)
    {
        var shapes = new List<ContactShape>();
        Contacts.FindInCircle(center, radius, TargetLayers, shapes);
        return shapes;
    }

    /// <summary>The swarm whose whole-swarm shape this is, unless it is of this army or invincible.</summary>
    public static SwarmController? GetVulnerableEnemy(this ContactShape shape, int armyId) =>
        shape.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm
        && swarm.GetGroupId() != armyId
        && !swarm.IsInvincible()
            ? swarm
            : null;
}
