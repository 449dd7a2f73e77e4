namespace Marchwyn.UI;

/// <summary>Lists what the player did in the match that has just ended.</summary>
public sealed class UIMatchStatistics : Component
{
    /// <summary>The template of a line.</summary>
    public Template Row { get; set; }

    protected override void Enabled()
    {
        var match = GameController.Instance;
        Add("icons/crown", "MatchResult.Rank", match.CurrentRank);
        Add("icons/skull", "MatchResult.Kills", match.Kills);
        Add("icons/league", "MatchResult.Conquests", match.ConqueredCamps + match.ConqueredRunestone + match.ConqueredTreasures + match.ConqueredBuffs);
        Add("icons/currencyIcon_Points", "MatchResult.Points", (int)match.LeaguePointsToAddToUser);
    }

    private void Add(string icon, string term, int value) =>
        Row.Create<UIStatisticsRow>(parent: Object).Show(icon, term, value.ToString("N0", GameController.CultureInfo));
}
