namespace Marchwyn.Tutorial;

/// <summary>Points at the sword card, and ends the menu tutorial when its upgrade has landed.</summary>
public sealed class UITutorialSkillCardMenu : MenuOverlay
{
    public UISkillCardMenu Menu { get; set; }

    /// <summary>Has a <see cref="TutorialFocus"/>, which is put on the sword card.</summary>
    public SceneObject TapBlockerObjects { get; set; }

    /// <summary>Blocks the screen between the lesson's steps.</summary>
    public SceneObject ScreenBlocker { get; set; }

    protected override void Enabled()
    {
        TapBlockerObjects.SetActive(false);
        ScreenBlocker.SetActive(Tutorial.IsInTutorial);
        if (!Tutorial.IsInTutorial)
            return;
        base.Enabled();
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
        UISkillCardMenu.OnSkillCardFlyingAnimationFinished += HandleOnSkillCardFlyingAnimationFinished;
    }

    protected override void Disabled()
    {
        base.Disabled();
        UIFeedbackController.OnFeedbackScreenOpened -= HandleOnFeedbackScreenOpened;
        UISkillCardMenu.OnSkillCardFlyingAnimationFinished -= HandleOnSkillCardFlyingAnimationFinished;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.FirstBattle)
            ScreenBlocker.SetActive(false);
        if (dialogIndex != TutorialDialogs.UpgradeCard)
            return;
        var sword = Menu.GetSkillCard((int)ActiveSkills.ActiveSkills.Sword_Tier1);
        TapBlockerObjects.GetRequired<TutorialFocus>().Target = sword?.Object;
        TapBlockerObjects.SetActive(true);
    }

    private void HandleOnFeedbackScreenOpened()
    {
        if (UIFeedbackController.Instance.CurrentFeedbackScreen == FeedbackScreen.SkillOverview)
            TapBlockerObjects.SetActive(false);
    }

    private void HandleOnSkillCardFlyingAnimationFinished()
    {
        // a repaired card flies too, and the upgrade may end by itself while the dialog about it is still open
        var upgraded = SkillCardController.Instance.GetSkillDataById((int)ActiveSkills.ActiveSkills.Sword_Tier2);
        if (!Tutorial.IsInTutorial || upgraded.Amount == 0)
            return;
        Tutorial.Show(TutorialDialogs.FirstBattle);
        Tutorial.TrackTutorialStepEnded(17, "skipUpgradeSword", "SkillsScreen");
        Tutorial.TrackTutorialStepStarted(18, "showStartSpecialOffer");
    }
}
