namespace Marchwyn.Core;

/// <summary>
/// The scenes that the game loads by name. Arenas are named by <see cref="NetworkController.PlayScene"/>.
/// </summary>
public static class SceneNames
{
    public const string Start = "Start";
    public const string Additional = "Additional";
    public const string Pools = "InGamePools_Scene";
    public const string Dialog = "ZurazDialog_Scene";
    public const string GameUI = "GameUI_Scene";
    public const string MatchResult = "MatchResult_Scene";
    public const string Tutorial = "Tutorial";

    /// <summary>The level that stands in for an arena outside a match.</summary>
    public const string Empty = "Empty";
}
