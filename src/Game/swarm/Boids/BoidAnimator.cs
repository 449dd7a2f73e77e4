namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Chooses a boid's frame table and mirroring for an animation and a facing, and plays the frames.</summary>
internal sealed class BoidAnimator
{
    // two thresholds, so that a boid near one of them doesn't flicker between running and standing
    private const float StartRunningSpeed = 1.6f;
    private const float StopRunningSpeed = 0.8f;

    /// <summary>A fighter who is shoved about keeps facing his enemy up to this speed.</summary>
    private const float MaxShoveSpeed = 6;

    /// <summary>After an order a boid runs at least this long, while it gathers speed.</summary>
    private const float MinRunSeconds = 0.15f;

    /// <summary>The facing changes when the velocity deviates by about 30 degrees, given as a cosine.</summary>
    private const float TurnCosine = 0.87f;

    private static readonly BoidSpriteType[] SpriteTypes = Enum.GetValues<BoidSpriteType>();

    private readonly Sprite[][] tables = new Sprite[SpriteTypes.Length][];
    private Sprite[] frames = [];
    private BoidSpriteType table;
    private bool isReversed;
    private bool isAnimationCircleFinished;
    private int currentFrame;
    private int prevFrame = -1;
    private float frameTimer;
    private float nextIdleLoopPlaytime;

    private SwarmAnimation current;
    private Vector2 runDirection = Vector2.UnitX;
    private float minRunEndTime;

    public SpriteRenderer Renderer { get; set; }
    public bool PausesWhenIdle { get; set; }
    public Vector2 IdlePauseRange { get; set; } = new(2, 4);

    /// <summary>The running animation has wrapped around at least once.</summary>
    public bool IsCycleFinished
    {
        get => isAnimationCircleFinished;
        set => isAnimationCircleFinished = value;
    }

    private bool IsRunning => current == SwarmAnimation.Move;

    public static Enums.Direction ToFacing(Vector3 direction)
    {
        if (direction is { X: 0, Z: 0 })
            return Enums.Direction.Up;
        float angle = float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
        return Helpers.GetEightDirectionFromAngle(angle < 0 ? angle + 360 : angle);
    }

    /// <summary>Loads the frames of a puppet of its own, once, or else the shared ones of its kind.</summary>
    public void LoadTables(string? puppet, Boid.BoidType kind, int boidId, bool isOwn)
    {
        if (puppet is not null && tables[0] is not null)
            return;
        foreach (var type in SpriteTypes)
        {
            if (puppet is not null)
                tables[(int)type] = [.. World.Current.Sprites.Frames(puppet, BoidSpriteObject.AnimationName(type))];
            else
                BoidSpritePool.Instance.GetAnimationSprite(kind, type, out tables[(int)type], boidId, isOwn);
        }
        frames = GetTable(table);
        if (Renderer.Exists() && Renderer.Sprite is not null && currentFrame < frames.Length)
            Renderer.Sprite = frames[currentFrame];
    }

    public void ShowFirstFrame(BoidSpriteType type)
    {
        if (GetTable(type) is [var first, ..] && Renderer.Exists())
            Renderer.Sprite = first;
    }

    /// <summary>Goes on at a frame of the boid's own, so that an army that comes on screen isn't in step.</summary>
    public void Resume(int boidId)
    {
        currentFrame = boidId % Math.Max(frames.Length, 1);
        prevFrame = -1;
    }

    public void Reset()
    {
        current = SwarmAnimation.Idle;
        (runDirection, minRunEndTime, nextIdleLoopPlaytime) = (Vector2.UnitX, 0, 0);
        Renderer.IsMirrored = false;
        PlayTable(BoidSpriteType.Idle);
    }

    public void Play(SwarmAnimation animation, Vector3 direction, bool isDragon)
    {
        if (animation == SwarmAnimation.Move)
        {
            PlayRun(ToFacing(direction));
            return;
        }
        current = animation;
        switch (animation)
        {
            case SwarmAnimation.Fight:
                PlayAttack(direction, BoidSpriteType.Attack);
                break;
            case SwarmAnimation.RangeAttack or SwarmAnimation.Fire when isDragon:
                PlayAttack(direction, BoidSpriteType.RangeAttack);
                break;
            case SwarmAnimation.TeleportStart or SwarmAnimation.TeleportEnd:
                PlayTable(
                    BoidSpriteType.AttackDown,
                    PickFrame(BoidSpriteType.AttackDown),
                    reversed: animation == SwarmAnimation.TeleportEnd
                );
                break;
            default:
                PlayTable(GetUndirectedTable(animation));
                break;
        }
    }

    /// <summary>Starts running ahead of the real movement, unless the boid runs already.</summary>
    public void StartRunning(Enums.Direction facing)
    {
        if (IsRunning)
            return;
        minRunEndTime = Time.Now + MinRunSeconds;
        PlayRun(facing);
    }

