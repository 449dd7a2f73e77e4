namespace Marchwyn.UI;

/// <summary>The statistics table with a chosen list of rows.</summary>
public sealed class UIStatsMainMenu : GuiPlayerStatsList
{
    public List<PlayerStatsType> StatsToShow { get; set; } = [];

    protected override void Fill() => FillStatsTable(StatsToShow);
}
