/*
 * Writes the text key for the player's clamped stage, such as League.Island.3 for stage 3, when
 * enabled and at each league data update until disabled.
 */
namespace Marchwyn.UI;

/// <summary>Names the player's island in the text of its object.</summary>
public sealed class UIRoadmapIslandName : Component
{
    private Text islandNameText;

    public void SetName() =>
        islandNameText.Term = $"League.Island.{LeagueDataController.Instance.GetClampedPlayerStage()}";

    /// <summary>
    /// Found before Enabled, whose SetName needs it.
    /// </summary>
    protected override void Created() => islandNameText = Object.GetRequired<Text>();

    protected override void Enabled()
    {
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        SetName();
    }

    protected override void Disabled() => LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;

    private void HandleOnLeagueDataUpdated(LeagueDataEntry leagueDataEntry) => SetName();
}