    /// <summary>Runs along the velocity, or plays the rest animation when that is too low.</summary>
    /// <param name="restDirection">What a boid that stops turns to; zero keeps the facing of its last steps.</param>
    public void MatchVelocity(Vector2 velocity, SwarmAnimation rest, Vector3 restDirection, bool isShoved = false)
    {
        float speed = velocity.Length();
        if (
            speed
            >= (
                isShoved ? MaxShoveSpeed
                : IsRunning ? StopRunningSpeed
                : StartRunningSpeed
            )
        )
        {
            if (!IsRunning || Vector2.Dot(velocity, runDirection) < TurnCosine * speed)
                PlayRun(ToFacing(Helpers.Vector2ToVector3(velocity)));
        }
        else if (current != rest && Time.Now >= minRunEndTime)
        {
            if (IsRunning && restDirection != Vector3.Zero)
                Renderer.IsMirrored = IsLeft(ToFacing(restDirection));
            current = rest;
            var type = GetUndirectedTable(rest);
            // a crowd that cheers doesn't leap in step
            PlayTable(type, rest == SwarmAnimation.Collect ? PickFrame(type) : 0);
        }
    }

    /// <summary>Advances the timer; the run animation's rate follows the boid's speed.</summary>
    public void AddTime(float seconds, float speed) =>
        frameTimer += seconds * (IsRunning ? Math.Clamp(speed / BoidMotion.NominalSpeed, 0.6f, 1.25f) : 1);

    /// <summary>Advances to the next frame; false when none is due.</summary>
    public bool TryAdvanceFrame()
    {
        if (frameTimer < PuppetAnimation.SecondsPerFrame)
            return false;
        frameTimer -= PuppetAnimation.SecondsPerFrame;
        currentFrame++;
        ShowFrame();
        return true;
    }

    private static bool IsLeft(Enums.Direction facing) =>
        facing is Enums.Direction.DownLeft or Enums.Direction.Left or Enums.Direction.UpLeft;

    private static BoidSpriteType GetUndirectedTable(SwarmAnimation animation) =>
        animation switch
        {
            SwarmAnimation.RangeAttack or SwarmAnimation.Fire => BoidSpriteType.RangeAttack,
            SwarmAnimation.BoidDeath => BoidSpriteType.Death,
            SwarmAnimation.Collect => BoidSpriteType.Collect,
            _ => BoidSpriteType.Idle,
        };

    private Sprite[] GetTable(BoidSpriteType type) => tables[(int)type] ?? [];

    /// <summary>A random first frame, so that the soldiers of an army don't move in step.</summary>
    private int PickFrame(BoidSpriteType type) => RandomNumbers.Shared.Range(0, Math.Max(GetTable(type).Length - 1, 1));

    private void PlayRun(Enums.Direction facing)
    {
        var type = facing switch
        {
            Enums.Direction.Up => BoidSpriteType.RunningUp,
            Enums.Direction.Down => BoidSpriteType.RunningDown,
            Enums.Direction.UpRight or Enums.Direction.UpLeft => BoidSpriteType.RunningVerticalUp,
            Enums.Direction.DownRight or Enums.Direction.DownLeft => BoidSpriteType.RunningVerticalDown,
            _ => BoidSpriteType.Running,
        };
        // a boid that only turns keeps its stride
        int first = IsRunning ? currentFrame : PickFrame(type);
        current = SwarmAnimation.Move;
        runDirection = Vector2.Normalize(Helpers.Vector3ToVector2(Helpers.DirectionToVector(facing)));
        Renderer.IsMirrored = IsLeft(facing);
        PlayTable(type, first);
    }

    /// <summary>Attacks go up, down or to the side.</summary>
    private void PlayAttack(Vector3 direction, BoidSpriteType sideways)
    {
        if (GetTable(BoidSpriteType.AttackUp).Length == 0 || GetTable(BoidSpriteType.AttackDown).Length == 0)
        {
            Renderer.IsMirrored = direction.X < 0;
            PlayTable(sideways);
            return;
        }
        var facing = ToFacing(direction);
        Renderer.IsMirrored = facing is Enums.Direction.Left or Enums.Direction.UpLeft;
        PlayTable(
            facing switch
            {
                Enums.Direction.Up or Enums.Direction.UpRight => BoidSpriteType.AttackUp,
                Enums.Direction.Down or Enums.Direction.DownLeft => BoidSpriteType.AttackDown,
                _ => sideways,
            }
        );
    }

    private void PlayTable(BoidSpriteType type, int firstFrame = 0, bool reversed = false)
    {
        table = type;
        frames = GetTable(type);
        isReversed = reversed;
        isAnimationCircleFinished = false;
        currentFrame = firstFrame;
        prevFrame = -1;
        frameTimer = 0;
        ShowFrame();
    }

    private void ShowFrame()
    {
        if (currentFrame > frames.Length - 1)
        {
            isAnimationCircleFinished = currentFrame > 0;
            currentFrame = 0;
        }
        bool pauses = PausesWhenIdle && current == SwarmAnimation.Idle;
        if (currentFrame == prevFrame || frames.Length == 0 || (pauses && Time.Now < nextIdleLoopPlaytime))
            return;
        Renderer.Sprite = frames[isReversed ? frames.Length - 1 - currentFrame : currentFrame];
        prevFrame = currentFrame;
        if (pauses && currentFrame == 0)
            nextIdleLoopPlaytime = Time.Now + RandomNumbers.Shared.Range(IdlePauseRange.X, IdlePauseRange.Y);
    }
}
