namespace Marchwyn.SwarmLogic;

/// <summary>A soldier, hero or beast that is drawn for a swarm. What counts is decided by the swarm; a unit only shows it.</summary>
public sealed partial class Boid : Component
{
    internal const float DefaultHeight = 3;
    internal const float LowHeight = 1.4f;

    private static int boidIDCounter;

    private SwarmController? parentSwarm;
    private Vector3 currentLocalPosition;

    public int Id { get; private set; } = -1;

    /// <summary>Its place within the swarm.</summary>
    public Vector3 CurrentLocalPosition
    {
        get => currentLocalPosition;
        set
        {
            currentLocalPosition = value;
            DrawnOffset = Ground(value);
        }
    }

    /// <summary>Where in the swarm it is drawn: at its place, unless told otherwise afterwards.</summary>
    public Vector2 DrawnOffset { get; set; }

    /// <summary>Put aside by its army while a swarm splits.</summary>
    public bool IsCurrentlyInBoidPool { get; set; }

    /// <summary>Taken from the pool.</summary>
    public bool IsActive { get; set; }

    /// <summary>It has reached its place and is carried by its swarm.</summary>
    public bool IsParented { get; set; }

    public string ParentSwarmAsString { get; private set; } = "";

    public SpriteRenderer BoidSpriteRenderer { get; set; }
    public BoidType CurrentBoidType { get; set; }
    public Enums.Direction MovementDirection { get; private set; } = Enums.Direction.Right;

    private float Height => CurrentBoidType == BoidType.Catapult ? LowHeight : DefaultHeight;

    public void Init()
    {
        if (Id < 0)
            Id = boidIDCounter++;
        InitSprites();
    }

    /// <summary>Becomes a unit of a given kind that belongs to the swarm at once.</summary>
    public void Init(SwarmController parent, BoidType type, Vector3 position, Vector3 localPosition)
    {
        SetParentSwarm(parent);
        CurrentBoidType = type;
        CurrentLocalPosition = type == BoidType.GoldenGoat ? Vector3.Zero : localPosition;
        ResetBone();
        SetAnimation(parent.GetCurrentSwarmAnimation(), parent.SwarmDirection, false);
        ResetScale();
        PutAt(position);
        HangUnder(parent.Object);
        IsParented = true;
        TakeArmysColor();
    }

    /// <summary>Becomes a soldier of the swarm; one who has just been found is glad of it first.</summary>
    public void Init(
        SwarmController parent,
        Vector3 position,
        Vector3 localPosition,
        bool withInitDelay,
        bool isVisible
    )
    {
        CurrentBoidType = BoidType.Soldier;
        bool isFresh = !parentSwarm.Exists();
        if (isVisible)
        {
            PutAt(position);
            CurrentLocalPosition = localPosition;
            SetParentSwarm(parent);
            ResetBone();
            SetAnimation(
                isFresh ? SwarmController.SwarmAnimation.Collect : SwarmController.SwarmAnimation.Idle,
                parent.SwarmDirection,
                false
            );
            initTime = withInitDelay;
            if (withInitDelay)
                CallLater(nameof(StartFlockingAfterCollect), SecondsOfJoy);
            else
                StartFlockingAfterCollect();
        }
        else
        {
            ResetBone();
            SetPositionInstantly(position with { Y = Height }, localPosition, parent.Object, false);
        }
        TakeArmysColor();
    }

    public void SetParentSwarm(SwarmController? parent)
    {
        ResetScale();
        IsParented = false;
        parentSwarm = parent;
        if (parent is not null)
            ParentSwarmAsString = parent.Name;
    }

    public void ResetBone()
    {
        if (Table(BoidSpriteType.Idle) is { Length: > 0 } idle && BoidSpriteRenderer.Exists())
            BoidSpriteRenderer.Sprite = idle[0];
    }

    protected override void Created() => Init();

    protected override void Enabled()
    {
        ResetScale();
        if (LastAnimationCommand is { IsSet: true } last)
            SetAnimation(last.SwarmAnimation, last.MoveToDirection, last.ForceMoving);
        currentFrame = 0;
        prevFrame = 0;
    }

    protected override void LateFrame()
    {
        Run(Time.Delta);
        Fall(Time.Delta);
        Animate(Time.Delta);
    }

    private void ResetScale()
    {
        if (CurrentBoidType == BoidType.Soldier)
            Object.LocalScale = Vector3.One;
    }
}
