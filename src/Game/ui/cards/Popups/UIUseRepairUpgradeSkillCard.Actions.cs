/*
 * Handles the presses on use, repair, upgrade and skip, plus the experience and analytics that
 * follow a purchase. Each handler goes through TryPress, and one that is going to close the popup
 * sets isClosing before it acts, which shuts out further presses and redraws by
 * HandleOnUpgradeFinished. Payment runs the delivery callback through TryBuy or BuyRepair. When
 * gold or rubies are short, closing the popup leads to the offer for the missing amount. Only a
 * started upgrade keeps the popup in use, redrawn through Init.
 */
namespace Marchwyn.UI;

// The four buttons.
public sealed partial class UIUseRepairUpgradeSkillCard
{
    private const float XpFlightSeconds = 1;
    private const float XpDelaySeconds = 1.5f;

    // a button may appear under a pointer that is still clicking: when the popup opens, and when upgrade and skip swap
    private readonly PressGuard pressGuard = new(0.5f);
    private bool isClosing;

    /// <summary>The icon that flies to the level badge; without it experience is added at once.</summary>
    public Template? MatchResultPointAnimationTemplate { get; set; }

    /// <summary>Replayed when an upgrade starts.</summary>
    public SceneObject? UpgradeStartedFx { get; set; }

    public void ActionOnUse()
    {
        if (!TryPress())
            return;
        isClosing = true;
        SaveController.Commit(() => SkillCardController.Instance.AddSkillToSelection(Card));
        ActionClose();
    }

    public void ActionOnRepair()
    {
        if (!TryPress())
            return;
        // Set before BuyRepair, because restoring the health runs other code while this popup is
        // still open. The close has to come last for the same reason.
        isClosing = true;
        BuyRepair(
            Card,
            paid: () =>
            {
                LogCardEvent("SkillCardRepaired", "skillCardRepaired");
                GiveXp(Balancing.Instance.XpForSkillRepairMultipliedWithStars, RepairButton.Object);
            }
        );
        ActionClose();
    }

    public void ActionOnUpgrade()
    {
        // The upgrade condition is tested first, so a press that can't start anything doesn't
        // reach the press guard.
        if (!CanStartUpgrade || !TryPress())
            return;
        var price = UpgradePrice;
        // A price without a wallet, that is anything but gold, rubies or globes, has no balance to
        // compare, so the upgrade starts in a plain commit instead of going through TryBuy.
        if (GetBalance(price.RewardType) is null)
            SaveController.Commit(StartUpgrade);
        else if (!TryBuy(price, SinkType.UpgradeSkill, StartUpgrade))
        {
            isClosing = true;
            // TryBuy records no shortage for globes, so closing would offer nothing; the exchange
            // is opened here with the price and this popup's object.
            if (price.RewardType == RewardType.Globes)
                UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ExchangeToMana, price, Object);
            else
                ActionClose();
            return;
        }
        // Redraws the same card: the upgrade button gives way to skip, the guard blocks again, and
        // the video isn't restarted.
        Init(Card);
        CurrentSkillCard.PunchHighlightCard();
        // Switching the effect off first makes it start again even if it is still active from an
        // earlier upgrade.
        UpgradeStartedFx?.SetActive(false);
        UpgradeStartedFx?.SetActive(true);
        if (!IsInTutorial)
            return;
        var tutorial = TutorialController.Instance;
        TutorialUpgradeFinger.SetActive(false);
        tutorial.Show(TutorialDialogs.SkipUpgrade);
        tutorial.TrackTutorialStepEnded(9, "leaveTutorialMap", "SkillsScreen");
        tutorial.TrackTutorialStepStarted(17, "skipUpgradeSword");
    }

    public void ActionOnSkip()
    {
        if (!TryPress())
            return;
        // the time may have run out since the last tick; then the popup is redrawn, and there is nothing to pay for
        SkillCardController.Instance.CheckUpgradeFinished();
        if (!Card.IsUpgrading)
            return;
        // Set before paying, so an upgrade-finished event raised during the skip doesn't redraw a
        // popup that is about to close. The result of TryBuy isn't needed, since the popup closes
        // either way.
        isClosing = true;
        TutorialSkipFinger.SetActive(false);
        TryBuy(SkipPrice, SinkType.SkipUpgradeSkill, SkipUpgrade);
        ActionClose();
    }

    public void HandleOnTutorialDialogClosed(int currentTutorialDialogIndex)
    {
        if (currentTutorialDialogIndex == TutorialDialogs.SkipUpgrade)
            TutorialSkipFinger.SetActive(true);
    }

    private bool TryPress() => !isClosing && pressGuard.TryPress();

    /// <summary>
    /// The delivery step of an upgrade. In the tutorial only the upgrade itself happens, with no
    /// transaction, event or experience.
    /// </summary>
    private void StartUpgrade()
    {
        Card.StartSkillUpgrade();
        if (IsInTutorial)
            return;
        LogTransaction("upgrade", "SkillScreen", Card, UpgradePrice);
        LogCardEvent("SkillCardUpgraded", "skillCardUpgraded");
        GiveXp(Balancing.Instance.XpForSkillUpgradeMultipliedWithStars, UpgradeButtonObject);
    }

    private void SkipUpgrade()
    {
        SkillCardController.Instance.SkipUpgrade(Card);
        LogTransaction("skipUpgrade", "SkillScreen", Card, SkipPrice);
        GiveXp(Balancing.Instance.XpForSkillSkipMultipliedWithStars, flightStart: null);
    }

    /// <summary>
    /// Multiplies the amount by the card's stars: 10 per star on a 3-star card gives 30. Without a
    /// start point, a template or a level badge to fly to, the reward is added at once.
    /// </summary>
    private void GiveXp(int xpPerStar, SceneObject? flightStart)
    {
        var reward = new Reward(RewardType.XP, Card.Stars * xpPerStar, "");
        if (
            flightStart is null
            || MatchResultPointAnimationTemplate is not { } template
            || MainUIController.Instance.Object.GetInChildren<UILevel>() is not { } badge
        )
        {
            Player.Instance.AddReward(reward);
            return;
        }
        // The reward is booked after 1.5 seconds, half a second more than the flight is given. The
        // icon hangs under the GUI root and not under this popup, which a repair closes right
        // afterwards.
        Player.Instance.AddRewardDelayed(reward, XpDelaySeconds);
        var icon = template.Create<UIRewardAnimation>(parent: GUIController.Instance.Object);
        icon.Object.Position = flightStart.Position;
        icon.InitAnimation(badge.TextLevel.Object.Position, XpFlightSeconds, true, 1, false);
    }

    private void LogCardEvent(string eventName, string analyticsEventName)
    {
        AnalyticsController.Instance.LogEvent(eventName, new() { ["Type"] = GetProductId(Card) });
        AnalyticsController.Instance.LogAnalyticsEvent(
            analyticsEventName,
            new()
            {
                ["skillType"] = $"{Card.SkillType}",
                ["skillName"] = GetProductId(Card),
                ["userLevel"] = Level.PlayerLevel,
                ["userXP"] = Level.CurrentXp,
            }
        );
    }
}
