namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// An army: up to four swarms of a player or a bot. Orders, skills and the network address this class; the
/// state behind them is in classes of its own: SwarmPool, ArmyCenter, SkillLoadout, ArmyHero and DeathSequence.
/// </summary>
public sealed partial class SwarmGroupController : Component, INetworkCreated, INetworkStreamed
{
    private const float JoinSeconds = 8;

    private readonly ArmyIndicatorReporter indicatorReporter = new();
    private Vector3 lastReportedGroupCenterPosition;
    private int groupID;
    private bool isPlayerGroup;
    private bool isSplitActive;
    private SwarmState currentSwarmState;
    private NetworkSwarmGroup networkSwarmGroup;
    private NetworkView view;
    private string playerName = "";
    private bool currentlySpawned;
    private int nationLevel;
    private int heroLevel;

    public SwarmGroupController() => loadout = new SkillLoadout(GetSkillComponent);

    /// <summary>The local player's army.</summary>
    public static SwarmGroupController Instance { get; private set; }

    // set by the template
    public SceneObject SwarmTarget { get; set; }
    public EmojiReactionIndicatorPositionReporter EmojiReactionIndicator { get; set; }

    public AiStrength AiStrength { get; private set; }

    /// <summary>When it appeared in this client's arena; a joiner hears of all armies at once.</summary>
    internal float KnownSince { get; private set; }

    /// <summary>Who has just come does not know yet where the other armies are.</summary>
    internal static bool IsClientNew => Instance.OrNull() is not { } own || Time.Now < own.KnownSince + JoinSeconds;

    /// <summary>The variant of the soldiers' sprites.</summary>
    public int SoldierUpgrade { get; private set; }

    /// <summary>A factor on the speed of all swarms.</summary>
    public float SwarmSpeed { get; set; } = 1;

    // set by the skills
    public bool HasHeroicWorkAttitude { get; set; }
    public bool HasDragon { get; set; }
    public bool HasCatapult { get; set; }

    public bool IsSplitActive
    {
        get => isSplitActive;
        set
        {
            if (isSplitActive && !value)
                OnGroupSplitEnded?.Invoke(groupID);
            isSplitActive = value;
        }
    }

    public int GetGroupID() => groupID;

    /// <summary>True for a player's army, false for a bot's.</summary>
    public bool IsPlayerGroup() => isPlayerGroup;

    /// <summary>The local player's own army; never a bot's.</summary>
    public bool IsMine() => isPlayerGroup && view.IsMine;

    /// <summary>This client controls the army; the master controls the bots.</summary>
    public bool IsOwner() => view.IsMine;

    public string GetNetworkUserId() => view.Owner?.UserId ?? "";

    public SwarmState GetCurrentSwarmState() => currentSwarmState;

    public void SetCurrentSwarmState(SwarmState state) => currentSwarmState = state;

    /// <summary>Ends a skill's state of the army and its swarms; the golden goat stays what it is.</summary>
    public void ReturnToNormalState()
    {
        var state = IsGoldenGoat ? SwarmState.GoldenGoat : SwarmState.Normal;
        currentSwarmState = state;
        foreach (var swarm in swarms)
            swarm.ChangeState(state);
    }

    public string GetPlayerName() =>
        playerName.Length == 0 && !isPlayerGroup && swarmGroupAiController.Exists()
            ? swarmGroupAiController.BotPlayer
            : playerName;

    /// <summary>Stores the name, so that a bot keeps it under a new master.</summary>
    public void SetPlayerName(string nameOfPlayer) => playerName = nameOfPlayer;

    /// <summary>Names the army's object, for logs.</summary>
    public void SetGoPlayerName(string nameOfPlayer, bool offlinePlayer) =>
        Object.Name =
            $"Player({groupID}) '{nameOfPlayer}'"
            + (offlinePlayer ? " - Offline" : "")
            + (isPlayerGroup ? " [Human]" : $" [{AiStrength} Bot]");

