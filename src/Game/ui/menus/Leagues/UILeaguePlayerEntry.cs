/*
 * Writes one player's values into a table row that UILeague creates and fills; parts that the
 * layout lacks are skipped.
 */
namespace Marchwyn.UI;

/// <summary>A row of the league table.</summary>
public sealed class UILeaguePlayerEntry : Component
{
    public Text? PlayerNameText { get; set; }
    public Text? PlayerRankText { get; set; }
    public Text? PlayerScoreText { get; set; }
    public UIPrestigeLevel? UiPrestigeLevel { get; set; }
    public Image? ImageBackground { get; set; }

    public void InitPlayerScore(LeaguePlayer leaguePlayer)
    {
        PlayerNameText?.Value = leaguePlayer.PlayerName;
        // Grouped and without decimals, by the game's culture: 12345 becomes 12,345 where the
        // comma separates thousands.
        PlayerScoreText?.Value = leaguePlayer.Score.ToString("N0", GameController.CultureInfo);
        UiPrestigeLevel?.InitLeaguePlayer(leaguePlayer);
    }

    /// <param name="index">Counted from 0.</param>
    public void InitPlayerRank(int index) => PlayerRankText?.Value = $"{index + 1}.";

    public void UpdateBackgroundColor(Color color) => ImageBackground?.Color = color;
}
