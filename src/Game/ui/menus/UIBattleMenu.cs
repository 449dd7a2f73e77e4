namespace Marchwyn.UI;

/// <summary>The ways into a match: against whoever is there, or against friends.</summary>
public sealed class UIBattleMenu : Component
{
    public void ActionOnPlayOnlineMatch() => MainUIController.Instance.CheckAndStartBattle("", false);

    public void ActionOnCreateFriendsMatch() =>
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.FriendMatch);
}
