namespace Marchwyn.UI;

/// <summary>The buttons that start a public match or a friends' match.</summary>
public sealed class UIBattleMenu : Component
{
    // the optional summary of the player's league
    public UILeagueInfo? UiLeagueInfo { get; set; }
    public UILeaguePlayerEntry? LeaguePlayerEntry { get; set; }

    public void ActionOnPlayOnlineMatch() => MainUIController.Instance.CheckAndStartBattle("", false);

    public void ActionOnCreateFriendsMatch() =>
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.FriendMatch);

    public void SetLeagueInfo() => UiLeagueInfo?.InitLeagueInfo(LeagueDataController.Instance.CurrentLeagueData);

    public void InitLeaguePlayerEntry() =>
        LeaguePlayerEntry?.InitPlayerScore(LeagueDataController.Instance.GetPlayerScoreEntry().GetLeaguePlayer());

    protected override void Enabled()
    {
        SetLeagueInfo();
        InitLeaguePlayerEntry();
    }
}
