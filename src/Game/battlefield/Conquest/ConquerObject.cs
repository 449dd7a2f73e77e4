namespace Marchwyn.ConquerObject;

/// <summary>
/// Something on the island that an army conquers by standing on it for a while. The master decides who does; all clients
/// follow the room's clock.
/// </summary>
public partial class ConquerObject : Component, IContactEntered, IContactLeft
{
    public enum Type
    {
        Unknown,
        MercenaryCamp,
        RuneStone,
        Treasure,
        PowerUp,
        TreasureSkill,
    }

    public delegate void OnConquerAreaEnteredHandler(int conquererId, Type objectType, Vector3 origin);

    /// <summary>A swarm came near enough to conquer it.</summary>
    public static event OnConquerAreaEnteredHandler? OnConquerAreaEntered;

    public delegate void OnObjectSuccessfulConqueredHandler(
        int conquererId,
        Type objectType,
        Vector3 origin,
        int objectId
    );

    /// <summary>Somebody has conquered it.</summary>
    public static event OnObjectSuccessfulConqueredHandler? OnObjectSuccessfulConquered;

    private ConquerVisuals visuals;
    private ConquerState conquerState;
    private NetworkView view;

    /// <summary>Its moving model: shakes while it is being conquered and jumps when that is done.</summary>
    public Animator? Animator { get; set; }
    public UIConquerObject UiConquerObject { get; set; }

    /// <summary>Seen once it is conquered.</summary>
    public SceneObject? OpenFx { get; set; }

    /// <summary>Seen while it is being conquered.</summary>
    public SceneObject? ConqueringFx { get; set; }

    public Type ObjectType { get; protected set; }

    /// <summary>Seconds.</summary>
    public float TimeCoolDown { get; private set; } = 20;
    public float TimeToConquer { get; private set; } = 10;
    public float NormalTimeToConquer { get; private set; } = 10;

    /// <summary>Those in reach, in the order in which they came.</summary>
    protected List<SwarmController> CurrentSwarms { get; } = [];

    /// <summary>The army that conquers it, or did so last; 0: none.</summary>
    protected int CurrentOwner { get; private set; }

    protected bool IsInTutorial { get; private set; }

    /// <summary>A camera sees it.</summary>
    public bool IsVisible => visuals.IsVisible;

    protected bool IsOwnerLocal => CurrentOwner == Multiplayer.Client.LocalPlayer.Actor;

    public ConquerState ConquerState
    {
        get => conquerState;
        set
        {
            if (value == conquerState)
                return;
            conquerState = value;
            UiConquerObject.SetGraphicsByState(value);
        }
    }

    public int GetCurrentOwnerId() => CurrentOwner;

    protected void SetTimes(Type type, int coolDown, int toConquer)
    {
        ObjectType = type;
        TimeCoolDown = coolDown;
        TimeToConquer = NormalTimeToConquer = toConquer;
    }

    protected override void Created()
    {
        view = Object.Need<NetworkView>();
        Multiplayer.Client.PlayerJoined += HandlePlayerJoined;
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
        visuals = new ConquerVisuals(Animator, OpenFx, ConqueringFx);
        if (Object.GetInChildren<Renderer>(inactiveToo: true) is not { } renderer)
            return;
        renderer.CameIntoView += () => visuals.EnterView(conquerState);
        renderer.WentOutOfView += visuals.LeaveView;
        Animator?.IsEnabled = false;
    }

    protected override void Enabled()
    {
        IsInTutorial = TutorialController.Instance.IsInTutorial;
        SwarmController.OnSwarmDestroyed += HandleOnSwarmDestroyed;
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        ActiveSkillSpeed.OnUseActiveSkillSpeed += HandleOnSpeedChanged;
        ActiveSkillSpeed.OnStopActiveSkillSpeed += HandleOnSpeedChanged;
    }

    protected override void Disabled()
    {
        SwarmController.OnSwarmDestroyed -= HandleOnSwarmDestroyed;
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        ActiveSkillSpeed.OnUseActiveSkillSpeed -= HandleOnSpeedChanged;
        ActiveSkillSpeed.OnStopActiveSkillSpeed -= HandleOnSpeedChanged;
    }

    protected override void Destroyed()
    {
        Multiplayer.Client.PlayerJoined -= HandlePlayerJoined;
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
    }
}
