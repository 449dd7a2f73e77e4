namespace Marchwyn.Network;

using Marchwyn.Engine.Objects;

public sealed partial class NetworkController : Component
{
    /// <summary>The arenas; a name is also that of the level's scene.</summary>
    public enum PlayScene
    {
        Level_01_VolcanoIsland,
        Level_02_MagicForest,
        Level_03_ThunderIsland,
        SwarmPrototype_scene,
    }
}
