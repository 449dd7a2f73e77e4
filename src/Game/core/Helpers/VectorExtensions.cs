namespace Marchwyn.Core;

public static class VectorExtensions
{
    /// <summary>The unit vector; zero for the zero vector, where <see cref="Vector3.Normalize"/> gives NaN.</summary>
    public static Vector3 NormalizedOrZero(this Vector3 vector) =>
        vector == Vector3.Zero ? vector : Vector3.Normalize(vector);
}
