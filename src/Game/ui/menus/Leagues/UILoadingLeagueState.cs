/*
 * Fills ranking cells from the current or the finished league and keeps the status text ticking.
 * It hides itself during the tutorial or when that league has no data.
 */
namespace Marchwyn.UI;

/// <summary>The first places of the current league, or of the one that has just ended.</summary>
public sealed class UILoadingLeagueState : Component
{
    public List<UILeagueGridEntry> LeagueGridEntries { get; set; }
    public Text? TextState { get; set; }

    /// <summary>Shows the finished league, and celebrates the player's place in it.</summary>
    public bool IsHighlightPlayer { get; set; }

    /// <summary>
    /// Looked up on each use, so the cells and the status text follow the same choice.
    /// </summary>
    private LeagueDataEntry League =>
        IsHighlightPlayer
            ? LeagueDataController.Instance.FinishedLeagueData
            : LeagueDataController.Instance.CurrentLeagueData;

    public void InitEntries(List<UILeagueGridEntry> entries)
    {
        UILeagueGridEntry.InitAll(entries, League);
        // The cells must be filled first, as that marks the player's own. If he is not among the
        // places shown, nothing is celebrated.
        if (IsHighlightPlayer)
            entries.Find(static entry => entry.IsLocalPlayer)?.Highlight();
    }

    public void SetTimer() => TextState?.Value = LeagueDisplay.GetStatus(League);

    protected override void Enabled()
    {
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        if (isInTutorial || !League.HasData)
        {
            if (!isInTutorial)
                DebugController.LogWarning("League data scores are null!");
            // Leaves before the tick handler is attached. Disabled still removes it, which does
            // nothing for a handler that was not added.
            Object.SetActive(false);
            return;
        }
        InitEntries(LeagueGridEntries);
        TimeController.OnTickAction += SetTimer;
        SetTimer();
    }

    protected override void Disabled() => TimeController.OnTickAction -= SetTimer;
}
