/*
 * Declares the enums for a season's outcome, a league's phase and a player's movement; ShowLadder
 * passes the outcome to the popup.
 */
namespace Marchwyn.Profile;

using Marchwyn.Engine.Objects;

public sealed partial class LeagueDataController : Component
{
    public enum LeagueFinishedState
    {
        Promotion,
        Degradation,
        Stay,

        /// <summary>The player has won, and there is no further island.</summary>
        Victory,
    }

    /// <summary>
    /// GetCurrentLeaguePhase gives Playing while the league runs, else Joining below 6 rows and
    /// Ended from 6 on.
    /// </summary>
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
