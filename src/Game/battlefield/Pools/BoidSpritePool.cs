namespace Marchwyn.Battlefield;

/// <summary>The frames of all units.</summary>
public sealed partial class BoidSpritePool : Component
{
    public static BoidSpritePool Instance { get; private set; }

    /// <summary>The frames themselves, shared by all units of the kind.</summary>
    public void GetAnimationSprite(Boid.BoidType boidType, BoidSpriteType boidSpriteType, out Sprite[] table) => table = [];

    protected override void Created() => Instance = this;
}
