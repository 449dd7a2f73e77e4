namespace Marchwyn.Battlefield;

/// <summary>The frames of one look of a unit, for all its animations.</summary>
public sealed class BoidSpriteObject
{
    private static readonly string[] Names =
    [
        "idle",
        "attack",
        "attackUp",
        "attackDown",
        "collect",
        "death",
        "rangeAttack",
        "running",
        "runningUp",
        "runningDown",
        "runningVerticallyUp",
        "runningVerticallyDown",
    ];

    private readonly Sprite[][] sprites = new Sprite[Names.Length][];

    public BoidSpriteObject(string figure)
    {
        for (int i = 0; i < Names.Length; i++)
            sprites[i] = [.. World.Current.Sprites.Frames(figure, Names[i])];
    }

    public Sprite[] GetBoidAnimationSprites(BoidSpriteType type) =>
        (int)type >= 0 && (int)type < sprites.Length ? sprites[(int)type] : sprites[0];
}
