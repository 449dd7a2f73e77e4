namespace Marchwyn.SwarmLogic;

/// <summary>Placing a boid, and following its slot in the swarm.</summary>
public sealed partial class Boid
{
    // the hero's slot, as a fraction of the radius
    private const float HeroSlotFraction = 0.55f;

    // the dragon's slot: behind the middle, and in a small army at its rear
    private const float DragonSlotFraction = 0.3f;
    private const float MinDragonDistance = 4.5f;

    /// <summary>
    /// How far in front of the middle the dragon may walk, as seen from the camera. Any farther, it would hide the
    /// others.
    /// </summary>
    private const float MaxDragonNearness = 0.4f;

    /// <summary>A dragon is full-grown in an army of this radius.</summary>
    private const float DragonArmyRadius = 14;
    private const float MinDragonScale = 0.7f;

    // for the hero and the dragon: the easing factor per step, and the top speed
    private const float HeroEasing = 0.12f;
    private const float MaxHeroSpeed = 11;

    /// <summary>A fighting soldier steps out of the ranks, so that the two fronts mingle.</summary>
    private const float MeleeStep = 1.5f;

    private readonly BoidMotion motion = new();
    private bool initTime;

    /// <summary>Sets a new offset. A boid that is a child of its swarm walks there.</summary>
    public void MoveTo(Vector3 position, Vector3 localPosition)
    {
        CurrentLocalPosition = CurrentBoidType == BoidType.GoldenGoat ? Vector3.Zero : localPosition;
        ResetScale();
        if (!parentSwarm.Exists() || Object.Parent != parentSwarm.Object)
            Place(position);
    }

    public void SetPositionInstantly(Vector3 position, Vector3 localPosition, SceneObject newParent, bool parentToSwarm)
    {
        Object.SetParent(newParent);
        IsParented = parentToSwarm;
        motion.StopGlide();
        ResetScale();
        if (CurrentBoidType == BoidType.GoldenGoat)
        {
            Object.LocalPosition = new Vector3(0, DefaultHeight, 0);
            return;
        }
        parentSwarm = newParent.Get<SwarmController>();
        CurrentLocalPosition = localPosition;
        if (!parentToSwarm)
        {
            Object.LocalPosition = localPosition;
            return;
        }
        Place(position);
        if (parentSwarm is not null)
            motion.SetState(motion.Position, parentSwarm.Steering.Velocity);
    }

    /// <summary>Starts following the swarm.</summary>
    public void StartFlockingAfterCollect()
    {
        if (!parentSwarm.Exists())
            return;
        initTime = false;
        if (parentSwarm.GetCurrentSwarmAnimation() != SwarmController.SwarmAnimation.Idle)
            SetAnimation(SwarmController.SwarmAnimation.Move, parentSwarm.SwarmDirection, false);
    }

    /// <summary>Moves one fixed step towards its slot, which for hero and dragon lies along the swarm's front.</summary>
    public void Move(Vector3 centerPosition, Vector3 front)
    {
        if (!Object.IsActive || initTime || CurrentBoidType == BoidType.GoldenGoat)
            return;
        if (CurrentBoidType == BoidType.Hero)
            EaseToFront(front);
        else if (CurrentBoidType == BoidType.Dragon && IsParented)
            FollowArmy(Helpers.Vector3ToVector2(front));
        else if (!IsParented)
            Glide(centerPosition);
    }

    /// <summary>Moves at once, with a swarm that has jumped.</summary>
    public void Shift(Vector3 offset)
    {
        motion.Shift(Helpers.Vector3ToVector2(offset));
        ApplyMotion();
    }

    /// <summary>The hero walks through the soldiers to the front, and stays inside the swarm.</summary>
    private void EaseToFront(Vector3 front)
    {
        var next = EaseTo(Helpers.Vector3ToVector2(front) * HeroSlotFraction);
        CurrentLocalPosition = front;
        DrawnOffset = next;
        IsParented = true;
    }

    /// <summary>The dragon walks behind the hero and grows with its army.</summary>
    private void FollowArmy(Vector2 front)
    {
        float radius = front.Length();
        var slot = front * -Math.Max(DragonSlotFraction, MinDragonDistance / radius);
        float nearest = -MaxDragonNearness * slot.Length();
        if (slot.Y < nearest)
        {
            // it stays on its side while the army's heading varies around straight up
            float side = MathF.Sqrt(slot.LengthSquared() - nearest * nearest);
            slot = new Vector2(MathF.CopySign(side, slot.X + DrawnOffset.X / 2), nearest);
        }
        // it changes sides behind the others
        EaseTo(slot with { Y = slot.Y + Math.Abs(slot.X - DrawnOffset.X) });
        float scale = Math.Min(float.Lerp(MinDragonScale, 1, radius / DragonArmyRadius), 1);
        Object.LocalScale = Vector3.Lerp(Object.LocalScale, new Vector3(scale), HeroEasing);
        Object.GetRequired<ShadowRenderer>().GroundDistance = Height;
    }

    private Vector2 EaseTo(Vector2 slot)
    {
        var step = (slot - DrawnOffset) * HeroEasing;
        float length = step.Length();
        float maxLength = MaxHeroSpeed * Time.Step;
        return DrawnOffset += length > maxLength ? step * (maxLength / length) : step;
    }

    private void Glide(Vector3 center)
    {
        var slot = Helpers.Vector3ToVector2(center) + DrawnOffset;
        if (!motion.StepGlide(Helpers.Vector3ToVector2(Object.Position), slot))
            return;
        IsParented = true;
        if (parentSwarm.Exists())
            Object.SetParent(parentSwarm.Object);
    }

    private void UpdateMotion(float seconds)
    {
        if (seconds <= 0)
            return;
        bool isHeavy = CurrentBoidType == BoidType.Catapult;
        if (motion.IsGliding ? motion.FollowGlide(isHeavy, seconds) : FollowSwarm(isHeavy, seconds))
            ApplyMotion();
    }

    private bool FollowSwarm(bool isHeavy, float seconds)
    {
        if (!parentSwarm.Exists() || Object.Parent != parentSwarm.Object || CurrentBoidType == BoidType.GoldenGoat)
            return false;
        var steering = parentSwarm.Steering;
        var offset = CurrentBoidType == BoidType.Soldier ? steering.AvoidLargeUnits(DrawnOffset) : DrawnOffset;
        if (IsInMelee && CurrentBoidType == BoidType.Soldier)
            offset += meleeDirection * MeleeStep;
        var slot = steering.AvoidObstacles(Helpers.Vector3ToVector2(parentSwarm.Object.Position) + offset);
        var velocity = steering.GetVelocityAt(DrawnOffset, parentSwarm);
        return motion.FollowSlot(slot, velocity, isHeavy, seconds);
    }

    private void Place(Vector3 position)
    {
        motion.Reset(Helpers.Vector3ToVector2(position));
        ApplyMotion();
    }

    private void ApplyMotion() => Object.Position = new Vector3(motion.Position.X, Height, motion.Position.Y);
}
