namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    /// <summary>How the swarm takes a fight: sounds, a pause, a short protection.</summary>
    public void StartFight(bool lostFight, bool playAudio, FightType fightType)
    {
    }

    /// <summary>A skill has hit it.</summary>
    public void HitByAttack(int attackerSwarmGroupID, int boidDamage, HitByType hitByType)
    {
    }

    public void HitByTeleporterAttack(int attackerSwarmGroupID, int boidDamage)
    {
    }

    public void HitByTerrorGoatBomb(int attackerSwarmGroupID, int boidDamage)
    {
    }

    public void HitByTerrorGoat(int attackerSwarmGroupID, Vector3 collisionPosition, int boidDamage, bool spawnHitFx)
    {
    }

    public void StartDragonAttack()
    {
    }

    /// <summary>Soldiers that a lost fight took.</summary>
    public void ReduceBoidCount(int reduceCount)
    {
    }

    /// <summary>Shows a number of soldiers that went.</summary>
    public void SetSwarmDamage(int boidCount)
    {
    }
}
