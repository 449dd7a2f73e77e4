/*
 * Shows a worn card with the price of its repair, and leads to a purchase or on to the match. Init
 * stores the card and the price, which the buttons use later. ActionRepair takes the card out of
 * its field and tries to pay; when that fails it keeps the missing amount, and Disabled opens the
 * currency offer from it once the panel closes.
 */
namespace Marchwyn.UI;

/// <summary>Offers to repair a worn card, before a match or when the card menu opens.</summary>
public sealed class UIAskForRepair : UIFeedbackPanelBase, IFeedbackPanel
{
    private ActiveSkillData? currentSkillData;
    private Reward skillRepairCosts = new();
    private Reward? notEnoughCurrencyCosts;
    private bool canStartBattle;
    private string currentJoinRoomCode = "";

    public UISelectedSkillCard SelectedSkillCard { get; set; }
    public Text DescText { get; set; }
    public Image RepairCurrencyImage { get; set; }
    public Text RepairPriceText { get; set; }

    private bool IsPriceInGold => skillRepairCosts.RewardType == RewardType.Gold;

    /// <summary>
    /// Positive when the player is short: a price of 50 gold with 30 in hand gives 20, with 80 in
    /// hand it gives -30.
    /// </summary>
    private int MissingAmount =>
        skillRepairCosts.RewardValue - (IsPriceInGold ? CurrencyGold.Gold : CurrencyRuby.Rubies);

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        // Any other first parameter leaves the panel as it was. A start flag that is not true
        // counts as false, and a missing room code becomes empty.
        if (param1 is ActiveSkillData card)
            Init(card, param2 is true, param3 as string ?? "");
    }

    public void Init(ActiveSkillData skillData, bool startBattle, string joinRoomCode)
    {
        MainUIController.Instance.CheckRepairAtSkillCardMenu = false;
        (currentSkillData, canStartBattle, currentJoinRoomCode) = (skillData, startBattle, joinRoomCode);
        SelectedSkillCard.InitSkillCard(skillData, isInit: true);
        DescText.Value = Texts.Get("FeedbackSkillRepair.Desc").Replace("[SkillName]", Texts.Get(skillData.TitleTerm));
        skillRepairCosts = skillData.GetRepairCosts();
        RepairCurrencyImage.Sprite = AtlasManager.Instance.GetUIAtlasSprite(
            AtlasType.None,
            $"currencyIcon_{skillRepairCosts.RewardType}"
        );
        RepairPriceText.Value = $"{skillRepairCosts.RewardValue}";
        // Set in both cases, so that red does not remain from an earlier card.
        RepairPriceText.Color = MissingAmount > 0 ? new Color(1, 0, 0) : Color.White;
    }

    /// <summary>A repair never starts the match.</summary>
    public void ActionRepair()
    {
        // the panel stays for a frame after it was closed, and must not charge twice
        if (currentSkillData is not { } card)
            return;
        currentSkillData = null;
        // Every type but gold is charged as rubies, the same split that MissingAmount makes.
        var price = new Reward(IsPriceInGold ? RewardType.Gold : RewardType.Rubies, skillRepairCosts.RewardValue, "");
        // The callback uses the local card, because the field is already null here.
        if (!Payment.TryBuy(price, SinkType.RepairSkillCard, () => Repair(card, price)))
            notEnoughCurrencyCosts = new Reward(price.RewardType, MissingAmount, "");
        ActionClose();
    }

    public void ActionCancel()
    {
        // Declining the repair still starts a match that was waiting for the answer.
        if (canStartBattle)
            MainUIController.Instance.CheckAndStartBattle(currentJoinRoomCode, false);
        ActionClose();
    }

    protected override void Disabled()
    {
        base.Disabled();
        if (notEnoughCurrencyCosts is not { } missing)
            return;
        // Cleared first, so that closing the panel again does not repeat the offer.
        notEnoughCurrencyCosts = null;
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, missing);
    }

    private static void Repair(ActiveSkillData card, Reward price)
    {
        string productId = $"{card.SkillType}*{card.Stars}";
        AnalyticsController.Instance.LogAnalyticsTransaction(
            new TransactionEvent($"repair:{card.SkillType}", productId, "TreasureScreen")
                .ReceivedItem(productId, $"{card.SkillType}", 1)
                .Spent(price)
        );
        SkillCardController.Instance.SetSkillHealthToMaxValue(card);
    }
}
