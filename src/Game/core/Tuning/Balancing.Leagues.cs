/*
 * Holds the tuning values for leagues, invite rewards and a competition. A tuning file overwrites
 * them by property name, so after a rename the bundled file's old key counts as a mistake. Ranks
 * reach their rubies through GetLeagueRankReward, which pays 0 beyond the end of the list.
 */
namespace Marchwyn.Core;

public sealed partial class Balancing
{
    /// <summary>
    /// 259200 seconds are 3 days.
    /// </summary>
    public int BotLeagueDurationInSec { get; set; } = 259200;
    public int LeagueDataRefreshTimeInSeconds { get; set; } = 60;

    /// <summary>In globes.</summary>
    public int LeagueFinishedManaReward { get; set; } = 3;

    /// <summary>Rubies for the first ranks.</summary>
    public List<int> LeagueRankRewards { get; set; } = [3, 2, 1];
    public int LeaguePointsForMatchWin { get; set; } = 50;
    public int LeaguePointsForMatchParticipation { get; set; } = 10;

    public int LeagueInviteCardCheckingLockedInMinutes { get; set; } = 60;
    /// <summary>
    /// ParseConfigJSON clears and refills this list, so these rows last only until the backend's
    /// settings bring an invite_rewards array.
    /// </summary>
    public List<Reward> LeagueInviteRewards { get; set; } =
    [
        new(RewardType.Gold, 100, ""),
        new(RewardType.Gold, 500, ""),
        new(RewardType.Gold, 750, ""),
        new(RewardType.Gold, 1000, ""),
        new(RewardType.Rubies, 1, ""),
        new(RewardType.Rubies, 5, ""),
        new(RewardType.Rubies, 10, ""),
        new(RewardType.Rubies, 15, ""),
    ];

    // a competition: the statistic that counts, its target, and its period
    public PlayerStatsType CompetitionType { get; set; } = PlayerStatsType.None;
    public uint CompetitionTarget { get; set; } = 1;
    public int CompetitionStartUnixTimestamp { get; set; }
    public int CompetitionEndUnixTimestamp { get; set; }
}
