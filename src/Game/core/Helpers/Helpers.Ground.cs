/*
 * Converts between positions and ground points, turns and measures vectors on the ground, and maps
 * angles to directions. Two angle conventions meet here. PolarToCart and PolarToCartVec3 count
 * from the x axis towards z, so 0° is (1, 0, 0). Yaw, TurnOnGround and the direction methods count
 * from the z axis towards x, so 0° is Up, (0, 0, 1), and 90° is Right, (1, 0, 0). Nothing is
 * stored between calls.
 */
namespace Marchwyn.Core;

/// <summary>
/// Ground geometry. The battlefield is the plane y = 0; a ground point (x, y) is the position (x, 0, y).
/// </summary>
public static partial class Helpers
{
    /// <summary>
    /// The height is dropped, so converting there and back puts the position at y = 0.
    /// </summary>
    public static Vector2 Vector3ToVector2(Vector3 position) => new(position.X, position.Z);

    public static Vector3 Vector2ToVector3(Vector2 point) => new(point.X, 0, point.Y);

    /// <summary>The straight line through (xMin, yMin) and (xMax, yMax) at x.</summary>
    public static float FXLinear(float x, float xMin, float xMax, float yMin, float yMax, bool clampBetweenAreaOfY)
    {
        // With x from 0 to 10 and y from 100 to 200, x = 5 gives 150. Equal xMin and xMax divide
        // by zero and do not give a usable number, so callers must keep them apart.
        float y = (x - xMin) * ((yMax - yMin) / (xMax - xMin)) + yMin;
        // A falling line has yMin above yMax, and Math.Clamp throws when its bounds are reversed,
        // hence Min and Max. Without clamping the line continues beyond both points.
        return clampBetweenAreaOfY ? Math.Clamp(y, Math.Min(yMin, yMax), Math.Max(yMin, yMax)) : y;
    }

    public static Vector2 PolarToCart(float radians, float length) =>
        new(MathF.Cos(radians) * length, MathF.Sin(radians) * length);

    /// <summary>
    /// Takes degrees, unlike PolarToCart, which takes radians.
    /// </summary>
    public static Vector3 PolarToCartVec3(float degrees, float length) =>
        Vector2ToVector3(PolarToCart(degrees * 0.017453292f, length));

    /// <summary>A rotation about the vertical axis, clockwise as seen from above.</summary>
    public static Quaternion Yaw(float degrees) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(degrees));

    public static Vector3 TurnOnGround(Vector3 vector, float degrees) => Vector3.Transform(vector, Yaw(degrees));

    /// <summary>
    /// Height is ignored, and a point exactly on the circle is outside. Comparing squares saves the
    /// square root.
    /// </summary>
    public static bool In2dCircle(Vector3 point, Vector3 circleCenter, float radius) =>
        Vector2.DistanceSquared(Vector3ToVector2(point), Vector3ToVector2(circleCenter)) < radius * radius;

    /// <summary>
    /// Expects degrees from 0 up to 360. The last arm takes the sector around 0 but also whatever
    /// lies outside that range, so -90 gives Up, not Left; normalise the angle first.
    /// </summary>
    public static Enums.Direction GetEightDirectionFromAngle(float angle) =>
        angle switch
        {
            >= 22.5f and < 67.5f => Enums.Direction.UpRight,
            >= 67.5f and < 112.5f => Enums.Direction.Right,
            >= 112.5f and < 157.5f => Enums.Direction.DownRight,
            >= 157.5f and < 202.5f => Enums.Direction.Down,
            >= 202.5f and < 247.5f => Enums.Direction.DownLeft,
            >= 247.5f and < 292.5f => Enums.Direction.Left,
            >= 292.5f and < 337.5f => Enums.Direction.UpLeft,
            _ => Enums.Direction.Up,
        };

    /// <summary>The left and right sectors are slightly wider than up and down.</summary>
    public static Enums.Direction GetFourDirectionFromAngle(float angle) =>
        angle switch
        {
            >= 40 and < 140 => Enums.Direction.Right,
            >= 140 and < 220 => Enums.Direction.Down,
            >= 220 and < 320 => Enums.Direction.Left,
            _ => Enums.Direction.Up,
        };

    /// <summary>The ground vector of a direction; diagonals are not normalised.</summary>
    public static Vector3 DirectionToVector(Enums.Direction direction) =>
        direction switch
        {
            Enums.Direction.Up => new(0, 0, 1),
            Enums.Direction.UpRight => new(1, 0, 1),
            Enums.Direction.Right => new(1, 0, 0),
            Enums.Direction.DownRight => new(1, 0, -1),
            Enums.Direction.Down => new(0, 0, -1),
            Enums.Direction.DownLeft => new(-1, 0, -1),
            Enums.Direction.Left => new(-1, 0, 0),
            _ => new(-1, 0, 1),
        };

    /// <summary>
    /// NaN compares unequal even to itself, so == cannot find it. Infinite components are not
    /// reported.
    /// </summary>
    public static bool IsVectorNaN(Vector3 vector) =>
        float.IsNaN(vector.X) || float.IsNaN(vector.Y) || float.IsNaN(vector.Z);

    [PublicAPI]
    public static Vector3? GetCenterPoint(SceneObject[]? objects)
    {
        // Also keeps the division below from meeting a zero length.
        if (objects is null or [])
            return null;

        var sum = Vector3.Zero;
        foreach (var sceneObject in objects)
            sum += sceneObject.Position;
        // The mean of the positions, not the middle of their extent: x values 0, 0 and 9 give 3.
        return sum / objects.Length;
    }
}
