namespace Marchwyn.SwarmLogic;

/// <summary>
/// A pooled sprite of a soldier, hero or special unit. It only depicts its swarm and holds no game state.
/// </summary>
public sealed partial class Boid : Component
{
    public enum BoidType
    {
        Soldier,
        Hero,
        Catapult,
        Goat,
        Dragon,
        GoldenGoat,
    }

    internal const float DefaultHeight = 3;
    internal const float LowHeight = 1.4f;

    private const float CollectSeconds = 0.2f;

    /// <summary>The fixed steps that a change of colour takes.</summary>
    private const int ColorSteps = 8;

    private static int boidIDCounter;

    private SwarmController? parentSwarm;
    private Vector3 currentLocalPosition;
    private Color armyColor = Color.White;
    private int colorStepsLeft;
    private bool isOwn;
    private BoidKnockback? knockback;
    private (Vector3 Attacker, float Seconds) fall;

    public int Id { get; private set; } = -1;

    /// <summary>The offset of its slot from the swarm's position.</summary>
    public Vector3 CurrentLocalPosition
    {
        get => currentLocalPosition;
        set
        {
            currentLocalPosition = value;
            DrawnOffset = Helpers.Vector3ToVector2(value);
            motion.RedirectGlide();
        }
    }

    /// <summary>
    /// The offset at which it is drawn; setting <see cref="CurrentLocalPosition"/> resets it to that one.
    /// </summary>
    public Vector2 DrawnOffset { get; set; }

    /// <summary>Parked with its army while a swarm splits.</summary>
    public bool IsCurrentlyInBoidPool { get; set; }

    /// <summary>Handed out by the pool.</summary>
    public bool IsActive { get; set; }

    /// <summary>It has reached its slot and is a child of its swarm.</summary>
    public bool IsParented { get; set; }

    public string ParentSwarmAsString { get; private set; } = "";

    public BoidType CurrentBoidType { get; set; }

    private float Height =>
        CurrentBoidType switch
        {
            BoidType.Catapult => LowHeight,
            BoidType.Dragon => DefaultHeight * Object.LocalScale.Y,
            _ => DefaultHeight,
        };

    public void Init()
    {
        if (Id < 0)
            Id = boidIDCounter++;
        InitSprites();
    }

    /// <summary>Sets it up as a boid of this kind that is attached to the swarm at once.</summary>
    public void Init(SwarmController parent, BoidType type, Vector3 position, Vector3 localPosition)
    {
        SetParentSwarm(parent);
        CurrentBoidType = type;
        CurrentLocalPosition = type == BoidType.GoldenGoat ? Vector3.Zero : localPosition;
        ResetBone();
        SetAnimation(parent.GetCurrentSwarmAnimation(), parent.SwarmDirection, false);
        ResetScale();
        Place(position);
        Object.SetParent(parent.Object);
        IsParented = true;
        ApplyParentColor();
    }

