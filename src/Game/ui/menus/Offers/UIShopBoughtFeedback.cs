namespace Marchwyn.UI;

/// <summary>Shows what the player has just bought.</summary>
public sealed class UIShopBoughtFeedback : UIFeedbackPanelBase, IFeedbackPanel
{
    public Text TextInAppItemTitle { get; set; }
    public Text TextContents { get; set; }
    public Image ImageItem { get; set; }

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is IABItem item)
            InitBoughtFeedback(item);
    }

    public void InitBoughtFeedback(IABItem item)
    {
        TextInAppItemTitle.Value = Translate(item.ProductID + ".Title") ?? Helpers.GetLocalizedString(item.ProductID);
        TextContents.Value = Translate(item.ProductID + ".desc") ?? "";
        ImageItem.Sprite = item.ShopIcon;
    }

    public override void ActionClose()
    {
        IABController.Instance.IABFeedbackGuiClosed();
        if (TutorialController.Instance.CurrentTutorialStep == TutorialSteps.MissionTutorial)
            TutorialController.Instance.StartMissionTutorial();
        base.ActionClose();
    }

    private static string? Translate(string term) =>
        Helpers.GetLocalizedString(term) is var text && text != term ? text : null;
}
