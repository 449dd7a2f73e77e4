namespace Marchwyn.SwarmLogic;

/// <summary>A point on the ground that follows a moving target on a critically damped spring.</summary>
internal struct FollowSpring
{
    /// <summary>A target farther away pulls no harder than from this distance.</summary>
    private const float MaxStretch = 2.5f;

    /// <summary>Braking any harder would look like a jolt.</summary>
    private const float MaxBrakingRate = 30;

    public Vector2 Position { get; set; }
    public Vector2 Velocity { get; set; }

    public readonly bool IsAtRest(Vector2 target, Vector2 targetVelocity) =>
        targetVelocity == Vector2.Zero
        && Vector2.DistanceSquared(Position, target) < 1e-4f
        && Velocity.LengthSquared() < 1e-3f;

    /// <summary>
    /// Sheds the speed that would carry the point past a target that has slowed down: the spring overshoots when its
    /// closing speed is more than stiffness times distance.
    /// </summary>
    public void Brake(Vector2 target, Vector2 targetVelocity, float stiffness, float seconds)
    {
        var closing = Velocity - targetVelocity;
        float ahead = Vector2.Dot(target - Position, closing);
        if (ahead <= 0 || Vector2.Dot(closing, targetVelocity) < 0)
            return;
        float rate = Math.Min(closing.LengthSquared() / ahead - stiffness, MaxBrakingRate);
        if (rate > 0)
            Velocity = targetVelocity + closing * MathF.Exp(-rate * seconds);
    }

    /// <summary>
    /// The closed-form solution for a target of constant velocity, so it is stable at any frame rate.
    /// </summary>
    public void Follow(Vector2 target, Vector2 targetVelocity, float stiffness, float seconds)
    {
        // measured from where the target was, or a long frame would count as stretch and leave the point behind
        var travel = targetVelocity * seconds;
        var gap = Position - target + travel;
        float distance = gap.Length();
        if (distance > MaxStretch)
        {
            gap *= MaxStretch / distance;
            target = Position - gap + travel;
        }
        var relativeVelocity = Velocity - targetVelocity;
        var change = (relativeVelocity + stiffness * gap) * seconds;
        float x = stiffness * seconds;
        float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x); // close to exp(-x)
        Position = target + (gap + change) * decay;
        Velocity = targetVelocity + (relativeVelocity - stiffness * change) * decay;
    }
}
