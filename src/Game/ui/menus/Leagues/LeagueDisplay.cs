namespace Marchwyn.UI;

/// <summary>The texts and pictures that the league widgets share.</summary>
public static class LeagueDisplay
{
    public static string WaitingText => Helpers.GetLocalizedString("League.WaitingForPlayer");

    /// <param name="endTime">In Unix seconds.</param>
    public static string GetCountdown(int endTime)
    {
        var remaining = GetTimeUntil(endTime);
        string time = remaining > TimeSpan.Zero ? Helpers.GetTimeStringFromTimeSpan(remaining) : "0";
        return Helpers.GetLocalizedString("League.EndsIn").Replace("[time]", time);
    }

    /// <summary>The countdown while the current league runs, else the waiting text.</summary>
    public static string GetStatus(int endTime) =>
        LeagueDataController.Instance.CurrentLeagueData.IsRunning ? GetCountdown(endTime) : WaitingText;

    public static TimeSpan GetTimeUntil(int endTime) =>
        Helpers.TimeFromUnixTimestamp(endTime) - TimeController.GetServerOrLocalUtcTime();

    public static string GetIslandName(int stage) => Helpers.GetLocalizedString($"League.Island.{stage}");

    public static Sprite? FindIsland(int stage) => World.Current.Sprites.Find($"UI/Island_{stage}");

    public static bool IsLocalPlayer(string userId) => userId == GameState.Instance.UserIdFromServer;
}
