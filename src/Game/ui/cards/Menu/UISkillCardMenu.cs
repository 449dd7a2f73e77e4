/*
 * Builds a widget for each card when the screen is enabled and keeps it in displayedSkillCards,
 * where the flights look up their start and target. Selection events fill or empty the two slots
 * and refresh the hint, while a level-up rebuilds everything through ClearRows and FillRows. Rows
 * and dictionary must be filled and cleared together. Enabled and Disabled subscribe and
 * unsubscribe in pairs, as the events are static and would otherwise keep calling a closed screen.
 */
namespace Marchwyn.UI;

/// <summary>The card screen: the collection in a row per tier, and the two equipped cards.</summary>
public sealed partial class UISkillCardMenu : Component
{
    /// <summary>
    /// Keyed by card ID; the equipped slots are not in here.
    /// </summary>
    private readonly Dictionary<int, UISkillCard> displayedSkillCards = [];

    public SceneObject SkillCardsStar1Content { get; set; }
    public SceneObject SkillCardsStar2Content { get; set; }
    public SceneObject SkillCardsStar3Content { get; set; }
    public SceneObject SkillCardsStar4Content { get; set; }
    public Template SkillEntryPref { get; set; }
    public UISelectedSkillCard SelectedSkill1 { get; set; }
    public UISelectedSkillCard SelectedSkill2 { get; set; }

    /// <summary>Tells the next step.</summary>
    public Text HintText { get; set; }

    // how many of the cards are unlocked
    public Image UnlockedBar { get; set; }
    public Text UnlockedText { get; set; }

    /// <summary>
    /// Ordered by stars: a card with 3 stars belongs at index 2.
    /// </summary>
    private SceneObject[] Rows =>
        [SkillCardsStar1Content, SkillCardsStar2Content, SkillCardsStar3Content, SkillCardsStar4Content];

    /// <param name="parameter">A card that has just been repaired, if any.</param>
    public void InitScreen(object? parameter)
    {
        if (parameter is ActiveSkillData repaired)
            PlaySkillRepairFinishAnimation(repaired);
        // The check for worn cards comes last, so it runs only if a popup may open at all.
        if (
            !GameController.Instance.GameCanceled
            && MainUIController.Instance.CheckRepairAtSkillCardMenu
            && !UIFeedbackController.Instance.IsBusy
            && SkillCardController.Instance.CheckForRepairEquipdSkills(false) is { } worn
        )
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.AskForSkillRepair, worn, false);
    }

    public void ActionPlay() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen, false);

    public void ActionClose() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen);

    /// <summary>
    /// The first slot wins when both are empty; null means that both are in use.
    /// </summary>
    public UISelectedSkillCard? GetEmptySelectedSkillCardSlot() =>
        !SelectedSkill1.IsThisSlotInUse() ? SelectedSkill1
        : !SelectedSkill2.IsThisSlotInUse() ? SelectedSkill2
        : null;

    /// <summary>
    /// Null for a card without a widget, which callers must expect: FillRows leaves some cards out,
    /// and ClearRows removes them all.
    /// </summary>
    public UISkillCard? GetSkillCard(int skillCardId) => displayedSkillCards.GetValueOrDefault(skillCardId);

    /// <summary>
    /// The ID must not be displayed yet, or Add throws.
    /// </summary>
    public void CreateSkillEntry(ActiveSkillData skillData, SceneObject parentTransform)
    {
        var widget = SkillEntryPref.Create<UISkillCard>(parent: parentTransform);
        widget.InitSkillCard(skillData, isInit: true);
        displayedSkillCards.Add(skillData.ID, widget);
        // Must follow Add, because it finds the widget by its ID. It gives a widget rebuilt during
        // a flight its count back.
        ShowCardsInFlight(skillData.ID);
    }

    public void InitSelectedSkillCards(List<ActiveSkillData> currentSelectedSkillCards, bool isInit)
    {
        // A missing entry becomes empty card data: with one card selected, the second slot is
        // cleared.
        SelectedSkill1.InitSkillCard(currentSelectedSkillCards.ElementAtOrDefault(0) ?? new(), isInit);
        SelectedSkill2.InitSkillCard(currentSelectedSkillCards.ElementAtOrDefault(1) ?? new(), isInit);
        ShowHint();
    }

    protected override void Enabled()
    {
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        SkillCardController.OnUpgradeFinished += HandleOnUpgradeFinished;
        Level.OnLevelUp += HandleOnLevelUp;
        // EndAllFlights leaves the blocker as it is, so a screen closed during a flight has to
        // release it here.
        GambleWinAnimationTapBlockerObject.SetActive(false);
        FillRows();
    }

    protected override void Disabled()
    {
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        SkillCardController.OnUpgradeFinished -= HandleOnUpgradeFinished;
        Level.OnLevelUp -= HandleOnLevelUp;
        ClearRows();
        EndAllFlights();
    }

    private void ShowHint() =>
        HintText.Term = GetEmptySelectedSkillCardSlot() is null ? "CardMenu.Hint.Full" : "CardMenu.Hint";

    private void FillRows()
    {
        var rows = Rows;
        // Cards of type None are left out, and so are those with no matching row: 0 or 5 stars
        // give index -1 or 4, for which ElementAtOrDefault returns null.
        foreach (var card in SkillCardController.Instance.GetAllSkillDatas())
            if (card.SkillType != ActiveSkillType.None && rows.ElementAtOrDefault(card.Stars - 1) is { } row)
                CreateSkillEntry(card, row);
        InitSelectedSkillCards(SkillCardController.Instance.GetCurrentSelectedSkillCards(), isInit: true);

        int unlocked = displayedSkillCards.Values.Count(static widget =>
            widget.GetActiveSkillData()?.IsSkillUnlocked() == true
        );
        // The cast comes before the division to keep the fraction: 5 of 20 fill 0.25. Max avoids
        // dividing by zero when no card is displayed.
        UnlockedBar.Fill = (float)unlocked / Math.Max(displayedSkillCards.Count, 1);
        UnlockedText.Value = $"{unlocked}/{displayedSkillCards.Count}";
    }

    private void ClearRows()
    {
        Array.ForEach(Rows, Helpers.ClearSlot);
        displayedSkillCards.Clear();
    }

    private void HandleOnLevelUp(int level)
    {
        // Clearing comes first, since FillRows would otherwise add the same IDs twice and throw.
        // Flights in the queue go on.
        ClearRows();
        FillRows();
    }

    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? skillData, bool isAddedToSelectedSkillCards)
    {
        if (skillData is null)
            return;
        // An added card goes to the first empty slot; if both are in use, nothing changes.
        if (isAddedToSelectedSkillCards)
            GetEmptySelectedSkillCardSlot()?.InitSkillCard(skillData, isInit: false);
        else
            // the event is also raised for a card that was in neither slot
            foreach (var slot in (UISelectedSkillCard[])[SelectedSkill1, SelectedSkill2])
                if (slot.GetCurrentActiveSkillId() == skillData.ID)
                    slot.InitSkillCard(new ActiveSkillData(), isInit: false);
        // Comes after the slots have changed, because the hint depends on whether one is empty.
        ShowHint();
    }
}
