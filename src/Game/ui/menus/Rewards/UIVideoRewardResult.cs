namespace Marchwyn.UI;

/// <summary>
/// The popup that shows a single reward on a card. It grants nothing: the reward's flight does, once it has closed.
/// </summary>
public sealed class UIVideoRewardResult : UIFeedbackPanelBase, IFeedbackPanel
{
    // one copy may count as equipped, and a card without a spare one is drawn as used up
    private const int MinShownCopies = 2;

    public delegate void OnRewardResultHandler(Vector3 rewardAnimationStartPosition, ChestItem chestContent);
    public static event OnRewardResultHandler? OnRewardResult;

    private ChestItem? currentChestItem;

    public UICurrencySkillCard CurrencySkillCardReward { get; set; }
    public SceneObject SkillCardRewardContainer { get; set; }
    public Text TextSkillCardTitle { get; set; }

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is ChestItem item)
            Init(item);
    }

    public void Init(ChestItem chestItem)
    {
        currentChestItem = chestItem;
        CurrencySkillCardReward.Object.SetActive(false);
        SkillCardRewardContainer.SetActive(false);
        if (FillCard(chestItem) is not { } card)
        {
            StartRoutine(CloseOnceOpen());
            return;
        }
        card.Object.SetActive(true);
        card.SetState(isFold: true, isInit: true);
        card.FlipOpenCard();
        if (chestItem.ItemType == RewardType.VideoAd)
            ReportVideo(chestItem);
    }

    public override void ActionClose()
    {
        // the panel stays for a frame after it was closed, and must not send the reward twice
        if (currentChestItem is { } item)
            OnRewardResult?.Invoke(CurrencySkillCardReward.Object.Position, item);
        currentChestItem = null;
        base.ActionClose();
    }

    private static void ReportVideo(ChestItem item)
    {
        DailyRewardController.DailyRewardReceived();
        AnalyticsController.Instance.LogAnalyticsTransaction(
            new TransactionEvent("video:rewarded", "rewardedVideo", "Shop").ReceivedCurrency(
                $"{item.ItemType}",
                TransactionEvent.Grind,
                item.RndValue
            )
        );
    }

    private static UISkillCard? Refuse(string warning)
    {
        DebugController.LogWarning(warning);
        return null;
    }

    private UISkillCard? FillCard(ChestItem item)
    {
        if (item.ItemType == RewardType.Skill)
            return FillSkillCard(item);
        if (!item.IsCurrency() && item.ItemType != RewardType.VideoAd)
            return Refuse($"FeedbackPanel for ChestReward of type '{item.ItemType}' not implemented!");
        CurrencySkillCardReward.InitSkillCard(item);
        TextSkillCardTitle.Term = $"RewardType.{item.ItemType}";
        return CurrencySkillCardReward;
    }

    private UISkillCard? FillSkillCard(ChestItem item)
    {
        TextSkillCardTitle.Term = $"SkillCard.{item.ProductID}.Title";
        SkillCardRewardContainer.SetActive(true);
        if (!int.TryParse(item.ProductID, out int id))
            return Refuse("Failed to parse SkillId from chestOffer.ProductID = " + item.ProductID);
        if (SkillCardRewardContainer.GetInChildren<UISkillCard>(includeInactive: true) is not { } card)
            return Refuse($"skillCard for ChestReward of type '{item.ItemType}' is null!");
        var copy = SkillCardController.Instance.GetSkillDataById(id).CopyValues();
        copy.Amount = Math.Max(copy.Amount, MinShownCopies);
        card.InitSkillCard(copy, isInit: true);
        return card;
    }

    /// <summary>The popup manager counts a popup as open only after its <see cref="Init"/>.</summary>
    private IEnumerator<Wait> CloseOnceOpen()
    {
        yield return Wait.EndOfFrame;
        ActionClose();
    }
}
