/*
 * Lights the dot while there are new skills, except on the skill card menu.
 */
namespace Marchwyn.UI;

public sealed class UIButtonNotificationSkills : UIButtonNotification
{
    protected override GameScreen NotificationGameScreen => GameScreen.SkillCardMenu;
    protected override bool HasNews => SkillCardController.Instance.HasNewSkills();
}
