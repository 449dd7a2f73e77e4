/*
 * Draws one card record onto the widgets that SkillCardParts names, and redraws as the game
 * reports changes. InitSkillCard(ActiveSkillData) is the centre: it stores the record, works out
 * the spare copies and refreshes the widgets; amount changes and landing cards lead back to it,
 * while selection, health and tick events refresh only what they affect. The handlers are
 * subscribed from Enabled to Disabled, and those that get a record ignore other cards by ID. Until
 * a first record is stored, the handlers find none and leave the widgets alone.
 */
namespace Marchwyn.UI;

/// <summary>
/// Shows one card of the collection and follows its changes; the base of all card widgets. It goes on an object with
/// <see cref="SkillCardParts"/>, such as the template SkillCard.
/// </summary>
public partial class UISkillCard : Component
{
    private const int MaxRedHealthPercent = 33;
    private const int MaxYellowHealthPercent = 66;
    private const float HourglassTurnSeconds = 0.25f;

    /// <summary>
    /// Subtracted from the owned amount in GetSpareCopies, so it affects dimming and tapping as
    /// well as the number.
    /// </summary>
    private int cardsInFlight;

    public SkillCardParts Parts => field ??= Object.GetRequired<SkillCardParts>();

    /// <summary>The last request of <see cref="SetState"/>.</summary>
    public bool IsFold { get; private set; }

    /// <summary>
    /// Copies that the player owns already, but that are still flying here: the amount counts them once this is
    /// lowered again.
    /// </summary>
    public int CardsInFlight
    {
        get => cardsInFlight;
        set
        {
            // Compared before the field is overwritten. With 5 copies owned and none equipped,
            // lowering the value from 2 to 1 raises the shown amount from 3 to 4 and punches it;
            // raising it or setting the same value redraws without the punch.
            bool hasLanded = value < cardsInFlight;
            cardsInFlight = value;
            if (ActiveSkillData is not { } card)
                return;
            if (hasLanded)
                ShowAmountChange(card);
            else
            {
                Amount?.Forget();
                InitSkillCard(card);
            }
        }
    }

    protected ActiveSkillData? ActiveSkillData { get; private set; }

    private CardAmountLabel? Amount =>
        field ??= Parts.SkillCardAmountText is { } text ? new CardAmountLabel(text) : null;

    public static Sprite? GetHealthBarFillSprite(int healthPercent) =>
        AtlasManager.FindMenuSprite(GetHealthBarSpriteName(healthPercent));

    /// <summary>
    /// The arms are tried from the top and both limits are inclusive: 33 is red, 34 and 66 are
    /// yellow, 67 is green.
    /// </summary>
    internal static string GetHealthBarSpriteName(int healthPercent) =>
        healthPercent switch
        {
            <= MaxRedHealthPercent => "ActiveSkillHealthBar_Red",
            <= MaxYellowHealthPercent => "ActiveSkillHealthBar_Yellow",
            _ => "ActiveSkillHealthBar_Green",
        };

    public ActiveSkillData? GetActiveSkillData() => ActiveSkillData;

    /// <summary>-1 while no card is shown.</summary>
    public int GetCurrentActiveSkillId() =>
        ActiveSkillData is { SkillType: not ActiveSkillType.None } card ? card.ID : -1;

    /// <summary>The tap: opens the card's details, or tells what unlocks it.</summary>
    public virtual void ActionAddSkill()
    {
        // Comes before the null check, so that an empty widget reacts to the tap too.
        QuickPunchHighlightCard();
        if (ActiveSkillData is not { } card)
            return;
        bool isUnlocked = card.IsSkillUnlocked();
        if (isUnlocked)
        {
            card.SetSeen();
            Parts.GoIsNewBadge?.SetActive(false);
        }
        UIFeedbackController.Instance.OpenFeedbackScreen(
            isUnlocked ? FeedbackScreen.SkillOverview : FeedbackScreen.SkillProgress,
            card
        );
    }

    /// <summary>With <paramref name="isInit"/> a variant appears at once, without its animation.</summary>
    public virtual void InitSkillCard(ActiveSkillData skillData, bool isInit) => InitSkillCard(skillData);

