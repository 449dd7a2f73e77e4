namespace Marchwyn.SwarmLogic;

/// <summary>What catapults throw and dragons breathe.</summary>
public sealed partial class Boid
{
    /// <summary>Where a catapult that looks right lets go.</summary>
    private static readonly Vector3 ThrowingHand = new(-3.39f, 8.58f, 8.07f);

    /// <summary>A dragon's breath, and where it comes out when he looks up, right, down and left.</summary>
    public SceneObject? SpecialFx { get; set; }
    public List<SceneObject> FxHelpers { get; set; } = [];

    public void LaunchFireball()
    {
        if (
            !FXPool.Instance.Exists() || FXPool.Instance.GetPooledObject(FXPool.PoolType.FireballUp) is not { } fireball
        )
            return;
        bool isLeft = MovementDirection >= Enums.Direction.Down;
        fireball.LocalScale = Vector3.One;
        fireball.Position = Object.Position + (isLeft ? ThrowingHand with { X = -ThrowingHand.X } : ThrowingHand);
        fireball.Rotation = Angles.ToRotation(new Vector3(0, isLeft ? 270 : 90, 0));
        fireball.SetActive(true);
    }

    private void PointBreath()
    {
        if (CurrentBoidType != BoidType.Dragon || !SpecialFx.Exists() || FxHelpers.Count < 4)
            return;
        int side = (int)MovementDirection / 90;
        SpecialFx.SetParent(FxHelpers[side], keepWorldPose: false);
        SpecialFx.LocalPosition = Vector3.Zero;
        SpecialFx.LocalAngles = new Vector3(0, side is 1 or 2 ? 180 : 0, 0);
    }
}
