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

    protected override void Disabled() => TimeController.OnTickAction -= CheckSeason;

    private void CheckSeason()
    {
        var league = League.CurrentLeagueData;
        if (!league.IsRunning)
            return;
        if (league.TimeLeft >= UICutSceneArena.MinTimeLeft && CanPresentSeason)
            UICutSceneArena.PlayStart(League.GetLeagueIndexByLeagueString(league.LeagueID));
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
