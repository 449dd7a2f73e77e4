namespace Marchwyn.Core;

public static class VectorExtensions
{
    /// <summary>
    /// The unit vector; zero for one without a measurable length, where <see cref="Vector3.Normalize"/> divides by zero.
    /// </summary>
    public static Vector3 NormalizedOrZero(this Vector3 vector) =>
        vector.LengthSquared() > 0 ? Vector3.Normalize(vector) : Vector3.Zero;
}
