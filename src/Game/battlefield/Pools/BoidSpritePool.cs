namespace Marchwyn.Battlefield;

/// <summary>The frames of all units. Soldiers have several faces, so that a crowd isn't made of twins.</summary>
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

    private static readonly string[] IdleNames =
    [
        "idle",
        "idleTapFoot",
        "idlePunchAir",
        "idleShowMuscles",
        "idleBeatChest",
        "idleShout",
    ];

    private readonly Dictionary<string, BoidSpriteObject> looks = [];
    private readonly Sprite[]?[] idleSprites = new Sprite[]?[IdleNames.Length];

    public static BoidSpritePool Instance { get; private set; }

    /// <summary>The figures that soldiers take turns in.</summary>
    public List<string> Soldiers { get; set; } = ["soldier"];
    public string Dragon { get; set; } = "dragon";
    public string GoldenGoat { get; set; } = "goldenGoat";
    public string Catapult { get; set; } = "catapult";

    /// <summary>The frames themselves, shared by all units of the kind and face.</summary>
    public void GetAnimationSprite(
        Boid.BoidType boidType,
        BoidSpriteType boidSpriteType,
        out Sprite[] table,
        int face = 0
    ) =>
        table = LookOf(
                boidType switch
                {
                    Boid.BoidType.Catapult => Catapult,
                    Boid.BoidType.Dragon => Dragon,
                    Boid.BoidType.GoldenGoat => GoldenGoat,
                    _ => Soldiers[face % Soldiers.Count],
                }
            )
            .GetBoidAnimationSprites(boidSpriteType);

    /// <summary>How a standing soldier passes the time.</summary>
    public void GetIdleSprites(IdleSpriteType idleSpriteType, out Sprite[] table)
    {
        int index = Enum.IsDefined(idleSpriteType) ? (int)idleSpriteType : 0;
        table = idleSprites[index] ??= [.. World.Current.Sprites.Frames(Soldiers[0], IdleNames[index])];
    }

    protected override void Created() => Instance = this;

    private BoidSpriteObject LookOf(string figure) =>
        looks.TryGetValue(figure, out var look) ? look : looks[figure] = new BoidSpriteObject(figure);
}
