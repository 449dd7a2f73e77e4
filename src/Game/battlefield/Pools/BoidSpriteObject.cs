/*
 * Loads a puppet's frames for all listed animations when constructed, then hands out the stored
 * arrays themselves, so callers share them and must not change them.
 */
namespace Marchwyn.Battlefield;

/// <summary>The frames of all animations of one puppet.</summary>
public sealed class BoidSpriteObject
{
    /// <summary>
    /// Must keep the order of BoidSpriteType, whose values index it: RunningVerticalUp is 10 and
    /// finds runningVerticallyUp.
    /// </summary>
    private static readonly string[] AnimationNames =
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

    private readonly Sprite[][] sprites = new Sprite[AnimationNames.Length][];

    public BoidSpriteObject(string puppet)
    {
        for (int i = 0; i < AnimationNames.Length; i++)
            sprites[i] = [.. World.Current.Sprites.Frames(puppet, AnimationNames[i])];
    }

    /// <summary>The name under which content/units/animations.xml lists the animation.</summary>
    public static string AnimationName(BoidSpriteType type) => AnimationNames[(int)type];

    /// <summary>
    /// A value outside the enum falls back to index 0, the idle frames.
    /// </summary>
    public Sprite[] GetBoidAnimationSprites(BoidSpriteType type) =>
        (int)type >= 0 && (int)type < sprites.Length ? sprites[(int)type] : sprites[0];
}
