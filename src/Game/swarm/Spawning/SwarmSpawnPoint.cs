namespace Marchwyn.SwarmLogic;

/// <summary>
/// What a spawn point is meant for. Armies choose their points by distance alone, so nothing reads it yet.
/// </summary>
public sealed class SwarmSpawnPoint : Component
{
    public enum ControlType
    {
        None = 0,
        Player = 1,
        AI = 2,
        TerrorGoat = 1,
    }

    [PublicAPI]
    public ControlType CurrentControlType { get; set; }

    [PublicAPI]
    public int BoidCount { get; set; }
}
