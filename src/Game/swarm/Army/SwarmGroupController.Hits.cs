namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    public void SendHitByAttack(int losingSwarmId, int attackingGroupId, int damage, SwarmController.HitByType hitByType)
    {
    }

    public void SendStunnedSwarm(int swarmId, int attackingGroupId, SwarmController.HitByType hitByType)
    {
    }

    public void SendAttackSuccess(int attackingGroupId, int damage, SwarmController.HitByType hitByType)
    {
    }

    public void SendGoldenGoatCollision(int goldenGoatGroupId, int attackingGroupId)
    {
    }

    public void SendHitByTerrorGoat(SwarmGroupController terrorGoatGroup, Vector3 collisionPoint, int swarmId, float damage)
    {
    }
}
