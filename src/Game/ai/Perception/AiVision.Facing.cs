/*
 * Compares a heading with the line to another swarm. The overloads only pick positions and
 * headings, and all of them end in AngleBetween. The limit is exclusive and applies to either side
 * of the heading, so a fov of 45 spans a cone 90 degrees wide.
 */
namespace Marchwyn.AI;

// Facing tests. Angles are in degrees.
public sealed partial class AiVision
{
    public static float GetAngleToEnemy(SwarmGroupController army, SwarmController enemySwarm) =>
        AngleBetween(enemySwarm.GetSwarmPosition() - army.GetGroupCenter(), army.GetSwarmDirection());

    public static bool IsFacingEnemy(Vector3 myPosition, Vector3 myDirection, SwarmController enemySwarm, float fov) =>
        AngleBetween(enemySwarm.GetSwarmPosition() - myPosition, myDirection) < fov;

    public static bool IsFacingEnemy(SwarmGroupController army, SwarmController enemySwarm, float fov) =>
        IsFacingEnemy(army.GetGroupCenter(), army.GetSwarmDirection(), enemySwarm, fov);

    public static bool IsFacingEnemy(SwarmController mySwarmController, SwarmController enemySwarm, float fov) =>
        IsFacingEnemy(mySwarmController.GetSwarmPosition(), mySwarmController.GetSwarmDirection(), enemySwarm, fov);

    /// <summary>
    /// The offset runs from the enemy to me, because it is measured against the enemy's heading.
    /// </summary>
    public static bool IsEnemyFacingMe(Vector3 myPosition, SwarmController enemySwarm, float fov) =>
        AngleBetween(myPosition - enemySwarm.GetSwarmPosition(), enemySwarm.GetSwarmDirection()) < fov;

    public static bool IsEnemyFacingMe(SwarmGroupController army, SwarmController enemySwarm, float fov) =>
        IsEnemyFacingMe(army.GetGroupCenter(), enemySwarm, fov);

    public static bool IsEnemyFacingMe(SwarmController mySwarmController, SwarmController enemySwarm, float fov) =>
        IsEnemyFacingMe(mySwarmController.GetSwarmPosition(), enemySwarm, fov);

    /// <summary>From 0 to 180. A zero vector gives 0, so a swarm without a heading faces everything.</summary>
    internal static float AngleBetween(Vector3 offset, Vector3 heading)
    {
        // A zero length would divide 0 by 0. The clamp stops rounding from pushing the cosine past
        // 1, where Acos gives NaN and the fov tests fail. Offset (3, 0, 0) and heading (0, 0, 2)
        // give 0 / 6, so 90 degrees.
        float lengths = offset.Length() * heading.Length();
        return lengths > 0
            ? float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(offset, heading) / lengths, -1, 1)))
            : 0;
    }
}
