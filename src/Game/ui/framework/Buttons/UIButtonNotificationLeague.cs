namespace Marchwyn.UI;

public sealed class UIButtonNotificationLeague : UIButtonNotification
{
    protected override GameScreen NotificationGameScreen => GameScreen.League;

    /// <summary>The season is over. A newcomer without a league has nothing to see yet.</summary>
    protected override bool HasNews =>
        LeagueDataController.Instance.CurrentLeagueData is { HasData: true } league && league.TimeLeft <= TimeSpan.Zero;
}
