namespace Marchwyn.ActiveSkills;

/// <summary>The trigger of an epic shield's ray. On the master it reports one enemy each time it is armed.</summary>
public sealed class EpicShieldEnergyRayCollider : Component, IContactEntered
{
    private readonly List<SwarmController> targets = [];
    private int swarmGroupID;
    private bool isActive = true;

    public delegate void OnEpicShieldEnergyRaySwarmCollisionHandler(
        int[] swarmIds,
        int shieldOwnerSwarmGroupId,
        int shieldId
    );

    public static event OnEpicShieldEnergyRaySwarmCollisionHandler? OnEpicShieldEnergyRaySwarmCollision;

    /// <summary>The index of the shield that carries the ray.</summary>
    public int ShieldId { get; set; }

    /// <summary>Arms the ray for an army.</summary>
    public void Init(int armyId)
    {
        swarmGroupID = armyId;
        isActive = true;
        targets.Clear();
    }

    public void ContactEntered(ContactShape other)
    {
        if (!isActive || !Multiplayer.Client.IsMaster || other.GetVulnerableEnemy(swarmGroupID) is not { } swarm)
            return;
        targets.Add(swarm);
        ReportCollisions();
    }

    public void ReportCollisions()
    {
        int[] swarmIds = [.. targets.Select(static swarm => swarm.GetSwarmId())];
        OnEpicShieldEnergyRaySwarmCollision?.Invoke(swarmIds, swarmGroupID, ShieldId);
        isActive = false;
    }
}
