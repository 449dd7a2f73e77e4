namespace Marchwyn.ActiveSkills;

/// <summary>
/// A goat that runs through enemy armies until it explodes. Every client moves its own copy; the army's owner decides
/// the turns and the explosion. It is hidden between its runs.
/// </summary>
public sealed class TerrorGoat : Component, INetworkCreated, INetworkStreamed
{
    public enum ChangeDirectionCause
    {
        Time,
        HitEnvironmentBorder,
        HitSwarm,
        HitObstacle,
    }

    /// <summary>Units per fixed step, for each unit of direction.</summary>
    private const float Speed = 2;
    private const float ArmingSeconds = 1;
    private const float FirstTurnSeconds = 2;

    /// <summary>How long the others wait for the owner's explosion: his game may hang, or let the goat roam for ever.</summary>
    private const float GraceSeconds = 6;

    private NetworkView view;
    private SwarmGroupController army;
    private Vector3 currentPosition;
    private Vector3 currentDirection;

    // deadlines instead of delayed calls, so that a new master finds those of a bot's goat still due
    private float armedTime;
    private float nextTurnTime;
    private float explosionTime;

    public delegate void OnTerrorGoatCreatedHandler(TerrorGoat terrorGoat);

    public static event OnTerrorGoatCreatedHandler? OnTerrorGoatCreated;

    public delegate void OnTerrorGoatStateChangedHandler(TerrorGoat terrorGoat, int groupId, bool isActive);

    /// <summary>The local player's goat has started, or has gone after its explosion.</summary>
    public static event OnTerrorGoatStateChangedHandler? OnTerrorGoatStateChanged;

    public TerrorGoatCollider TerrorGoatCollider { get; set; }
    public TerrorGoatBomb TerrorGoatBomb { get; set; }
    public TerrorGoatFx TerrorGoatFx { get; set; }
    public Boid TerrorGoatBoid { get; set; }

    /// <summary>The parts that are shown only while the goat roams.</summary>
    public SceneObject TerrorGoatComponents { get; set; }

    /// <summary>The id of its army.</summary>
    public int GroupId { get; private set; }

    /// <summary>The goat is roaming.</summary>
    public bool IsTerrorGoatActive { get; private set; }

    /// <summary>It can't be made to explode in its first second, except by force.</summary>
    public bool CanExplode => IsTerrorGoatActive && Time.Now >= armedTime;

    /// <summary>Until it explodes by itself.</summary>
    public float SecondsLeft => explosionTime - Time.Now;

    public void OnNetworkInstantiate(MessageInfo info)
    {
        if (view.CreationData is not [int armyId])
            throw new ArgumentException($"{this} was created with the wrong values", nameof(info));
        GroupId = armyId;
        Object.Name = $"TerrorGoat {GroupId}_{view.ViewId}";
        Object.SetActive(false);
        OnTerrorGoatCreated?.Invoke(this);
    }

    public void OnNetworkSerializeView(NetworkStream stream, MessageInfo info)
    {
        if (stream.IsWriting)
        {
            stream.Write(Helpers.Vector3ToVector2(currentPosition));
            stream.Write(Helpers.Vector3ToVector2(currentDirection));
        }
        else if (stream.Remaining >= 2 && IsTerrorGoatActive)
        {
            currentPosition = ClampToArena(Helpers.Vector2ToVector3(stream.ReadVector2()));
            Face(Helpers.Vector2ToVector3(stream.ReadVector2()));
        }
    }

    public void Init(SwarmGroupController owner)
    {
        army = owner;
        TerrorGoatCollider.CurrentTerrorGoat = this;
        TerrorGoatBomb.Init(this);
    }

    public Vector3 GetPosition() => currentPosition;

    public Vector3 GetDirection() => currentDirection;

    [PublicAPI]
    public string GetUserId() => view.Owner?.UserId ?? "";

    public void Activate(Vector3 position, Vector3 direction, float lifeTimeFactor, int damage, int contactDamage)
    {
        DebugController.Log($"--- terror goat life time: {lifeTimeFactor}");
        Place(position);
        Object.SetActive(true);
        TerrorGoatComponents.SetActive(true);
        IsTerrorGoatActive = true;
        Face(direction);
        TerrorGoatCollider.Damage = contactDamage;
        TerrorGoatBomb.Reset();
        TerrorGoatBomb.Damage = damage;
        armedTime = Time.Now + ArmingSeconds;
        nextTurnTime = Time.Now + FirstTurnSeconds;
        explosionTime = Time.Now + lifeTimeFactor;
        TerrorGoatFx.ShowTerrorGoatFx();
        RaiseStateChanged(true);
    }

    /// <summary>Applies a turn.</summary>
    public void Move(Vector3 direction)
    {
        Face(direction);
        nextTurnTime = Time.Now + GetNextDirectionInSeconds();
    }

    public static float GetNextDirectionInSeconds() => RandomNumbers.Shared.Range(0.7f, 1.3f);

    /// <summary>Turns the goat on all clients; only the owner's call counts.</summary>
    public void SetDirection(ChangeDirectionCause cause)
    {
        if (cause is ChangeDirectionCause.Time or ChangeDirectionCause.HitEnvironmentBorder)
            ResetColliders();
        if (view.IsMine)
            army.UseHeroSkill(GetNextDirection(cause));
    }

