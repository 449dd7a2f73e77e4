/*
 * Turns an object about the z axis only, towards or away from a point. The public methods get a
 * direction from AngleFrom, which ignores z, and pass it to SetAngle.
 */
namespace Marchwyn.Core;

/// <summary>Rotates 2D objects in the x-y plane.</summary>
public static class TransformExtensions
{
    /// <summary>Points the object's own x axis at the target.</summary>
    public static void LookAt2D(this SceneObject sceneObject, Vector3 target) =>
        SetAngle(sceneObject, AngleFrom(sceneObject, target) - 180);

    [PublicAPI]
    public static void LookAt2D(this SceneObject sceneObject, SceneObject target) =>
        LookAt2D(sceneObject, target.Position);

    public static void LookAwayFrom2D(this SceneObject sceneObject, Vector3 target) =>
        SetAngle(sceneObject, AngleFrom(sceneObject, target));

    [PublicAPI]
    public static void LookAwayFrom2D(this SceneObject sceneObject, SceneObject target) =>
        LookAwayFrom2D(sceneObject, target.Position);

    /// <summary>
    /// The direction from target to object in degrees. Object (0, 0) and target (1, 0) give
    /// Atan2(0, -1) = 180; looking at the target subtracts 180 and gives 0.
    /// </summary>
    private static float AngleFrom(SceneObject sceneObject, Vector3 target) =>
        float.RadiansToDegrees(MathF.Atan2(sceneObject.Position.Y - target.Y, sceneObject.Position.X - target.X));

    /// <summary>
    /// Replaces the whole rotation, so an earlier tilt about x or y is lost.
    /// </summary>
    private static void SetAngle(SceneObject sceneObject, float degrees) =>
        sceneObject.Rotation = Angles.ToRotation(new Vector3(0, 0, degrees));
}
