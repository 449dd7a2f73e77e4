namespace Marchwyn.SwarmLogic;

/// <summary>
/// How a boid moves on the ground: it glides to its slot in the swarm, then follows that slot on a spring. Every boid
/// has its own stiffness, so a swarm starts, turns and stops soldier by soldier instead of as one rigid body.
/// </summary>
internal sealed class BoidMotion
{
    /// <summary>Units a second at which the run animation and the sway have their full rate.</summary>
    public const float NominalSpeed = 10;

    private const float MinStiffness = 6;
    private const float MaxStiffness = 12;
    private const float HeavyStiffness = 4;
    private const float MaxSway = 0.4f;
    private const float MaxTrail = 0.8f;
    private const float GlideSeconds = 2;

    private readonly float stiffness = RandomNumbers.Shared.Range(MinStiffness, MaxStiffness);
    private readonly float swayPhase = RandomNumbers.Shared.Range(0f, 100f);
    private FollowSpring spring;

    // the glide: its start, and its points after the last two fixed steps
    private Vector2 moveFromPosition;
    private Vector2 glidePoint;
    private Vector2 lastGlidePoint;
    private float moveProgress;
    private bool isMoveInProgress;

    public Vector2 Position => spring.Position;
    public Vector2 Velocity => spring.Velocity;
    public bool IsGliding => isMoveInProgress;

    /// <summary>Stands at the position, ready for a new glide.</summary>
    public void Reset(Vector2 position)
    {
        isMoveInProgress = false;
        moveProgress = 0;
        moveFromPosition = glidePoint = lastGlidePoint = position;
        SetState(position, Vector2.Zero);
    }

    public void SetState(Vector2 position, Vector2 velocity) =>
        (spring.Position, spring.Velocity) = (position, velocity);

    public void Shift(Vector2 offset)
    {
        moveFromPosition += offset;
        glidePoint += offset;
        lastGlidePoint += offset;
        spring.Position += offset;
    }

    public void StopGlide() => isMoveInProgress = false;

    /// <summary>
    /// Call it when the slot changes: a boid that is on its way begins anew from where it is. It would leap otherwise.
    /// </summary>
    public void RedirectGlide()
    {
        if (isMoveInProgress)
            (moveFromPosition, moveProgress) = (glidePoint, 0);
    }

    /// <summary>Advances the glide one fixed step, starting it if needed; true when it is complete.</summary>
    public bool StepGlide(Vector2 position, Vector2 slot)
    {
        if (!isMoveInProgress)
            glidePoint = moveFromPosition = position;
        isMoveInProgress = moveProgress < 1;
        if (!isMoveInProgress)
            return true;
        moveProgress += Time.Step / GlideSeconds;
        lastGlidePoint = glidePoint;
        glidePoint = Vector2.Lerp(moveFromPosition, slot, MathF.Sin(moveProgress * MathF.PI / 2));
        return false;
    }

    /// <summary>Follows the glide for one frame; false when the boid has not moved.</summary>
    public bool FollowGlide(bool isHeavy, float seconds) =>
        Follow(
            Vector2.Lerp(lastGlidePoint, glidePoint, Time.StepFraction),
            (glidePoint - lastGlidePoint) / Time.Step,
            isHeavy,
            seconds
        );

    /// <summary>Follows the slot for one frame; false when the boid has not moved.</summary>
    public bool FollowSlot(Vector2 slot, Vector2 velocity, bool isHeavy, float seconds)
    {
        spring.Brake(slot, velocity, GetStiffness(isHeavy), seconds);
        return Follow(slot + GetRunningOffset(velocity), velocity, isHeavy, seconds);
    }

    private float GetStiffness(bool isHeavy) => isHeavy ? HeavyStiffness : stiffness;

    private bool Follow(Vector2 target, Vector2 velocity, bool isHeavy, float seconds)
    {
        if (spring.IsAtRest(target, velocity))
            return false;
        spring.Follow(target, velocity, GetStiffness(isHeavy), seconds);
        return true;
    }

    /// <summary>A running boid sways, and trails its slot by the distance that it needs to stop there.</summary>
    private Vector2 GetRunningOffset(Vector2 velocity)
    {
        float speed = velocity.Length();
        if (speed <= 0)
            return Vector2.Zero;
        float time = Time.Cyclic + swayPhase;
        float sway = MaxSway * Math.Min(speed / NominalSpeed, 1);
        float trail = sway + Math.Min(speed / (2 * stiffness), MaxTrail);
        var swayDirection = new Vector2(MathF.Sin(time * 2.1f), MathF.Sin(time * 1.7f + swayPhase));
        return swayDirection * sway - velocity * (trail / speed);
    }
}
