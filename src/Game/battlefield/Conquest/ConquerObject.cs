namespace Marchwyn.ConquerObject;

/// <summary>
/// An object that an army conquers by staying in its area for a while. The master decides who conquers; all clients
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

    /// <summary>A swarm has entered the capture area.</summary>
    public static event OnConquerAreaEnteredHandler? OnConquerAreaEntered;

    public delegate void OnObjectSuccessfulConqueredHandler(
        int conquererId,
        Type objectType,
        Vector3 origin,
        int objectId
    );

    /// <summary>An army has conquered the object.</summary>
    public static event OnObjectSuccessfulConqueredHandler? OnObjectSuccessfulConquered;

    private ConquerVisuals visuals;
    private ConquerState conquerState;
    private NetworkView view;

    /// <summary>Shakes the model during the conquest, and makes it jump at the end.</summary>
    public Animator? Animator { get; set; }
    public UIConquerObject UiConquerObject { get; set; }

    /// <summary>Shown once the object is conquered.</summary>
    public SceneObject? OpenFx { get; set; }

    /// <summary>Shown while the object is being conquered.</summary>
    public SceneObject? ConqueringFx { get; set; }

    public Type ObjectType { get; protected set; }

    /// <summary>Seconds.</summary>
    public float TimeCoolDown { get; private set; } = 20;
    public float TimeToConquer { get; private set; } = 10;
    public float NormalTimeToConquer { get; private set; } = 10;

    /// <summary>The swarms in the area, in order of arrival.</summary>
    protected List<SwarmController> CurrentSwarms { get; } = [];

    /// <summary>The id of the army that is conquering, or conquered last; 0 for none.</summary>
    protected int CurrentOwner { get; private set; }

    protected bool IsInTutorial { get; private set; }

    /// <summary>Whether a camera sees the object.</summary>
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

    protected void Configure(Type type, int coolDown, int conquerSeconds)
    {
        ObjectType = type;
        TimeCoolDown = coolDown;
        TimeToConquer = NormalTimeToConquer = conquerSeconds;
    }

    protected override void Created()
    {
        view = Object.GetRequired<NetworkView>();
        Multiplayer.Client.PlayerJoined += HandlePlayerJoined;
        Multiplayer.Client.MasterChanged += HandleMasterChanged;
        visuals = new ConquerVisuals(Animator, OpenFx, ConqueringFx);
        if (Object.GetInChildren<Renderer>(includeInactive: true) is not { } renderer)
            return;
        renderer.CameIntoView += () => visuals.EnterView(conquerState);
        renderer.WentOutOfView += visuals.LeaveView;
        Animator?.IsEnabled = false;
    }

    protected override void Enabled()
    {
        IsInTutorial = TutorialController.Instance.IsInTutorial;
        SwarmController.OnSwarmDestroyed += HandleOnSwarmDestroyed;
        ActiveSkillSpeed.OnUseActiveSkillSpeed += HandleOnSpeedChanged;
        ActiveSkillSpeed.OnStopActiveSkillSpeed += HandleOnSpeedChanged;
    }

    protected override void Disabled()
    {
        SwarmController.OnSwarmDestroyed -= HandleOnSwarmDestroyed;
        ActiveSkillSpeed.OnUseActiveSkillSpeed -= HandleOnSpeedChanged;
        ActiveSkillSpeed.OnStopActiveSkillSpeed -= HandleOnSpeedChanged;
    }

    protected override void Destroyed()
    {
        Multiplayer.Client.PlayerJoined -= HandlePlayerJoined;
        Multiplayer.Client.MasterChanged -= HandleMasterChanged;
    }
}
