namespace Marchwyn.Profile;

using Marchwyn.Engine.Objects;

public sealed partial class LeagueDataController : Component
{
    public enum LeagueFinishedState
    {
        Promotion,
        Degradation,
        Stay,
    }

    public enum Phase
    {
        NotActive,
        Joining,
        Prewarm,
        Playing,
        Ended,
        RunningWithoutTeam,
    }

    public enum LeaguePlayerState
    {
        None,
        LevelUp,
        Stay,
    }
}
