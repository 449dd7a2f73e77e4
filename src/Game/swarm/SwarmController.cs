namespace Marchwyn.SwarmLogic;

/// <summary>One swarm: soldiers that move, fight and count as one.</summary>
public sealed partial class SwarmController : Component, INetworkCreated, INetworkStreamed
{
    // the swarms, goats and things of the island that it is kept out of
    public List<SwarmController> StayAwayFromThisSwarms { get; } = [];
    public List<TerrorGoat> StayAwayFromThisTerrorGoats { get; } = [];
    public List<Obstacle> StayAwayFromThisObstacles { get; } = [];

    private int swarmID;
    private int groupID;
    private bool isControlSwarm;
    private int boidCount;
    private SwarmState currentSwarmState;
    private SubSwarmState currentSubSwarmState = SubSwarmState.Normal;
    private bool isSwarmInSplitState;
    private bool isInTutorial;
    private SceneObject? swarmTarget;

    /// <summary>None until the swarm is set up.</summary>
    public SwarmGroupController? ParentGroup { get; private set; }

    /// <summary>The army's hero walks with it.</summary>
    public bool HasHero { get; set; }

    public SwarmState CurrentSwarmState
    {
        get => currentSwarmState;
        set => currentSwarmState = value;
    }

    public SubSwarmState CurrentSubSwarmState
    {
        get => currentSubSwarmState;
        set => currentSubSwarmState = value;
    }

    /// <summary>All soldiers; only a few of them are drawn.</summary>
    public int BoidCount
    {
        get => boidCount;
        set => boidCount = value;
    }

    public bool IsGoldenGoat => ParentGroup.Exists() && ParentGroup.IsGoldenGoat;
    public bool HasHeroicWorkAttitude => ParentGroup.Exists() && ParentGroup.HasHeroicWorkAttitude;

    public int GetSwarmId() => swarmID;

    /// <summary>The army's id.</summary>
    public int GetGroupId() => groupID;

    /// <summary>It belongs to a player, not to a bot.</summary>
    public bool IsPlayerSwarm() => isControlSwarm;

    /// <summary>This client acts for it; the master does so for bots.</summary>
    public bool IsMine() => Get<NetworkView>() is { IsMine: true };

    public int GetCurrentBoidCount() => boidCount;

    public int GetSwarmStrength() => GetSwarmStrength(boidCount);

    /// <summary>The level, 0 to 9, that so many soldiers have.</summary>
    public static int GetSwarmStrength(int count) => SwarmStrength.GetSwarmStrength(count);

    public bool IsAlive() => ParentGroup.Exists() && ParentGroup.GetSwarmCount() > 0 && Object.IsActive;

    public void ChangeState(SwarmState state) => currentSwarmState = state;

    /// <summary>Begins to aim, or ends it when it aims that way already.</summary>
    public void SwitchRangeAttack(SwarmState state)
    {
    }
}
