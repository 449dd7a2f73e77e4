/*
 * Shows the island of the league it is given, and refreshes the countdown on each tick while
 * enabled.
 */
namespace Marchwyn.UI;

/// <summary>A league's header: its island's picture and name, and the countdown.</summary>
public sealed class UILeagueInfo : Component
{
    public Image ImageLeague { get; set; }
    public Text TextLeagueName { get; set; }
    public Text TextLeagueTimer { get; set; }

    public void InitLeagueInfo(LeagueDataEntry leagueDataEntry)
    {
        SetTimer();
        int stage = LeagueDataController.Instance.GetLeagueIndexByLeagueString(leagueDataEntry.LeagueID);
        TextLeagueName.Value = LeagueDisplay.GetIslandName(stage);
        ImageLeague.Sprite = LeagueDisplay.FindIsland(stage);
    }

    /// <summary>
    /// Reads the controller's current league, not the entry given to InitLeagueInfo, so the
    /// countdown follows new data without another call.
    /// </summary>
    public void SetTimer() =>
        TextLeagueTimer.Value = LeagueDisplay.GetStatus(LeagueDataController.Instance.CurrentLeagueData);

    /// <summary>
    /// The tick event is static, so Disabled has to take the handler off again.
    /// </summary>
    protected override void Enabled() => TimeController.OnTickAction += SetTimer;

    protected override void Disabled() => TimeController.OnTickAction -= SetTimer;
}
