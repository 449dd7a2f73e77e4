namespace Marchwyn.Network;

using Marchwyn.Engine.Content;
using static Marchwyn.Network.NetworkController;

/// <summary>
/// The arenas that are not built yet, and the ones played in their place. Any other missing arena is an error.
/// </summary>
public static class ArenaStandIns
{
    /// <summary>An entry is removed when its arena is added to content/arenas.</summary>
    public static IReadOnlyDictionary<PlayScene, PlayScene> All { get; } =
        new Dictionary<PlayScene, PlayScene>
        {
            [PlayScene.Level_01_VolcanoIsland] = PlayScene.Level_02_MagicForest,
            [PlayScene.Level_03_ThunderIsland] = PlayScene.Level_02_MagicForest,
        }.AsReadOnly();

    /// <summary>The arena to load for the wanted one.</summary>
    public static PlayScene Resolve(PlayScene wanted)
    {
        if (All.TryGetValue(wanted, out var arena))
            Log.Info($"the arena {wanted} is not built yet, {arena} stands in for it");
        else
            arena = wanted;
        return World.Current.Content.HasArena(arena.ToString())
            ? arena
            : throw new ContentException(
                $"content/arenas/{arena}.xml is missing, expected an arena or a stand-in for it"
            );
    }
}
