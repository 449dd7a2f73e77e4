namespace Marchwyn.Engine.Rendering.Puppets;

/// <summary>The animations that a unit can be asked for.</summary>
public static class PuppetAnimations
{
    public static readonly IReadOnlyList<string> Actions =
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

    /// <summary>What a standing soldier does to pass the time.</summary>
    public static readonly IReadOnlyList<string> IdleVariants =
    [
        "idle",
        "idleTapFoot",
        "idlePunchAir",
        "idleShowMuscles",
        "idleBeatChest",
        "idleShout",
    ];

    public static readonly IReadOnlySet<string> All = Actions.Concat(IdleVariants).ToHashSet();

    /// <summary>What to play when a puppet lacks an animation; in the end everything comes to "idle".</summary>
    public static string Nearest(string name) =>
        name switch
        {
            "runningVerticallyUp" => "runningUp",
            "runningVerticallyDown" => "runningDown",
            "runningUp" or "runningDown" => "running",
            "attackUp" or "attackDown" or "rangeAttack" => "attack",
            _ when All.Contains(name) && name != "idle" => "idle",
            _ => throw new ArgumentException($"there is no animation \"{name}\" for units"),
        };
}
