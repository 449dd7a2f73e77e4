namespace Marchwyn.Core;

using System.ComponentModel.DataAnnotations;

public sealed partial class Balancing
{
    /// <summary>One row for each strength.</summary>
    [MinLength(1)]
    public BotDifficulty[] BotDifficulties { get; set; } = [];

    /// <summary>The bot strengths that a player meets, by player level.</summary>
    [MinLength(1)]
    public PlayerLevel[] PlayerLevels { get; set; } = [];

    /// <summary>Debug builds show a bot's AI state beside its name.</summary>
    public bool ShowAiStrategyInEditor { get; set; } = true;
    public bool EqualStrongAiSwarmsIgnoreEachOther { get; set; } = true;

    /// <summary>The bots' cards for each live mission.</summary>
    public List<LiveMissionAiSkillCardSet> LiveMissionAiSkillCardSets { get; set; } = [];

    // dynamic difficulty: the players' lead at which bots get stronger, and the deficit at which they get weaker
    public bool UseDynamicAiDifficulty { get; set; } = true;
    public AiDirector.BalanceMode AiBalanceMode { get; set; } = AiDirector.BalanceMode.Kills;
    public int HumanTeamScoreDeficitToNerfAi { get; set; } = 2500;
    public int HumanTeamScoreLeadToBuffAi { get; set; } = 2000;
    public int HumanTeamKillDeficitToNerfAi { get; set; } = 15;
    public int HumanTeamKillLeadToBuffAi { get; set; } = 10;
    public float AiDirectorFirstTickDelay { get; set; } = 20;
    public float AiDirectorTickInSeconds { get; set; } = 10;
}
