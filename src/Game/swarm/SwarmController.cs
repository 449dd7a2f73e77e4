namespace Marchwyn.SwarmLogic;

/// <summary>
/// One swarm: soldiers that move, fight and count as one. This class keeps its identity, state and count and raises its
/// events; <see cref="SwarmMovement"/>, <see cref="SwarmBoids"/>, <see cref="SwarmFader"/>,
/// <see cref="SwarmProtection"/> and their helpers do the rest.
/// </summary>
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

    public SwarmController()
    {
        movement = new SwarmMovement(this);
        boids = new SwarmBoids(this);
    }

    // set by the template
    public SwarmSplitShockWaveCollider SwarmSplitShockWaveCollider { get; set; }
    public ActiveSkillSwordAttackCollider ActiveSkillSwordAttackCollider { get; set; }

    /// <summary>Turns with the heading and carries the colliders.</summary>
    public SceneObject SwarmCenterGo { get; set; }
    public SwarmCenter SwarmCenter { get; set; }
    public WholeSwarmCollider WholeSwarmCollider { get; set; }
    public SwarmStrength SwarmStrength { get; set; }
    public SwarmBottom SwarmBottom { get; set; }
    public SwarmFX SwarmFx { get; set; }

    /// <summary>The root of the labels; it is parked under the army while the swarm is off screen.</summary>
    public SceneObject Ui { get; set; }
    public SceneObject SwarmUI { get; set; }
    public SwarmLabels SwarmLabels { get; set; }
    public CanvasGroup? UiCanvasGroup { get; set; }
    public SetSwarmPlayerName SwarmPlayerNameText { get; set; }
    public UILiveMissionPlayer UiLiveMissionPlayer { get; set; }
    public SwarmCounterText SwarmCounterText { get; set; }
    public SwarmBoidCount SwarmBoidCount { get; set; }
    public SceneObject DamageTextAnchor { get; set; }
    public SwarmStateText SwarmStateText { get; set; }

    /// <summary>None until the swarm is set up.</summary>
    public SwarmGroupController? ParentGroup { get; private set; }

    public SwarmState CurrentSwarmState
    {
        get => currentSwarmState;
        set => currentSwarmState = value;
    }

    public bool IsGoldenGoat => ParentGroup.Exists() && ParentGroup.IsGoldenGoat;

    [PublicAPI]
    public bool HasHeroicWorkAttitude => ParentGroup.Exists() && ParentGroup.HasHeroicWorkAttitude;

    internal bool IsLocalPlayersSwarm => isControlSwarm && view.IsMine;

    public int GetSwarmId() => swarmID;

    /// <summary>The army's id.</summary>
    public int GetGroupId() => groupID;

    /// <summary>The swarm belongs to a player, not to a bot.</summary>
    public bool IsPlayerSwarm() => isControlSwarm;

    /// <summary>This client owns the swarm; the master owns the bots' swarms.</summary>
    public bool IsMine() => view.IsMine;

    public bool IsAlive() => ParentGroup.Exists() && ParentGroup.GetSwarmCount() > 0 && Object.IsActive;

    public void ChangeState(SwarmState state) => currentSwarmState = state;

    /// <summary>Toggles an aiming state.</summary>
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

    protected override void Created()
    {
        view = Object.GetRequired<NetworkView>();
        fader = new SwarmFader(this, boids, SwarmBottom, SwarmUI, UiCanvasGroup, () => IsLocalPlayersSwarm);
    }

    protected override void Enabled()
    {
        treeCover.Clear();
        currentSwarmState = SwarmState.Normal;
        SwarmUI.SetActive(false);
        EnableSync(ParentGroup.Exists());
        boids.ClearList();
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
        // only with the army or the arena: a swarm that dies goes back into its army's pool
        if (HasHero && ParentGroup.Exists())
            ParentGroup.SetGroupHero(false);
        ParentGroup.OrNull()?.RemoveDestroyedSwarm(this);
        DeactivateBoids();
        DeactivateSpecialBoids();
        CancelCalls(nameof(ShowSwarmAfterHiddenInTrees));
        OnSwarmDestroyed?.Invoke(swarmID, movement.Position);
        if (NetworkController.Instance.Exists())
            NetworkController.Instance.RegisterViewIdForDelayedRemove(swarmID);
    }
}
