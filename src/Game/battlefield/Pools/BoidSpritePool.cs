namespace Marchwyn.Battlefield;

/// <summary>The frames of all units.</summary>
public sealed partial class BoidSpritePool : Component
{
    private readonly Dictionary<(string, BoidSpriteType), Sprite[]> tables = [];

    public static BoidSpritePool Instance { get; private set; }

    /// <summary>The frames themselves, shared by all units of the kind.</summary>
    public void GetAnimationSprite(Boid.BoidType boidType, BoidSpriteType boidSpriteType, out Sprite[] table)
    {
        string unit = boidType switch
        {
            Boid.BoidType.Catapult => "catapult",
            Boid.BoidType.Dragon => "dragon",
            Boid.BoidType.GoldenGoat => "goldenGoat",
            _ => "soldier",
        };
        if (!tables.TryGetValue((unit, boidSpriteType), out table!))
            tables[(unit, boidSpriteType)] = table =
                [.. World.Current.Sprites.Frames(unit, PuppetAnimations.Actions[(int)boidSpriteType])];
    }

    protected override void Created() => Instance = this;
}