    public void UpdateGoPlayerName() =>
        SetGoPlayerName(
            GetPlayerName(),
            swarmGroupAiController.Exists() && swarmGroupAiController.IsOfflinePlayerControlledByAi
        );

    protected override void Created()
    {
        KnownSince = Time.Now;
        view = Object.GetRequired<NetworkView>();
        center = new ArmyCenter(Object);
        deathSequence = new DeathSequence(this, view, static isFocused => OnFocusOnDeathPosition?.Invoke(isFocused));
        networkSwarmGroup = Object.GetRequired<NetworkSwarmGroup>();
        CurrentPowerUpManager = Object.GetRequired<PowerUpManager>();
        // these subscriptions last until the army is destroyed
        OnSwarmCreated += HandleOnUnitCreated;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        Multiplayer.Client.MasterChanged += OnMasterClientSwitched;
    }

    protected override void Enabled()
    {
        swarms = [];
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        SwarmsController.OnEnemyArmyCollision += HandleOnArmyCollision;
        SkillCardController.OnSkillCardBroken += HandleOnSkillCardBroken;
    }

    protected override void Disabled()
    {
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        SwarmsController.OnEnemyArmyCollision -= HandleOnArmyCollision;
        SkillCardController.OnSkillCardBroken -= HandleOnSkillCardBroken;
    }

    protected override void FixedStep()
    {
        lastReportedGroupCenterPosition = GetGroupCenter();
        // the HUD is unloaded before the arena
        if (SwarmIndicatorController.Instance.Exists())
            indicatorReporter.Step(SwarmIndicatorController.Instance, this, lastReportedGroupCenterPosition);
        OnSwarmCenterUpdated?.Invoke(groupID, lastReportedGroupCenterPosition);
    }

    /// <summary>A pause cancels aiming.</summary>
    protected override void AppPaused(bool paused)
    {
        if (!paused || !view.IsMine)
            return;
        if (currentSwarmState == SwarmState.RangeAttack)
            UseActiveSkill(ActiveSkillType.RangeAttack, null);
        if (currentSwarmState == SwarmState.HeroRangeAttack)
            UseHeroSkill(null);
    }

    protected override void Destroyed()
    {
        if (pooledAiBehaviourTree is not null && UnitCreator.Instance.Exists() && AiController.Instance.Exists())
            AiController.Instance.RepoolBehaviourTree(pooledAiBehaviourTree);
        SwarmIndicatorController.Instance.OrNull()?.DisableSwarmInidicator(groupID);
        if (swarmGroupAiController is { } bot)
            LeaderboardController.Instance.OrNull()?.RemoveBot(bot.BotPlayer);
        foreach (var swarm in swarms.ToArray())
        {
            if (swarm.Exists() && swarm.IsVisible)
                swarm.DeactivateSwarm();
        }
        SetGroupHero(false);
        parkedBoids.ReleaseAll();
        CancelMatchIfLocalArmy();
        NetworkController.Instance.OrNull()?.RegisterViewIdForDelayedRemove(view.ViewId);
        SwarmsController.Instance.OrNull()?.RemoveGroup(this);
        OnSwarmCreated -= HandleOnUnitCreated;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        Multiplayer.Client.MasterChanged -= OnMasterClientSwitched;
    }

    /// <summary>Losing the local player's army object cancels the match.</summary>
    private void CancelMatchIfLocalArmy()
    {
        if (
            IsMine()
            && TutorialController.Instance is { IsInTutorial: false }
            && GameController.Instance.Exists()
            && !GameController.Instance.GameCanceled
        )
            GameController.Instance.CancelGame(true, false);
    }

    private void HandleOnRoundFinished(RoomPlayer playerWhoWon)
    {
        foreach (var swarm in swarms.ToArray())
            swarm.SetSwarmToRoundFinished();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        if (IsGoldenGoat)
            IsGoldenGoat = false;
        SetSwordsActive(true);
    }
}
