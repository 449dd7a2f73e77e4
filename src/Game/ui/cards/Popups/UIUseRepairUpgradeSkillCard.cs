/*
 * Draws one card with its health, stats, prices and upgrade target, and keeps that picture in step
 * with the card. Init is the single redraw: it runs when the popup opens, after an upgrade starts
 * and when one finishes, and derives everything from currentActiveSkillData. ShowUpgrade picks
 * between the running upgrade, the missing copy, the locked target and the upgrade button. The
 * tutorial hides the close button, blocks going back and disables use and repair, so the player
 * can only follow its steps. Event handlers are attached only while the popup is enabled.
 */
namespace Marchwyn.UI;

/// <summary>The popup of an unlocked card, where it is equipped, repaired and upgraded.</summary>
public sealed partial class UIUseRepairUpgradeSkillCard : CardPurchasePanel, IFeedbackPanel, IBackHandler
{
    private const int MinAmberHealthPercent = 33;
    private const int MinGreenHealthPercent = 66;

    /// <summary>
    /// Starts as an empty card so that Card is not null before the first Init.
    /// </summary>
    private ActiveSkillData currentActiveSkillData = new();

    public Text SkillTitleText { get; set; }
    public UIGambleSkillCard CurrentSkillCard { get; set; }
    public Text CurrentSkillHealthText { get; set; }
    public SkillVideo VideoPlayer { get; set; }
    public Text VideoDescriptionText { get; set; }
    public List<CardStatLabel> Stats { get; set; } = [];

    public Button RepairButton { get; set; }
    public Button UseButton { get; set; }
    public Text UseSkillButtonText { get; set; }

    /// <summary>What to do first, on the button of a card that can't be equipped.</summary>
    public Text UseHintText { get; set; }
    public Button CloseButton { get; set; }

    public UISkillCard TargetSkillCard { get; set; }
    public Text TargetTitleText { get; set; }
    public Text UpgradeDurationText { get; set; }

    // element i is for a target with i + 1 stars
    public List<SceneObject> TargetSkillCardStarObjects { get; set; } = [];
    public List<SceneObject> TargetSkillCardGodrayObjects { get; set; } = [];

    public SceneObject UpgradeButtonObject { get; set; }
    public Image UpgradeButtonCurrencyImage { get; set; }
    public Text UpgradeButtonValueText { get; set; }
    public SceneObject SkipButtonObject { get; set; }
    public Text SkipButtonValueText { get; set; }
    public UIUpgradeTimer UpgradeTimer { get; set; }

    // in place of a target that the player's level still locks
    public SceneObject UpgradeLockedObject { get; set; }
    public Image UpgradeLockedBackgroundImage { get; set; }
    public Image UpgradeLockedRibbonImage { get; set; }
    public UILevelLock UiLevelLock { get; set; }

    /// <summary>In place of the target while the player has no copy to upgrade.</summary>
    public SceneObject NoCopyObject { get; set; }

    public SceneObject TutorialUpgradeFinger { get; set; }
    public SceneObject TutorialSkipFinger { get; set; }

    private static bool IsInTutorial => TutorialController.Instance.IsInTutorial;

    private ActiveSkillData Card => currentActiveSkillData;

    /// <summary>An epic card's upgrade makes a copy of it.</summary>
    private ActiveSkillData NextTier =>
        Card.IsEpicSkill() ? Card : SkillCardController.Instance.GetSkillDataOfHigherCategory(Card);

