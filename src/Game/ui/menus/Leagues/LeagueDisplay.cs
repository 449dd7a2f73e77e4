namespace Marchwyn.UI;

/// <summary>The texts and pictures that the league widgets share.</summary>
public static class LeagueDisplay
{
    public static string WaitingText => Helpers.GetLocalizedString("League.WaitingForPlayer");

    public static string GetCountdown(LeagueDataEntry league)
    {
        var remaining = league.TimeLeft;
        string time = remaining > TimeSpan.Zero ? Helpers.GetTimeStringFromTimeSpan(remaining) : "0";
        return Helpers.GetLocalizedString("League.EndsIn").Replace("[time]", time);
    }

    /// <summary>The countdown while the current league runs, else the waiting text.</summary>
    public static string GetStatus(LeagueDataEntry league) =>
        LeagueDataController.Instance.CurrentLeagueData.IsRunning ? GetCountdown(league) : WaitingText;

    public static string GetIslandName(int stage) => Helpers.GetLocalizedString($"League.Island.{stage}");

    public static Sprite? FindIsland(int stage) => World.Current.Sprites.Find($"UI/Island_{stage}");

    public static bool IsLocalPlayer(string userId) => userId == GameState.Instance.UserIdFromServer;
}
