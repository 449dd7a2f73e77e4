namespace Marchwyn.UI;

public sealed class UIButtonNotificationLeague : UIButtonNotification
{
    protected override GameScreen NotificationGameScreen => GameScreen.League;
    protected override bool HasNews => LeagueDataController.Instance.CurrentLeagueData.TimeLeft <= TimeSpan.Zero;
}
