/*
 * Enabling starts a routine that creates the rows from a template, each handing its icon, label
 * and number to UIStatisticsRow. With the two delays, the rows appear after about 0.35, 0.53, 0.71
 * and 0.89 seconds.
 */
namespace Marchwyn.UI;

/// <summary>Lists the player's statistics of the last match, one row after another.</summary>
public sealed class UIMatchStatistics : Component
{
    private const float FirstRowDelaySeconds = 0.35f;
    private const float RowIntervalSeconds = 0.18f;

    /// <summary>The template of a row.</summary>
    public Template Row { get; set; }

    protected override void Enabled() => StartRoutine(ShowRows());

    private IEnumerator<Wait> ShowRows()
    {
        var match = GameController.Instance;
        // Two camps, one runestone, no treasures and three buffs count as 6.
        int conquests =
            match.ConqueredCamps + match.ConqueredRunestone + match.ConqueredTreasures + match.ConqueredBuffs;
        yield return Wait.Seconds(FirstRowDelaySeconds);
        // The array is built once, after the first delay. The cast cuts off a fraction of the
        // points, so 12.7 shows as 12.
        foreach (
            var (icon, textKey, value) in new[]
            {
                ("icons/crown", "MatchResult.Rank", match.CurrentRank),
                ("icons/skull", "MatchResult.Kills", match.Kills),
                ("icons/league", "MatchResult.Conquests", conquests),
                ("icons/currencyIcon_Points", "MatchResult.Points", (int)match.LeaguePointsToAddToUser),
            }
        )
        {
            Row.Create<UIStatisticsRow>(parent: Object).Show(icon, textKey, value);
            yield return Wait.Seconds(RowIntervalSeconds);
        }
    }
}
