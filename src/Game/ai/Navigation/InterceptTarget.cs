/*
 * Solves for the time at which something of a given speed can meet a target that keeps its
 * velocity, and moves the target's position on by that time. A time of 0 stands for no solution,
 * so callers then get the target's current position.
 */
namespace Marchwyn.AI;

/// <summary>Predicts where a target with constant velocity can be intercepted.</summary>
public sealed class InterceptTarget : Component
{
    private const float Epsilon = 0.001f;

    public static Vector3 FirstOrderIntercept(
        Vector3 interceptorPosition,
        Vector3 interceptorVelocity,
        float shotSpeed,
        Vector3 targetPosition,
        Vector3 targetVelocity
    )
    {
        var velocity = targetVelocity - interceptorVelocity;
        return targetPosition
            + velocity * FirstOrderInterceptTime(shotSpeed, targetPosition - interceptorPosition, velocity);
    }

    /// <summary>In seconds; 0 when the target cannot be intercepted.</summary>
    public static float FirstOrderInterceptTime(
        float shotSpeed,
        Vector3 targetRelativePosition,
        Vector3 targetRelativeVelocity
    )
    {
        float velocitySquared = targetRelativeVelocity.LengthSquared();
        // A target that hardly moves relative to the interceptor is aimed at directly.
        if (velocitySquared < Epsilon)
            return 0;
        float a = velocitySquared - shotSpeed * shotSpeed;
        float b = 2 * Vector3.Dot(targetRelativeVelocity, targetRelativePosition);
        float c = targetRelativePosition.LengthSquared();
        // At equal speeds the equation is linear, and dividing by a would fail. A target 30 away
        // that approaches at 5 against a speed of 5 gives b = -300, c = 900 and 3 seconds.
        if (Math.Abs(a) < Epsilon)
            return Math.Max(-c / b, 0);

        // a t² + b t + c = 0: the smallest positive root
        float discriminant = b * b - 4 * a * c;
        if (discriminant < 0)
            return 0;
        float root = MathF.Sqrt(discriminant);
        float first = (-b + root) / (2 * a),
            second = (-b - root) / (2 * a);
        // A target 30 away crossing at 3 against a speed of 5 gives a = -16, b = 0, c = 900 and
        // the roots -7.5 and 7.5, so 7.5 seconds. Two negative roots give 0.
        return first > 0 && second > 0 ? Math.Min(first, second) : Math.Max(Math.Max(first, second), 0);
    }
}
