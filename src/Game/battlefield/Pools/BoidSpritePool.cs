namespace Marchwyn.Battlefield;

/// <summary>The animation frames of all units. Soldiers have several faces, so that a swarm looks varied.</summary>
public sealed class BoidSpritePool : Component
{
    public enum IdleSpriteType
    {
        Idle,
        Tapping,
        Punch,
        Muscle,
        Gorilla,
        HuHaa,
    }

    /// <summary>The soldier's idle animations, in the order of <see cref="IdleSpriteType"/>.</summary>
    public static readonly IReadOnlyList<string> IdleNames =
    [
        "idle",
        "idleTapFoot",
        "idlePunchAir",
        "idleShowMuscles",
        "idleBeatChest",
        "idleShout",
    ];

    private readonly Dictionary<string, BoidSpriteObject> spriteSets = [];
    private readonly Sprite[]?[] idleSprites = new Sprite[]?[IdleNames.Count];

    public static BoidSpritePool Instance { get; private set; }

    /// <summary>The puppets that soldiers alternate between.</summary>
    public List<string> Soldiers { get; set; } = ["soldier"];

    /// <summary>The same in the colours of the local player's army; empty if it has none of its own.</summary>
    public List<string> OwnSoldiers { get; set; } = [];
    public string Dragon { get; set; } = "dragon";
    public string OwnDragon { get; set; } = "dragonOwn";
    public string Catapult { get; set; } = "catapult";
    public string OwnCatapult { get; set; } = "catapultOwn";
    public string GoldenGoat { get; set; } = "goldenGoat";

    /// <summary>The array is shared by all units of that type and face.</summary>
    public void GetAnimationSprite(
        Boid.BoidType boidType,
        BoidSpriteType boidSpriteType,
        out Sprite[] table,
        int face = 0,
        bool isOwn = false
    ) =>
        table = GetSpriteSet(
                boidType switch
                {
                    Boid.BoidType.Catapult => isOwn ? OwnCatapult : Catapult,
                    Boid.BoidType.Dragon => isOwn ? OwnDragon : Dragon,
                    Boid.BoidType.GoldenGoat => GoldenGoat,
                    _ when isOwn && OwnSoldiers.Count > 0 => OwnSoldiers[face % OwnSoldiers.Count],
                    _ => Soldiers[face % Soldiers.Count],
                }
            )
            .GetBoidAnimationSprites(boidSpriteType);

    /// <summary>The frames of a standing soldier's idle animation.</summary>
    public void GetIdleSprites(IdleSpriteType idleSpriteType, out Sprite[] table)
    {
        int index = Enum.IsDefined(idleSpriteType) ? (int)idleSpriteType : 0;
        table = idleSprites[index] ??= [.. World.Current.Sprites.Frames(Soldiers[0], IdleNames[index])];
    }

    protected override void Created() => Instance = this;

    private BoidSpriteObject GetSpriteSet(string puppet) =>
        spriteSets.TryGetValue(puppet, out var spriteSet)
            ? spriteSet
            : spriteSets[puppet] = new BoidSpriteObject(puppet);
}
