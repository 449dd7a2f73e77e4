/*
 * Accepts a screen parameter and a card, and acts on neither.
 */
namespace Marchwyn.UI;

public sealed class UISkillCardMenu : Component
{
    public void InitScreen(object? parameter) { }

    public void PlaySkillRepairFinishAnimation(ActiveSkillData card) { }
}
