/*
 * Lights the dot while a quest is done, except on the Quest screen itself.
 */
namespace Marchwyn.UI;

public sealed class UIButtonNotificationQuest : UIButtonNotification
{
    protected override GameScreen NotificationGameScreen => GameScreen.Quest;
    protected override bool HasNews => QuestController.Instance.HasDoneQuests();
}
