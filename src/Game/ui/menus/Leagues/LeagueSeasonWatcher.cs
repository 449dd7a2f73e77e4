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

    /// <summary>Hides the table until the scene that presents a season has been loaded.</summary>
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
        CheckSeason();
    }

    protected override void Disabled()
    {
        TimeController.OnTickAction -= CheckSeason;
        Cover.SetActive(false);
    }

    private IEnumerator<Wait> PresentSeason(int island)
    {
        UICutSceneArena.PlayStart(island);
        Cover.SetActive(true);
        var popups = UIFeedbackController.Instance;
        yield return Wait.Until(() => popups.IsAnyFeedbackScreenOpen() || !popups.IsBusy);
        Cover.SetActive(false);
    }

    private void CheckSeason()
    {
        var league = League.CurrentLeagueData;
        if (!league.IsRunning)
            return;
        if (league.TimeLeft >= UICutSceneArena.MinTimeLeft && CanPresentSeason)
            StartRoutine(PresentSeason(League.GetLeagueIndexByLeagueString(league.LeagueID)));
        else if (league.TimeLeft <= TimeSpan.Zero && Time.ExactReal >= nextRequestTime)
        {
            nextRequestTime = Time.ExactReal + RetrySeconds;
            if (League.IsBotLeagueActive)
                League.RefreshBotLeague();
            else
                League.UpdateLeagueData(true);
        }
    }
}
