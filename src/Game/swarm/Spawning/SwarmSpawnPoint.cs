namespace Marchwyn.SwarmLogic;

public sealed class SwarmSpawnPoint : Component
{
    public enum ControlType
    {
        None = 0,
        Player = 1,
        AI = 2,
        TerrorGoat = 1,
    }

    public ControlType CurrentControlType { get; set; }
    public int BoidCount { get; set; }
}
