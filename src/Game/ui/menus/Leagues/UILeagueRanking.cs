/*
 * Shows the first places of the current league with its island, name and countdown. Enabling it
 * fills the screen from the data at hand and asks the controller for newer data. The update comes
 * back through the event and fills the screen again, this time without a request.
 */
namespace Marchwyn.UI;

/// <summary>The league's first places in front of its island.</summary>
public sealed class UILeagueRanking : Component
{
    public List<UILeagueGridEntry> LeagueEntries { get; set; }
    public UILeagueRankingIsland LeagueRankingIsland { get; set; }
    public Text ArenaText { get; set; }

    /// <summary>Optional, for a layout without another countdown.</summary>
    public Text? TimerText { get; set; }

    private static LeagueDataController League => LeagueDataController.Instance;

    public void ActionOnClose() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen);

    /// <summary>
    /// Pass true when answering an update, false when the screen opens.
    /// </summary>
    public void Init(bool isRefresh)
    {
        var league = League.CurrentLeagueData;
        InitEntries(league);
        SetTimer();
        // The stage also picks the island's placement from a fixed table, so it has to stay within
        // that table.
        int stage = League.GetLeagueIndexByLeagueString(league.LeagueID);
        // also for a name that we don't know, which has no sprite
        string leagueText = stage == 0 ? "0" : league.LeagueID;
        LeagueRankingIsland.Init(stage, leagueText);
        ArenaText.Value = LeagueDisplay.GetIslandName(stage);
        // Without this check, an update would ask for the next one and the requests could go round
        // in a circle.
        if (!isRefresh)
            League.RefreshLeagueData(false);
        // a refresh must not start the explanation again
        if (TutorialController.Instance.IsLeagueTutorialActive() && !ZurazUIDialog.IsShown)
            TutorialController.Instance.ShowTutorialDialog(
                TutorialDialogs.LeagueRanking,
                Enums.ZurazDialogCharacter.SoldierNeutral,
                Enums.ZurazDialogTrigger.Tutorial
            );
    }

    public void SetTimer() => TimerText?.Value = LeagueDisplay.GetStatus(League.CurrentLeagueData);

    public void InitEntries(LeagueDataEntry leagueDataEntry) =>
        UILeagueGridEntry.InitAll(LeagueEntries, leagueDataEntry);

    protected override void Enabled()
    {
        // Both events are static and are released in Disabled. They are attached before Init,
        // whose request leads to an update.
        TimeController.OnTickAction += SetTimer;
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        Init(false);
    }

    protected override void Disabled()
    {
        TimeController.OnTickAction -= SetTimer;
        LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;
    }

    private void HandleOnLeagueDataUpdated(LeagueDataEntry leagueDataEntry) => Init(true);
}
