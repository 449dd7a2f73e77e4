namespace Marchwyn.UI;

/// <summary>The popup of a locked card: what it does, and the level that unlocks it.</summary>
public sealed class UISkillProgress : UIFeedbackPanelBase, IFeedbackPanel
{
    public Text SkillCardTitle { get; set; }
    public Text SkillCardDescription { get; set; }
    public SkillVideo VideoPlayer { get; set; }

    /// <summary>Shows the card's face, which the collection still hides.</summary>
    public UISkillCard Preview { get; set; }

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is ActiveSkillData card)
            Init(card);
    }

    public void Init(ActiveSkillData skillData)
    {
        SkillCardTitle.Value = Helpers.GetLocalizedString(skillData.TitleTerm);
        SkillCardDescription.Value = Helpers
            .GetLocalizedString("Feedback.SkillProgress.Description")
            .Replace("[UnlockThreshold]", $"{skillData.UnlockLevel}");
        var unlocked = skillData.CopyForDisplay();
        unlocked.UnlockLevel = 0;
        Preview.InitSkillCard(unlocked, isInit: true);
        SetVideo(skillData);
    }

    /// <summary>The video stops by itself when the popup is hidden.</summary>
    public void SetVideo(ActiveSkillData currentActiveSkillData) => VideoPlayer.Play(currentActiveSkillData);
}
