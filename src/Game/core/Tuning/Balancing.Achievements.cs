/*
 * Supplies default achievement thresholds as lists that rise from the lowest step to the highest.
 * Their lengths differ, with two steps for invites and four for distance, so a reader has to take
 * the count from the list itself.
 */
namespace Marchwyn.Core;

/// <summary>Achievement thresholds.</summary>
public sealed partial class Balancing
{
    public List<int> InviteCountsForAchievement { get; set; } = [4, 8];
    public List<int> GoldCountsForAchievement { get; set; } = [5000, 10000, 50000];
    public List<int> SkillCardCountsForAchievement { get; set; } = [10, 50, 1000];
    public List<int> LiveMissionWonCountsForAchievement { get; set; } = [1, 10, 20];
    public List<int> EnemiesAnnihilatedCountsForAchievement { get; set; } = [500, 1000];
    public List<int> TotalDistanceWalkedKmForAchievement { get; set; } = [5, 10, 20, 100];
    public List<int> BurnedCaloriesCountsForAchievement { get; set; } = [500, 1000, 2500, 5000];
    public int KcalBurnedPerHour { get; set; } = 120;
}
