namespace Marchwyn.SwarmLogic;

/// <summary>An army: up to four swarms of a player, or one of a bot.</summary>
public sealed partial class SwarmGroupController : Component, INetworkCreated, INetworkStreamed
{
    private readonly ArmyIndicatorReporter indicatorReporter = new();
    private Vector3 lastReportedGroupCenterPosition;
    private int groupID;
    private bool isPlayerGroup;
    private bool isSplitActive;
    private SwarmController.SwarmState currentSwarmState;
    private NetworkSwarmGroup networkSwarmGroup;
    private NetworkView view;
    private string playerName = "";
    private bool currentlySpawned;
    private int nationLevel;
    private int heroLevel;

    public SwarmGroupController() => loadout = new SkillLoadout(GetSkillComponent);

    /// <summary>The local player's army.</summary>
    public static SwarmGroupController Instance { get; private set; }

    // parts of its template
    public SceneObject SwarmTarget { get; set; }
    public EmojiReactionIndicatorPositionReporter EmojiReactionIndicator { get; set; }

    public AiStrength AiStrength { get; private set; }

    /// <summary>Which soldiers it has.</summary>
    public int SoldierUpgrade { get; private set; }

    /// <summary>A factor on the speed of all its swarms.</summary>
    public float SwarmSpeed { get; set; } = 1;

    // set by its skills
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

    /// <summary>It belongs to a player, not to a bot.</summary>
    public bool IsPlayerGroup() => isPlayerGroup;

    /// <summary>The local player's own army; never a bot's.</summary>
    public bool IsMine() => isPlayerGroup && view.IsMine;

    public bool IsOwner() => view.Owner is { IsLocal: true };

    public string GetNetworkUserId() => view.Owner?.UserId ?? "";

    public SwarmController.SwarmState GetCurrentSwarmState() => currentSwarmState;

    public void SetCurrentSwarmState(SwarmController.SwarmState state) => currentSwarmState = state;
}