    public void InitSkillCard(ActiveSkillData skillData)
    {
        // Stored first, because SetHealthBar reads the property and not the parameter.
        ActiveSkillData = skillData;
        // A record with ID 0 counts as not equipped, without asking the controller.
        bool isEquipped = skillData.ID != 0 && SkillCardController.Instance.IsSkillCardSelected(skillData);
        // With 4 copies owned, one in flight and the card equipped, 2 are shown.
        int shown = GetSpareCopies(skillData, isEquipped);
        bool isMatchResult =
            UIFeedbackController.Instance.CurrentFeedbackScreen == FeedbackScreen.SkillMatchResultProgress;

        ShowSprites(skillData);
        ShowLock(skillData);
        ShowUpgrade(skillData);
        SetHealthBar();
        // The match result keeps the picture tinted as available even without a spare copy; the
        // stock follows the copies on every screen.
        Parts.TintPicture(isMatchResult || shown >= 1);
        Parts.TintStock(shown >= 1);
        Parts.TintBack(true);
        Amount?.Show(shown);
        Parts.GoIsNewBadge?.SetActive(skillData.IsNewInCollection);
        Parts.EquippedMark?.SetActive(isEquipped);
        Parts.SkillCardAddButton?.IsInteractable = CanBeTapped(skillData, shown);
    }

    /// <summary>
    /// Lasts only until the next InitSkillCard, which sets the button and the three tints anew.
    /// </summary>
    public void DisableCard()
    {
        Parts.SkillCardAddButton?.IsInteractable = false;
        Parts.TintPicture(false);
        Parts.TintStock(false);
        Parts.TintBack(false);
    }

    [PublicAPI]
    public void SetAmountParentTransform(SceneObject parentTransform) =>
        Parts.SkillCardAmountText?.Object.Parent?.SetParent(parentTransform);

    public void StartAmountTween() => Amount?.Punch();

    [PublicAPI]
    public void KillAmountTween() => Amount?.StopPunch();

    [PublicAPI]
    public void AddSkillHealth(float value)
    {
        ActiveSkillData?.AddSkillHealth(value);
        SetHealthBar();
    }

    public void SetHealthBar()
    {
        if (Parts.SelectedSkillCardHealthBar is not { } bar || ActiveSkillData is not { } card)
            return;
        // A card without maximum health gets an empty bar, which also makes it red.
        bar.Fill = card.MaxHealth > 0 ? card.GetCurrentHealthProgress() : 0;
        // Reads the fill back, so the fill has to be set first. Rounding comes before the limits:
        // a fill of 0.337 becomes 34 and is yellow.
        bar.Sprite = GetHealthBarFillSprite((int)MathF.Round(bar.Fill * 100));
        // Counts owned copies, not spare ones: an equipped last copy can be marked as worn.
        Parts.WornMark?.SetActive(card.Amount >= 1 && !card.IsUpgrading && SkillCardController.NeedsRepair(card));
    }

    protected override void Enabled()
    {
        // Static events hold on to their handlers, so each one added here needs its removal in
        // Disabled. Enabling draws nothing by itself.
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        SkillCardController.OnSkillCardAmountChanged += HandleOnSkillCardAmountChanged;
        SkillCardController.OnSkillCardHealthChanged += HandleOnSkillCardHealthChanged;
        TimeController.OnTickAction += HandleOnTickAction;
    }

    protected override void Disabled()
    {
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        SkillCardController.OnSkillCardAmountChanged -= HandleOnSkillCardAmountChanged;
        SkillCardController.OnSkillCardHealthChanged -= HandleOnSkillCardHealthChanged;
        TimeController.OnTickAction -= HandleOnTickAction;
    }

    /// <summary>Whether this is the card that is shown.</summary>
    protected bool IsOwn(ActiveSkillData? skillData) => skillData is not null && skillData.ID == ActiveSkillData?.ID;

