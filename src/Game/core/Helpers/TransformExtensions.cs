namespace Marchwyn.Core;

/// <summary>Turns flat things in the x-y plane.</summary>
public static class TransformExtensions
{
    /// <summary>Points the object's own x axis at the target.</summary>
    public static void LookAt2D(this SceneObject thing, Vector3 target) => Turn(thing, AngleFrom(thing, target) - 180);

    public static void LookAt2D(this SceneObject thing, SceneObject target) => LookAt2D(thing, target.Position);

    public static void LookAwayFrom2D(this SceneObject thing, Vector3 target) => Turn(thing, AngleFrom(thing, target));

    public static void LookAwayFrom2D(this SceneObject thing, SceneObject target) =>
        LookAwayFrom2D(thing, target.Position);

    private static float AngleFrom(SceneObject thing, Vector3 target) =>
        float.RadiansToDegrees(MathF.Atan2(thing.Position.Y - target.Y, thing.Position.X - target.X));

    private static void Turn(SceneObject thing, float degrees) =>
        thing.Rotation = Angles.ToRotation(new Vector3(0, 0, degrees));
}