    [PublicAPI]
    public void InvertDirection(ChangeDirectionCause cause) => SetDirection(cause);

    public void SetNextDirection() => SetDirection(ChangeDirectionCause.Time);

    /// <summary>The goat forgets what it ran into last.</summary>
    public void ResetColliders() => TerrorGoatCollider.Reset();

    /// <summary>Allows or forbids the explosions that are not forced, at once.</summary>
    [PublicAPI]
    public void AllowExplosion(bool allow = true) => armedTime = allow ? Time.Now : float.MaxValue;

    public Vector3 GetNextDirection(ChangeDirectionCause cause) =>
        cause switch
        {
            ChangeDirectionCause.Time => new Vector3(GetRandomComponent(), 0, GetRandomComponent()),
            ChangeDirectionCause.HitEnvironmentBorder => GetReflectedDirection(),
            _ => new Vector3(TurnBack(currentDirection.X), 0, TurnBack(currentDirection.Z)),
        };

    /// <summary>The owner explodes the goat where it is.</summary>
    public void InitExplosion()
    {
        if (view.IsMine && CanExplode)
            army.UseHeroSkill(Helpers.Vector3ToVector2(currentPosition));
    }

    public void ForceExplosion() => army.UseHeroSkill(true);

    /// <summary>False when the goat is not roaming, or it is too early.</summary>
    public bool StartExplosion(Vector3 position, bool forceExplosion)
    {
        // only the owner's clock tells whether it is too early: the others started the goat later
        if (!IsTerrorGoatActive || (view.IsMine && !CanExplode && !forceExplosion))
            return false;
        StopRoaming();
        Place(position);
        TerrorGoatBomb.StartExplosion();
        TerrorGoatFx.ShowTerrorGoatExplosionFx();
        return true;
    }

    /// <summary>Takes the goat off the battlefield, with or without an explosion before.</summary>
    public void Deactivate()
    {
        if (!Object.IsSelfActive)
            return;
        StopRoaming();
        TerrorGoatBomb.Reset();
        Object.SetActive(false);
        RaiseStateChanged(false);
        (army.GetActiveHeroSkill().OrNull() as ActiveHeroSkillTerrorGoat)?.ScheduleRecovery();
    }

    protected override void Created() => view = Object.GetRequired<NetworkView>();

    protected override void FixedStep()
    {
        if (!IsTerrorGoatActive)
            return;
        currentPosition += currentDirection * Speed;
        Object.Position = currentPosition;
        if (GetReflectedDirection() != currentDirection)
            SetDirection(ChangeDirectionCause.HitEnvironmentBorder);
        else if (Time.Now >= nextTurnTime)
            SetNextDirection();
        if (SecondsLeft <= 0)
            InitExplosion();
        if (SecondsLeft < -GraceSeconds && !view.IsMine)
            Deactivate();
    }

    /// <summary>The camera and the input outlive the match, and must not stay with the goat.</summary>
    protected override void Destroyed()
    {
        if (Object.IsSelfActive)
            RaiseStateChanged(false);
    }

    private static Vector3 ClampToArena(Vector3 point) =>
        EnvironmentController.Instance.ClampPointToEnvironment(point with { Y = 0 });

    private static float GetRandomComponent() =>
        (RandomNumbers.Shared.Range(0, 2) == 0 ? -1 : 1) * RandomNumbers.Shared.Range(0.7f, 1f);

    private static float TurnBack(float component) => (component > 0 ? -1 : 1) * RandomNumbers.Shared.Range(0.4f, 1f);

    /// <summary>Only a goat that heads outward is reflected; beyond the border it may need several steps to return.</summary>
    private static float Reflect(float position, float direction, float halfSize) =>
        Math.Abs(position) >= halfSize && position * direction > 0 ? -direction : direction;

    private Vector3 GetReflectedDirection()
    {
        var half = EnvironmentController.Instance.GetEnvironmentDimension() / 2;
        return new Vector3(
            Reflect(currentPosition.X, currentDirection.X, half.X),
            0,
            Reflect(currentPosition.Z, currentDirection.Z, half.Y)
        );
    }

    private void Place(Vector3 position)
    {
        Object.IsInterpolated = false;
        Object.Position = currentPosition = ClampToArena(position);
        Object.IsInterpolated = true;
    }

    /// <summary>The direction's length is also the speed, so a peer's is limited.</summary>
    private void Face(Vector3 direction)
    {
        currentDirection = Vector3.Clamp(direction with { Y = 0 }, -Vector3.One, Vector3.One);
        TerrorGoatBoid.SetAnimation(SwarmController.SwarmAnimation.Move, currentDirection, false);
    }

    private void StopRoaming()
    {
        IsTerrorGoatActive = false;
        TerrorGoatComponents.SetActive(false);
    }

    private void RaiseStateChanged(bool isActive)
    {
        if (view.OwnerActor != 0 && view.IsMine)
            OnTerrorGoatStateChanged?.Invoke(this, Multiplayer.Client.LocalPlayer.Actor, isActive);
    }
}
