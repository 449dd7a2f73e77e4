/*
 * Binds each card type to a button class, so that the logic of UISkillButton runs with that type;
 * only the dragon's button adds a rule, for the tutorial.
 */
namespace Marchwyn.UI;

// The buttons of the cards that are used with one tap.

public sealed class UISkillShieldButton() : UISkillButton(ActiveSkillType.Schild);

public sealed class UISkillSplitButton() : UISkillButton(ActiveSkillType.Split);

public sealed class UISkillSwordButton() : UISkillButton(ActiveSkillType.Sword);

public sealed class UISkillSpeedButton() : UISkillButton(ActiveSkillType.Speed);

public sealed class UISkillDragonButton() : UISkillButton(ActiveSkillType.Dragon)
{
    /// <summary>
    /// In the tutorial a press is dropped unless the current dialog index is among those in
    /// AllowsDragon; outside it every press goes through.
    /// </summary>
    public override void UseButton()
    {
        var tutorial = TutorialController.Instance;
        if (!tutorial.IsInTutorial || AllowsDragon(tutorial.CurrentDialogIndex))
            base.UseButton();
    }

    private static bool AllowsDragon(int closedDialog) =>
        closedDialog
            is TutorialDialogs.TreasureAppears
                or TutorialDialogs.ChooseDragon
                or TutorialDialogs.DefeatHunir
                or TutorialDialogs.Victory;
}
