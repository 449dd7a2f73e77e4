namespace Marchwyn.Battlefield;

/// <summary>Brings armies and attack zones onto the island.</summary>
public sealed partial class UnitCreator : Component
{
    public static UnitCreator Instance { get; private set; }

    /// <summary>The local player's army and its swarms, for all clients.</summary>
    public void CreatePlayer()
    {
    }

    /// <summary>Bot armies for all clients; only the master client makes them. -1 and 0 leave the choice to the creator.</summary>
    public void CreateBots(int count, Vector3 spawnPosition, int boidCount, int heroId, int skillId1, int skillId2, bool isAIEnabled)
    {
    }

    public Vector3 EvaluateSpawnPosition(int slot, bool isBot) => Vector3.Zero;

    /// <summary>Bots for all free places; everybody stands still until the round starts.</summary>
    public void FillRoomWithBots()
    {
    }

    public void CreateFreeBoid(Vector3 position)
    {
    }

    public void CreateBombImpactZone(Vector3 position, int damage, float impactRadius, float timeTillArmed, int armyId)
    {
    }

    public void CreateEpicSplitEnergyBullet(Vector3 pos, Vector3 direction, int duration, float speed, int groupID, int damage)
    {
    }

    public SwarmGroupAIController PrepareSwarmGroupForBotAi(SwarmGroupController army) =>
        army.Get<SwarmGroupAIController>() ?? army.Object.Add<SwarmGroupAIController>();

    protected override void Created() => Instance = this;
}