    protected virtual void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? skillData, bool selected)
    {
        if (!IsOwn(skillData) || ActiveSkillData is not { } card)
            return;
        // Takes the selection from the event and the amount from the stored record. With 3 copies
        // and none in flight, selecting shows 2 with a change of -1, deselecting shows 3 with a
        // change of 1.
        int shown = GetSpareCopies(card, selected);
        Parts.SkillCardAddButton?.IsInteractable = CanBeTapped(card, shown);
        Parts.TintPicture(shown >= 1);
        Parts.TintStock(shown >= 1);
        Parts.EquippedMark?.SetActive(selected);
        Amount?.Show(shown, change: selected ? -1 : 1);
        StartAmountTween();
    }

    protected virtual void HandleOnSkillCardAmountChanged(ActiveSkillData skillData)
    {
        if (IsOwn(skillData))
            ShowAmountChange(skillData);
    }

    // on the card menu every card opens its popup: also a locked one, and one whose only copy is equipped
    private static bool CanBeTapped(ActiveSkillData card, int spareCopies) =>
        card.SkillType != ActiveSkillType.None
        && (
            MainUIController.Instance.CurrentGameScreen == GameScreen.SkillCardMenu
            || (spareCopies > 0 && !card.IsUpgrading)
        );

    // an equipped card whose last copy went into an upgrade would count as -1
    private int GetSpareCopies(ActiveSkillData card, bool isEquipped) =>
        Math.Max(card.Amount - cardsInFlight - (isEquipped ? 1 : 0), 0);

    private void ShowAmountChange(ActiveSkillData card)
    {
        InitSkillCard(card);
        StartAmountTween();
    }

    private void ShowSprites(ActiveSkillData card)
    {
        Parts.Look?.Show(card.SkillType, card.Stars);
        Parts.SkillCardAmountBackgroundImage?.Sprite = AtlasManager.FindMenuSprite("Tab_Bubble");
        SetTierSprite(Parts.SkillCardSlotBackgroundImage, "SkillCardSlotBackground_", card);
        SetTierSprite(Parts.SelectedSkillCardHealthbarBackground, "ActiveSkillHealthBar_", card);
        // Look has already been given the type and stars; the separate icon and background are
        // only for widgets without it.
        if (Parts.Look is not null)
            return;
        // The sprite is found by the name of the enum member, so renaming a skill type needs a
        // renamed sprite.
        Parts.SkillCardIconImage.Sprite = AtlasManager.FindMenuSprite($"{card.SkillType}");
        SetTierSprite(Parts.SkillCardBackgroundIconImage, "SkillCardBackground_", card);
    }

    // the empty record has no stars, and is drawn like the first tier
    private static void SetTierSprite(Image? image, string prefix, ActiveSkillData card) =>
        image?.Sprite = AtlasManager.FindMenuSprite(prefix + Math.Max(card.Stars, 1));

    private void ShowLock(ActiveSkillData card)
    {
        if (Parts.SkillCardObjects is not { } front)
            return;
        bool isUnlocked = card.IsSkillUnlocked();
        front.SetActive(isUnlocked);
        Parts.EpicSkillCardEffectFrameObject?.SetActive(isUnlocked && card.IsEpicSkill());
        Parts.UiLevelLock?.SetLevelLock(card.UnlockLevel);
        if (isUnlocked)
            return;
        SetTierSprite(Parts.SkillCardBacksideBackgroundImage, "SkillCardBacksideLocked_", card);
        SetTierSprite(Parts.SkillCardBacksideRibbonImage, "SkillCardBacksideLockedBanner_", card);
    }

    private void ShowUpgrade(ActiveSkillData card)
    {
        // Runs on each tick as well, so the display disappears once the record stops upgrading.
        Parts.UpgradingGo?.SetActive(card.IsUpgrading);
        if (!card.IsUpgrading)
            return;
        var timeLeft = card.GetUpgradeTimeLeft();
        // If the time runs out while the record still says upgrading, the timer stays at zero
        // instead of going negative.
        Parts
            .UpgradeTimerText
            ?.Value = Helpers.GetTimeStringFromTimeSpan(timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero);
        Parts.UpgradeProgressBar?.Fill = card.GetUpgradeProgress();
    }

    private void HandleOnSkillCardHealthChanged(ActiveSkillData skillData)
    {
        if (!IsOwn(skillData))
            return;
        // The event may bring another object with the same ID, and SetHealthBar reads the stored
        // one.
        ActiveSkillData = skillData;
        SetHealthBar();
    }

    private void HandleOnTickAction()
    {
        if (ActiveSkillData is not { } card || Parts.UpgradingGo is null)
            return;
        ShowUpgrade(card);
        if (card.IsUpgrading && Parts.ImageUpgradeTimer is { } hourglass)
            hourglass
                .Object.RotateTo(new Vector3(0, 0, hourglass.Object.LocalAngles.Z > 0 ? 0 : 180), HourglassTurnSeconds)
                .OnEnd(HandleOnTickRotationFinish);
    }

    /// <summary>
    /// Back to zero after the half turn, so that the next tick finds Z at 0 and turns to 180 again
    /// instead of backwards.
    /// </summary>
    private void HandleOnTickRotationFinish() => Parts.ImageUpgradeTimer?.Object.LocalAngles = Vector3.Zero;
}
