/*
 * Turns the swarm's centre smoothly towards its walking direction. SetRotation stores a target and
 * a speed and switches turning on; each call of Turn then goes part of the way, and switches it
 * off once the rest is below CloseEnough, in degrees. Calling SetRotation midway just replaces
 * target and speed.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmController
{
    private const float CloseEnough = 0.5f;

    private bool isRotationActive;
    private Quaternion targetQuaternion = Quaternion.Identity;
    private float targetQuaternionSpeed;

    /// <summary>Turns the drawn heading towards where the swarm walks; the more soldiers, the longer it takes.</summary>
    public void SetRotation()
    {
        // Without a direction Atan2(0, 0) gives 0, and a standing swarm would turn to face +Z.
        if (SwarmDirection.Length() <= 0.001f)
            return;
        targetQuaternion = Quaternion.CreateFromAxisAngle(
            Vector3.UnitY,
            MathF.Atan2(SwarmDirection.X, SwarmDirection.Z)
        );
        isRotationActive = true;
        targetQuaternionSpeed = RotationSpeedOf(boidCount);
    }

    public Quaternion GetCurrentRotation() => SwarmCenterGo.Rotation;

    private void Turn()
    {
        if (!isRotationActive)
            return;
        // Goes a share of the remaining way, about 10% for a step of 0.02 s at speed 5, so it
        // slows down near the target; the cap keeps it from overshooting.
        var turned = Quaternion.Lerp(
            SwarmCenterGo.Rotation,
            targetQuaternion,
            Math.Min(Time.Step * targetQuaternionSpeed, 1)
        );
        // A quaternion and its negative are the same rotation, hence Abs; a value rounded above 1
        // would make Acos return NaN, and the check below would fail.
        float cosine = Math.Min(Math.Abs(Quaternion.Dot(turned, targetQuaternion)), 1);
        if (float.RadiansToDegrees(2 * MathF.Acos(cosine)) < CloseEnough)
            isRotationActive = false;
        SwarmCenterGo.LocalRotation = turned;
        if (IsVisible)
            SwarmBottom.SetSwarmBottomRotation(SwarmCenterGo.LocalAngles);
    }

    private static float RotationSpeedOf(int boidCount)
    {
        var balancing = Balancing.Instance;
        // The first arm that fits wins: 19 soldiers take RotationSpeedTill20, 20 take
        // RotationSpeedTill40.
        return boidCount switch
        {
            < 20 => balancing.RotationSpeedTill20,
            < 40 => balancing.RotationSpeedTill40,
            < 80 => balancing.RotationSpeedTill80,
            < 120 => balancing.RotationSpeedTill120,
            < 200 => balancing.RotationSpeedTill200,
            < 300 => balancing.RotationSpeedTill300,
            < 400 => balancing.RotationSpeedTill400,
            < 500 => balancing.RotationSpeedTill500,
            _ => balancing.RotationSpeedOver500,
        };
    }
}
