/*
 * Lights the dot while there is a new hero skill, except on the Hero screen.
 */
namespace Marchwyn.UI;

public sealed class UIButtonNotificationHeroes : UIButtonNotification
{
    protected override GameScreen NotificationGameScreen => GameScreen.Hero;
    protected override bool HasNews => SkillCardController.Instance.HasNewHeroSkill();
}
