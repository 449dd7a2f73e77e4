namespace Marchwyn.UI;

/// <summary>The buttons that start a public match or a friends' match.</summary>
public sealed class UIBattleMenu : Component
{
    public void ActionOnPlayOnlineMatch() => MainUIController.Instance.CheckAndStartBattle("", false);

    public void ActionOnCreateFriendsMatch() =>
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.FriendMatch);
}
