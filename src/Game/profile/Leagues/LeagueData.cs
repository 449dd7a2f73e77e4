/*
 * Carries a running flag and a remaining time, neither derived from the other.
 */
namespace Marchwyn.Profile;

public sealed class LeagueData
{
    public bool IsRunning { get; set; }
    public TimeSpan TimeLeft { get; set; }
}
