namespace Marchwyn.SwarmLogic;

/// <summary>Turns a swarm's drawn heading towards its direction; the more soldiers, the slower.</summary>
internal sealed class SwarmHeading
{
    private const float ToleranceDegrees = 0.5f;

    private bool isRotationActive;
    private Quaternion targetQuaternion = Quaternion.Identity;
    private float targetQuaternionSpeed;

    public bool IsTurning => isRotationActive;

    public static Quaternion LookAlong(Vector3 direction) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(direction.X, direction.Z));

    public void Aim(Vector3 direction, int boidCount)
    {
        if (direction.Length() <= 0.001f)
            return;
        targetQuaternion = LookAlong(direction);
        isRotationActive = true;
        targetQuaternionSpeed = GetRotationSpeed(boidCount);
    }

    /// <summary>The rotation one fixed step later.</summary>
    public Quaternion Step(Quaternion rotation)
    {
        var turned = Quaternion.Lerp(rotation, targetQuaternion, Math.Min(Time.Step * targetQuaternionSpeed, 1));
        float cosine = Math.Min(Math.Abs(Quaternion.Dot(turned, targetQuaternion)), 1);
        if (float.RadiansToDegrees(2 * MathF.Acos(cosine)) < ToleranceDegrees)
            isRotationActive = false;
        return turned;
    }

    private static float GetRotationSpeed(int boidCount)
    {
        var balancing = Balancing.Instance;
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
