namespace Marchwyn.UI;

/// <summary>Shows what the player has just bought.</summary>
public sealed class UIShopBoughtFeedback : UIFeedbackPanelBase, IFeedbackPanel
{
    private const float FlightDelaySeconds = 0.2f;
    private const float FlightSeconds = 0.6f;

    public Text TextInAppItemTitle { get; set; }
    public Text TextContents { get; set; }
    public Image ImageItem { get; set; }

    /// <summary>The template of a <see cref="UIPathTween"/>.</summary>
    public Template FlyingSprite { get; set; }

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
        var content = IABController.Instance.GetIabResultFromProductId(item.ProductID);
        if (content is { Gold: > 0 })
            StartRoutine(FlyToCounter(RewardType.Gold));
        if (content is { Rubies: > 0 })
            StartRoutine(FlyToCounter(RewardType.Rubies));
    }

    public override void ActionClose()
    {
        IABController.Instance.IABFeedbackGuiClosed();
        if (TutorialController.Instance.CurrentTutorialStep == TutorialSteps.MissionTutorial)
            TutorialController.Instance.StartMissionTutorial();
        base.ActionClose();
    }

    /// <summary>Lands as the counter hops, a second after the purchase.</summary>
    private IEnumerator<Wait> FlyToCounter(RewardType rewardType)
    {
        yield return Wait.Seconds(FlightDelaySeconds);
        var sprite = FlyingSprite.Create<UIPathTween>(parent: Object);
        sprite.Object.Position = ImageItem.Object.Position;
        sprite.Init(rewardType, FlightSeconds, PriceLabel.FindIcon(rewardType));
    }

    private static string? Translate(string term) =>
        Helpers.GetLocalizedString(term) is var text && text != term ? text : null;
}
