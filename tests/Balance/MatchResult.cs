namespace Marchwyn.Tests.Balance;

using Marchwyn.LiveMission;
using Marchwyn.SwarmLogic;
using Marchwyn.Tests.Month;

internal enum Winner
{
    Nobody,
    Player,
    Bot,
}

internal sealed record MissionResult(LiveMissionType Type, Winner Winner, double Seconds);

/// <summary>What was measured in a match. Times are seconds since its start; null stands for never.</summary>
internal sealed record MatchResult(MatchSetup Setup)
{
    public List<MissionResult> Missions { get; init; } = [];

    public double? FirstDefeat { get; set; }

    /// <summary>When the player first had a weaker army on his screen.</summary>
    public double? WeakerArmySeen { get; set; }

    /// <summary>The enemy soldiers that the player's fights and skills took.</summary>
    public int SoldiersTaken { get; set; }

    /// <summary>The player's average number of soldiers, and the bots'.</summary>
    public double AverageSize { get; set; }
    public double AverageBotSize { get; set; }

    /// <summary>What beat the player.</summary>
    public List<SwarmController.HitByType> Defeats { get; init; } = [];

    /// <summary>The defeats of the average bot.</summary>
    public double BotDefeats { get; set; }

    /// <summary>How often another army became the largest.</summary>
    public int LeaderChanges { get; set; }

    public List<Giant> Giants { get; init; } = [];

    public double Seconds { get; set; }

    /// <summary>What the player gets out of it.</summary>
    public MatchEarnings Earnings { get; set; } = new(0, 0, 0, 0, 0);

    /// <summary>The armies that compared their skills.</summary>
    public List<Contender> Contenders { get; set; } = [];

    public int CountWins() => Missions.Count(static mission => mission.Winner == Winner.Player);
}
