/*
 * Compares every other army with the bot's own distance to the target, and stops at the first one
 * that qualifies.
 */
namespace Marchwyn.AI;

/// <summary>
/// Whether a nearer army is already chasing the swarm. It keeps all bots from chasing the same player.
/// </summary>
public sealed class IsHuntedByOthers : ArmyCondition
{
    private const float FieldOfView = 35;

    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army)
    {
        // Without a living target nobody can be hunting it, so the bot is free to go on.
        if (TargetSwarm.AliveOrNull() is not { } target)
            return false;
        float distance = Vector3.Distance(army.GetGroupCenter(), target.GetSwarmPosition());
        foreach (var other in SwarmsController.Instance.GetAllSwarmGroups())
        {
            // The cheap exclusions come first. A rival must be strictly stronger than the target
            // and strictly nearer than this army: at equal distances neither bot gives way to the
            // other.
            if (
                other.Exists()
                && other != army
                && other != target.ParentGroup
                && other.IsAlive()
                && other.GetGroupStrength() > target.GetSwarmStrength()
                && AiVision.IsFacingEnemy(other, target, FieldOfView)
                && Vector3.Distance(other.GetGroupCenter(), target.GetSwarmPosition()) < distance
            )
                return true;
        }
        return false;
    }
}
