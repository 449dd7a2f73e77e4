namespace Marchwyn.Core;

/// <summary>
/// The most points that a player can have earned in a match. In 300 matches against bots, the best never had more than two
/// thirds of this.
/// </summary>
internal static class PossibleScore
{
    private const int HeadStartSeconds = 120;
    private const int SoldiersPerSecond = 10;
    private const int SecondsPerKill = 10;

    /// <summary>A player goes home after his last mission.</summary>
    private static int LongestMatchSeconds =>
        LiveMissionController.MissionsPerMatch
        * (
            Balancing.Instance.LiveMissionDelayBetweenMissions
            + Balancing.Instance.LiveMissionData.Select(static data => data.DurationInSeconds).DefaultIfEmpty().Max()
        );

    public static uint After(int seconds)
    {
        var balancing = Balancing.Instance;
        seconds = HeadStartSeconds + Math.Clamp(seconds, 0, LongestMatchSeconds);
        float score = seconds * (SoldiersPerSecond + ((float)balancing.PointsPerKill / SecondsPerKill));
        int wins = LiveMissionController.MissionsPerMatch * balancing.LeaguePointsForMatchWin;
        return (uint)(wins + (score * balancing.ScoreToPointsFactor));
    }
}
