namespace Marchwyn.UI;

/// <summary>
/// On the league screen: presents a season that the player has not seen yet, and fetches the result when its
/// countdown runs out.
/// </summary>
public sealed class LeagueSeasonWatcher : Component
{
    // the request may fail, or come too early by the server's clock
    private const float RetrySeconds = 5;

    private double nextRequestTime;

    /// <summary>Hides the table until the scene that ends or presents a season has been loaded.</summary>
    public SceneObject Cover { get; set; }

    private static LeagueDataController League => LeagueDataController.Instance;

    private static bool CanPresentSeason =>
        !League.HasSeenLeagueStartCutscene()
        && !League.IsShowingResult
        && !League.CurrentLeagueData.HasResult
        && !League.IsLeavingLastLeague
        && !UIFeedbackController.Instance.IsBusy
        && !DailyRewardController.Instance.IsShowingRewards
        && !TutorialController.Instance.IsLeagueTutorialActive()
        && !ZurazUIDialog.IsShown;

    protected override void Enabled()
    {
        TimeController.OnTickAction += CheckSeason;
        LeagueDataController.OnLeagueDataUpdated += HandleOnLeagueDataUpdated;
        HandleOnLeagueDataUpdated(League.CurrentLeagueData);
        CheckSeason();
    }

    protected override void Disabled()
    {
        TimeController.OnTickAction -= CheckSeason;
        LeagueDataController.OnLeagueDataUpdated -= HandleOnLeagueDataUpdated;
        Cover.SetActive(false);
    }

    /// <summary>The table is already the new season's, and would tell what the coming scene is about to show.</summary>
    private void HandleOnLeagueDataUpdated(LeagueDataEntry league)
    {
        if (league.HasResult && !UIFeedbackController.Instance.IsAnyFeedbackScreenOpen())
            StartRoutine(CoverUntilScene());
        else
            TryPresentSeason(league);
    }

    private IEnumerator<Wait> CoverUntilScene()
    {
        Cover.SetActive(true);
        var popups = UIFeedbackController.Instance;
        yield return Wait.Until(() =>
            popups.IsAnyFeedbackScreenOpen() || (!popups.IsBusy && !League.CurrentLeagueData.HasResult)
        );
        Cover.SetActive(false);
    }

    private bool TryPresentSeason(LeagueDataEntry league)
    {
        if (!league.IsRunning || league.TimeLeft < UICutSceneArena.MinTimeLeft || !CanPresentSeason)
            return false;
        UICutSceneArena.PlayStart(League.GetLeagueIndexByLeagueString(league.LeagueID));
        StartRoutine(CoverUntilScene());
        return true;
    }

    private void CheckSeason()
    {
        var league = League.CurrentLeagueData;
        if (TryPresentSeason(league) || !league.IsRunning)
            return;
        if (league.TimeLeft <= TimeSpan.Zero && Time.ExactReal >= nextRequestTime)
        {
            nextRequestTime = Time.ExactReal + RetrySeconds;
            if (League.IsBotLeagueActive)
                League.RefreshBotLeague();
            else
                League.UpdateLeagueData(true);
        }
    }
}