    /// <summary>
    /// Rounded to a whole percent, and the colour and the repair button both go by the rounded
    /// number. A progress of 0.996 gives 100, so that card counts as full and can't be repaired
    /// here.
    /// </summary>
    private int HealthPercent => (int)MathF.Round(Card.GetCurrentHealthProgress() * 100);
    /// <summary>
    /// Needs a card that isn't upgrading, at least one copy, and a target that the player's level
    /// has unlocked. For an epic card the target is the card itself.
    /// </summary>
    private bool CanStartUpgrade => !Card.IsUpgrading && Card.Amount > 0 && NextTier.IsSkillUnlocked();
    private Reward UpgradePrice => new(Card.UpgradeCurrency, Card.UpgradePrice, "");
    private Reward SkipPrice => new(RewardType.Rubies, Card.UpgradeSkipPrice, "");

    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is ActiveSkillData card)
            Init(card);
    }

    /// <summary>
    /// The back action follows the close button, which is hidden in the tutorial.
    /// </summary>
    void IBackHandler.GoBack()
    {
        if (!IsInTutorial)
            ActionClose();
    }

    public void Init(ActiveSkillData activeSkillData)
    {
        // Compared before the field is overwritten; afterwards the two would always be equal and
        // the video would never be set.
        bool isAnotherCard = activeSkillData != Card;
        currentActiveSkillData = activeSkillData;
        // Blocks presses on each redraw too, since the buttons may have just changed places.
        pressGuard.Block();
        TutorialUpgradeFinger.SetActive(IsInTutorial);
        TutorialSkipFinger.SetActive(false);
        CurrentSkillCard.InitSkillCard(Card, isInit: true);
        SkillTitleText.Value = Texts.Get(Card.TitleTerm);
        SetHealthText();
        // A redraw of the same card leaves the running video alone.
        if (isAnotherCard)
            SetVideo();
        Stats.ForEach(stat => stat.Show(Card, NextTier));
        ShowUpgrade();
        SetUseButton();
        ShowRepairPrice(Card);
        RepairButton.IsInteractable = !IsInTutorial && HealthPercent < 100 && Card.Amount > 0;
        CloseButton.Object.SetActive(!IsInTutorial);
    }

    /// <summary>
    /// Picks one of three colours by the rounded percentage: 32 takes element 0, 33 to 65 take
    /// element 1, and 66 or more take element 2. SkillHealthTextColor therefore needs at least
    /// three elements.
    /// </summary>
    public void SetHealthText()
    {
        CurrentSkillHealthText.Value = $"{HealthPercent}%";
        CurrentSkillHealthText.Color = Balancing.Instance.SkillHealthTextColor[
            HealthPercent switch
            {
                < MinAmberHealthPercent => 0,
                < MinGreenHealthPercent => 1,
                _ => 2,
            }
        ];
    }

    /// <summary>
    /// Only switches objects on, so ShowUpgrade must have hidden both variants first. It calls this
    /// with a copy in hand and no upgrade running, so false there means that the level still locks
    /// the target. The target's stars choose the sprites: a 3-star target uses the ones ending in
    /// _3.
    /// </summary>
    public void SetUpgradeButton(bool canUpgrade)
    {
        if (canUpgrade)
        {
            UpgradeButtonObject.SetActive(true);
            ShowPrice(
                UpgradePrice,
                UpgradeButtonCurrencyImage,
                UpgradeButtonValueText,
                Payment.IsAffordable(UpgradePrice, warnsIfShort: true)
            );
            return;
        }
        UpgradeLockedObject.SetActive(true);
        UpgradeLockedBackgroundImage.Sprite = AtlasManager.FindMenuSprite($"SkillCardBacksideLocked_{NextTier.Stars}");
        UpgradeLockedRibbonImage.Sprite = AtlasManager.FindMenuSprite(
            $"SkillCardBacksideLockedBanner_{NextTier.Stars}"
        );
        UiLevelLock.SetLevelLock(NextTier.UnlockLevel);
    }

    public void SetSkipButton() =>
        ShowPrice(SkipPrice, null, SkipButtonValueText, Payment.IsAffordable(SkipPrice, warnsIfShort: true));

    public void SetWaitingTime() => UpgradeTimer.Init(Card);

    /// <summary>
    /// Full slots are checked before a skill of the same type, so a card that meets both shows
    /// NoEmptySlot. An upgrade, the tutorial or a missing copy also disables the button, but leaves
    /// its text at Use when there is no obstacle. The hint is given only for an obstacle on a card
    /// the player has a copy of.
    /// </summary>
    public void SetUseButton()
    {
        var cards = SkillCardController.Instance;
        string? obstacle =
            cards.HasEquipedSkills() ? "NoEmptySlot"
            : cards.GetCurrentSelectedSkillTypes().Contains(Card.SkillType) ? "AlreadyEquipped"
            : null;
        UseSkillButtonText.Value = Texts.Get($"Button.GambleOrUseSkill.{obstacle ?? "Use"}");
        UseButton.IsInteractable = obstacle is null && !IsInTutorial && !Card.IsUpgrading && Card.Amount > 0;
        UseHintText.Value = obstacle is null || Card.Amount < 1 ? "" : GetUseHint();
        UseHintText.Object.SetActive(UseHintText.Value.Length > 0);
    }

    /// <summary>The video stops by itself when the popup is hidden.</summary>
    public void SetVideo()
    {
        VideoDescriptionText.Value = Texts.Get($"Video.Skill.{Card.SkillType}.{Card.Stars}.Description");
        VideoPlayer.Play(Card);
    }

    protected override void Enabled()
    {
        base.Enabled();
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        SkillCardController.OnUpgradeFinished += HandleOnUpgradeFinished;
    }

    /// <summary>
    /// Both events are static, so a handler left attached would go on redrawing a hidden popup. The
    /// base call comes last because it may open the offer for a missing amount.
    /// </summary>
    protected override void Disabled()
    {
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        SkillCardController.OnUpgradeFinished -= HandleOnUpgradeFinished;
        base.Disabled();
    }

    /// <summary>
    /// Called only when there is an obstacle. If this very card is selected, the hint appears only
    /// with full slots, because otherwise the button already says AlreadyEquipped. If another card
    /// of the same skill is selected, the hint names it as the one to take off. With none of that
    /// skill selected, the slots are full of others, and any of them will do.
    /// </summary>
    private string GetUseHint()
    {
        var cards = SkillCardController.Instance;
        if (cards.IsSkillCardSelected(Card))
            return cards.HasEquipedSkills() ? Texts.Get("SkillOverview.Equipped") : "";
        var sameSkill = cards.GetCurrentSelectedSkillCardOfType(Card.SkillType);
        return sameSkill.SkillType == ActiveSkillType.None
            ? Texts.Get("SkillOverview.TakeOffAny")
            : Texts.Get("SkillOverview.TakeOff").Replace("[SkillName]", Texts.Get(sameSkill.TitleTerm));
    }

    private void ShowUpgrade()
    {
        // Both are hidden first, because SetUpgradeButton shows one and never hides the other.
        UpgradeButtonObject.SetActive(false);
        UpgradeLockedObject.SetActive(false);
        SkipButtonObject.SetActive(Card.IsUpgrading);
        UpgradeTimer.Object.SetActive(Card.IsUpgrading);
        NoCopyObject.SetActive(!Card.IsUpgrading && Card.Amount < 1);
        if (Card.IsUpgrading)
        {
            SetSkipButton();
            SetWaitingTime();
        }
        else if (Card.Amount > 0)
            SetUpgradeButton(CanStartUpgrade);

        // A running upgrade still has a target to show, although CanStartUpgrade is false by then.
        // The duration below goes by CanStartUpgrade, because the timer replaces it during an
        // upgrade.
        bool hasTarget = Card.IsUpgrading || CanStartUpgrade;
        TargetTitleText.Value = Texts.Get(Card.IsEpicSkill() ? "SkillOverview.Copy" : NextTier.TitleTerm);
        UpgradeDurationText.Object.SetActive(CanStartUpgrade);
        UpgradeDurationText.Value = Texts
            .Get("SkillOverview.Duration")
            .Replace("[Time]", Helpers.GetTimeStringFromTimeSpan(Card.UpgradeDuration));
        TargetSkillCard.Object.SetActive(hasTarget);
        TargetSkillCard.InitSkillCard(NextTier.CopyForDisplay(), isInit: true);
        // Lights the one star mark and the one godray that match the target: with 3 stars that is
        // element 2 of each list. Without a target they are all switched off.
        foreach (var marks in (List<SceneObject>[])[TargetSkillCardStarObjects, TargetSkillCardGodrayObjects])
            for (int i = 0; i < marks.Count; i++)
                marks[i].SetActive(hasTarget && NextTier.Stars == i + 1);
    }

    /// <summary>
    /// Reacts if the shown card is either the one that was upgraded or the one that came out of it,
    /// and ignores upgrades of other cards. While closing, a redraw would be pointless.
    /// </summary>
    private void HandleOnUpgradeFinished(ActiveSkillData currentSkillData, ActiveSkillData targetSkillData)
    {
        if (isClosing || (Card != currentSkillData && Card != targetSkillData))
            return;
        // the tutorial hides the close button, and goes on when the new card has landed
        if (IsInTutorial)
            ActionClose();
        else
            Init(Card);
    }
}
