/*
 * Maps degrees, held as X pitch, Y yaw and Z roll, to a quaternion and back; FromRotation inverts
 * ToRotation's order and expects a unit quaternion.
 */
namespace Marchwyn.Engine.Objects;

using System.Numerics;

/// <summary>Converts between Euler angles in degrees and quaternions.</summary>
public static class Angles
{
    private const float RadiansPerDegree = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(
            degrees.Y * RadiansPerDegree,
            degrees.X * RadiansPerDegree,
            degrees.Z * RadiansPerDegree
        );

    public static Vector3 FromRotation(Quaternion q)
    {
        // Rounding can push the sine slightly past 1, where Asin would return NaN.
        float sine = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        float x = MathF.Asin(sine),
            y,
            z;
        if (MathF.Abs(sine) > 0.99999f)
        {
            // gimbal lock: only the sum of the other two angles is defined
            y = 2 * MathF.Atan2(q.Y, q.W);
            // With roll fixed at 0, yaw carries the whole remaining turn: (90, 30, 10) comes back
            // as (90, 20, 0).
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new Vector3(x, y, z) / RadiansPerDegree;
    }
}
