namespace Marchwyn.ActiveSkills;

public static class AttackContacts
{
    /// <summary>The swarm whose whole-swarm shape this is, unless it is of this army or invincible.</summary>
    public static SwarmController? GetVulnerableEnemy(this ContactShape shape, int armyId) =>
        shape.Get<WholeSwarmCollider>()?.CurrentSwarmController is { } swarm
        && swarm.GetGroupId() != armyId
        && !swarm.IsInvincible()
            ? swarm
            : null;
}
