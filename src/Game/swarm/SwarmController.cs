namespace Marchwyn.SwarmLogic;

/// <summary>One swarm: soldiers that move, fight and count as one.</summary>
public sealed partial class SwarmController : Component, INetworkCreated, INetworkStreamed
{
    private NetworkView view;
    private int swarmID;
    private int groupID;
    private bool isControlSwarm;
    private SwarmState currentSwarmState;
    private bool isSwarmInSplitState;
    private bool isInTutorial;
    private SceneObject? swarmTarget;

    public SwarmController() => movement = new SwarmMovement(this);

    /// <summary>None until the swarm is set up.</summary>
    public SwarmGroupController? ParentGroup { get; private set; }

    /// <summary>The army's hero walks with it.</summary>
    public bool HasHero { get; set; }

    public SwarmState CurrentSwarmState
    {
        get => currentSwarmState;
        set => currentSwarmState = value;
    }

    public bool IsGoldenGoat => ParentGroup.Exists() && ParentGroup.IsGoldenGoat;
    public bool HasHeroicWorkAttitude => ParentGroup.Exists() && ParentGroup.HasHeroicWorkAttitude;

    public int GetSwarmId() => swarmID;

    /// <summary>The army's id.</summary>
    public int GetGroupId() => groupID;

    /// <summary>It belongs to a player, not to a bot.</summary>
    public bool IsPlayerSwarm() => isControlSwarm;

    /// <summary>This client acts for it; the master does so for bots.</summary>
    public bool IsMine() => view.IsMine;

    public bool IsAlive() => ParentGroup.Exists() && ParentGroup.GetSwarmCount() > 0 && Object.IsActive;

    public void ChangeState(SwarmState state) => currentSwarmState = state;

    /// <summary>Begins to aim, or ends it when it aims that way already.</summary>
    public void SwitchRangeAttack(SwarmState state)
    {
        if (state != currentSwarmState)
        {
            currentSwarmState = state;
            return;
        }
        if (swarmTarget.Exists() && swarmTarget.Get<Renderer>() is { } marker)
            marker.IsEnabled = false;
        currentSwarmState = SwarmState.Normal;
    }

    protected override void Created() => view = Object.Need<NetworkView>();

    protected override void Enabled()
    {
        hideInThisTrees.Clear();
        currentSwarmState = SwarmState.Normal;
        SwarmUI.SetActive(false);
        EnableSync(ParentGroup.Exists());
        completeBoidList.Clear();
        StayAwayFromThisSwarms.Clear();
        StayAwayFromThisTerrorGoats.Clear();
    }

    protected override void Disabled()
    {
        EnableSync(false);
        CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
    }

    protected override void Destroyed()
    {
        // with its arena: swarms that fall in a match go back to their army
        if (HasHero && ParentGroup.Exists())
            ParentGroup.SetGroupHero(false);
        DeactivateBoids();
        DeactivateSpecialBoids();
        CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
        OnSwarmDestroyed?.Invoke(swarmID, movement.Position);
        if (NetworkController.Instance.Exists())
            NetworkController.Instance.RegisterViewIdForDelayedRemove(swarmID);
    }
}
