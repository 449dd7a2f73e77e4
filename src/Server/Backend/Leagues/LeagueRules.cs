namespace Marchwyn.Server.Backend.Leagues;

using Marchwyn.Server.Backend.Data;

/// <summary>Stages 1 to 9 are the leagues "1-1" to "3-3". Stage 0 is the game's own league against bots.</summary>
internal static class LeagueRules
{
    public const int FirstStage = 1;
    public const int TopStage = 9;

    /// <summary>Has won the top league, and plays on in it until he takes prestige.</summary>
    public const int ChampionStage = 10;

    public static string GetName(int stage) => $"{(stage + 2) / 3}-{(stage - 1) % 3 + 1}";

    /// <summary>How many of a table rise and step down, as a player of this stage sees it.</summary>
    public static (int Advance, int StepDown) GetZones(int stage) =>
        stage switch
        {
            FirstStage => (3, 0),
            ChampionStage => (0, 0),
            _ => (3, 2),
        };

    public static Outcome GetOutcome(int stage, long score, int position, int rows)
    {
        var (advance, stepDown) = GetZones(stage);
        return score == 0 ? Outcome.Stays
            : position <= advance ? Outcome.Advances
            : position > rows - stepDown ? Outcome.StepsDown
            : Outcome.Stays;
    }
}
