namespace Marchwyn.AI;

/// <summary>A bot's perception and current state. It is enabled only on the master, which runs the bots' AI.</summary>
public sealed partial class AiVision : Component, IContactEntered, IContactLeft
{
    public enum AiStatus
    {
        On,
        Off,
    }

    public enum AiAction
    {
        RangeAttack,
        HeroSkill,
        Split,
        PowerUp,
        SkillCard,
        ChangeSkillCard,
    }

    /// <summary>The hero skills as the bot tasks name them.</summary>
    public enum AiHeroSkill
    {
        InstantRangeAttack,
        Shield,
        Charge,
        PoisonCloud,
        TerrorGoat,
        Teleport,
    }

    private SwarmGroupController? mySwarmGroupController;
    private CircleContact sphereCollider;
    private AiStates aiState = AiStates.Idle;

    public AiStatus Status { get; private set; } = AiStatus.Off;

    public bool IsInitialized { get; set; }

    public BehaviourTree? MainAiBehaviorTree { get; set; }

    /// <summary>The bot is avoiding an obstacle, and resumes its course afterwards.</summary>
    public bool IsDoingEvasiveMovement { get; set; }

    public AiStates AiState
    {
        get => aiState;
        set
        {
            if (aiState == value)
                return;
            aiState = value;
            if (!mySwarmGroupController.Exists() || mySwarmGroupController.IsPlayerGroup())
                return;
            foreach (var swarm in mySwarmGroupController.GetSwarms())
                swarm.UpdateBotNameLabel();
        }
    }

    /// <summary>Resets the known enemies; the swarms in range are detected again.</summary>
    public void Init(SwarmGroupController? swarmGroupController)
    {
        KnownEnemySwarms.Clear();
        mySwarmGroupController ??= swarmGroupController;
        UpdateAiVisibilityLut();
        UpdateAiVisionZones();
        IsInitialized = true;
        if (!sphereCollider.IsEnabled)
            return;
        sphereCollider.IsEnabled = false;
        sphereCollider.IsEnabled = true;
    }

    public void EnableAi()
    {
        if (Status == AiStatus.On)
            return;
        if (!MainAiBehaviorTree.Exists())
        {
            DebugController.LogWarning(
                $"Failed to enable Ai on '{mySwarmGroupController?.Name}', MainAiBehaviorTree is null!"
            );
            return;
        }
        MainAiBehaviorTree.EnableTree();
        sphereCollider.IsEnabled = true;
        IsEnabled = true;
        Status = AiStatus.On;
    }

    public void DisableAi()
    {
        if (Status == AiStatus.Off)
            return;
        if (MainAiBehaviorTree.Exists())
            MainAiBehaviorTree.DisableTree();
        sphereCollider.IsEnabled = false;
        IsEnabled = false;
        IsDoingEvasiveMovement = false;
        Status = AiStatus.Off;
    }

    protected override void Created()
    {
        sphereCollider = Object.GetRequired<CircleContact>();
        mySwarmGroupController = GetInParents<SwarmGroupController>();
        if (mySwarmGroupController is null)
            DebugController.LogWarning("Failed to find SwarmGroupController!");
    }

    protected override void Enabled()
    {
        Subscribe();
        Init(mySwarmGroupController);
    }

    protected override void Disabled()
    {
        Unsubscribe();
        // after a hand-over the cards are the new master's to choose
        CancelCalls(nameof(ChooseSkillCards));
    }

    /// <summary>
    /// The camera may still hold a reference to a destroyed army, which would keep alive all others that the bots have
    /// seen.
    /// </summary>
    protected override void Destroyed()
    {
        seenEnemySwarms.Clear();
        KnownEnemySwarms.Clear();
    }

    protected override void FixedStep()
    {
        if (mySwarmGroupController.Exists() && mySwarmGroupController.IsAlive())
            Object.Position = mySwarmGroupController.GetGroupCenter();
    }
}
