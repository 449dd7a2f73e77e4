namespace Marchwyn.Network;

using Marchwyn.Engine.Content;
using static Marchwyn.Network.NetworkController;

/// <summary>Which island and which decoration belong to a league stage.</summary>
public static class Arenas
{
    private static IEnumerable<int> Stages => Enumerable.Range(0, LeagueDataController.MaxStage + 1);

    /// <summary>The names of the islands on which the leagues play.</summary>
    public static IEnumerable<string> LeagueArenas => Stages.Select(static stage => $"{ForStage(stage)}").Distinct();

    public static PlayScene ForStage(int stage) =>
        stage switch
        {
            <= 3 => PlayScene.Level_02_MagicForest,
            <= 6 => PlayScene.Level_01_VolcanoIsland,
            _ => PlayScene.Level_03_ThunderIsland,
        };

    /// <summary>Of the stages that play on the island, the nearest to another one.</summary>
    public static int? FindStage(string arena, int nearest) =>
        Stages
            .Where(stage => $"{ForStage(stage)}" == arena)
            .Select(static stage => (int?)stage)
            .MinBy(stage => Math.Abs((long)(stage - nearest)!));

    public static string GetAssetScene(int stage) => $"ArenaAssets_{stage}";

    /// <summary>Throws if the content lacks an arena or a decoration that a player can reach.</summary>
    public static void Validate(ContentLibrary content)
    {
        foreach (string arena in LeagueArenas.Append(SceneNames.Tutorial))
        {
            if (!content.HasArena(arena))
                throw new ContentException($"content/arenas/{arena}.xml is missing, expected an arena");
        }
        foreach (string scene in Stages.Select(GetAssetScene))
        {
            if (!content.HasScene(scene))
                throw new ContentException($"content/scenes/{scene}.xml is missing, expected a stage's decoration");
        }
    }
}