    /// <summary>Sets it up as a soldier that glides to its slot; one fresh from the pool cheers first.</summary>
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
            Place(position);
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
                CallLater(nameof(StartFlockingAfterCollect), CollectSeconds);
            else
                StartFlockingAfterCollect();
        }
        else
        {
            ResetBone();
            SetPositionInstantly(position with { Y = Height }, localPosition, parent.Object, false);
        }
        ApplyParentColor();
    }

    public void SetParentSwarm(SwarmController? parent)
    {
        ResetScale();
        IsParented = false;
        parentSwarm = parent;
        if (parent is not null)
            ParentSwarmAsString = parent.Name;
    }

    /// <summary>
    /// Once a fixed step. Dresses it like its army: the local player's soldiers and beasts wear his colours.
    /// </summary>
    public void JoinArmy(SwarmGroupController army)
    {
        if (colorStepsLeft > 0 || armyColor != army.GroupColor)
            ChangeColor(army.GroupColor);
        if (army.IsMine() == isOwn || CurrentBoidType is not (BoidType.Soldier or BoidType.Dragon or BoidType.Catapult))
            return;
        isOwn = !isOwn;
        InitSprites();
    }

    /// <summary>Tints the sprite and keeps its alpha; of a unit with an outline, only that is tinted.</summary>
    public void SetArmyColor(Color color)
    {
        if (armyColor == color && colorStepsLeft == 0 || !BoidSpriteRenderer.Exists())
            return;
        armyColor = color;
        colorStepsLeft = 0;
        if (Get<UnitOutline>() is { } outline)
            outline.ArmyColor = color;
        else
            BoidSpriteRenderer.Color = ArmyColors.OnUnits(color).WithAlpha(BoidSpriteRenderer.Color.A);
    }

    public void Kill(Vector3 swarmDirection, float deactivateBoidInSeconds)
    {
        LeaveSwarm();
        SetAnimation(SwarmController.SwarmAnimation.BoidDeath, swarmDirection, false);
        CallLater(nameof(DeactivateIn), deactivateBoidInSeconds);
    }

    /// <summary>
    /// Leaves its swarm, and is killed and thrown away from the attacker once the blow has spread to it.
    /// </summary>
    /// <param name="seconds">How long it lies there.</param>
    public void Fall(Vector3 attacker, float spreadSeconds, float seconds)
    {
        LeaveSwarm();
        fall = (attacker, seconds);
        CallLater(nameof(Fall), spreadSeconds);
    }

    /// <summary>Returns to the pool.</summary>
    public void DeactivateIn() => BoidPool.Instance.OrNull()?.FreePooledObject(this);

    /// <summary>Forgets its life in a swarm, because the pool gives it another one.</summary>
    internal void Reset()
    {
        CancelCalls();
        if (knockback is { IsActive: true })
            knockback.Stop(Height);
        SetArmyColor(Color.White);
        BoidSpriteRenderer.Color = Color.White;
        SetParentSwarm(null);
        ParentSwarmAsString = "";
        CurrentLocalPosition = Vector3.Zero;
        IsActive = IsCurrentlyInBoidPool = initTime = false;
        fall = default;
        motion.Reset(Vector2.Zero);
        ResetAnimation();
    }

    protected override void Created() => Init();

    protected override void Enabled()
    {
        ResetScale();
        if (LastAnimationCommand is { IsSet: true } last)
            SetAnimation(
                // an attack or a victory that it missed off screen is over
                IsAttack(last.SwarmAnimation) || last.SwarmAnimation == SwarmController.SwarmAnimation.Collect
                    ? SwarmController.SwarmAnimation.Idle
                    : last.SwarmAnimation,
                last.MoveToDirection,
                last.ForceMoving
            );
        animator.Resume(Id);
    }

    protected override void LateFrame()
    {
        UpdateMotion(Time.Delta);
        UpdateAnimation(Time.Delta);
        if (knockback is { IsActive: true })
            knockback.Update(Time.Delta, Height);
    }

    private void Fall()
    {
        Kill(parentSwarm.OrNull()?.SwarmDirection ?? Vector3.Zero, fall.Seconds);
        knockback ??= new BoidKnockback(BoidSpriteRenderer, Object.GetRequired<ShadowRenderer>());
        knockback.Start(fall.Attacker);
    }

    /// <summary>Under the pool it neither moves on with the swarm nor is destroyed with the arena.</summary>
    private void LeaveSwarm()
    {
        motion.Reset(motion.Position);
        if (BoidPool.Instance.Exists())
            Object.SetParent(BoidPool.Instance.Object);
    }

    private void ApplyParentColor()
    {
        if (!parentSwarm.Exists() || !parentSwarm.ParentGroup.Exists())
            return;
        SetArmyColor(parentSwarm.ParentGroup.GroupColor);
        JoinArmy(parentSwarm.ParentGroup);
    }

    /// <summary>The sprite takes a new tint gradually: an army that changed it at once would seem to flicker.</summary>
    private void ChangeColor(Color color)
    {
        if (armyColor != color)
        {
            var before = BoidSpriteRenderer.Color;
            SetArmyColor(color);
            if (BoidSpriteRenderer.Color == before)
                return; // only its outline is tinted
            BoidSpriteRenderer.Color = before;
            colorStepsLeft = ColorSteps;
        }
        var current = BoidSpriteRenderer.Color;
        var tint = ArmyColors.OnUnits(color).WithAlpha(current.A);
        BoidSpriteRenderer.Color = Color.Lerp(current, tint, 1f / colorStepsLeft--);
    }

    private void ResetScale()
    {
        if (CurrentBoidType == BoidType.Soldier)
            Object.LocalScale = Vector3.One;
    }
}
