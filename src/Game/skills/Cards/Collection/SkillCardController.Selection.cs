/*
 * Keeps the selection as two references to card records, where noneSkill with ID 0 marks an empty
 * slot, so neither is ever null. Cards enter through AddSkillToSelection, guarded by CanAddSkill,
 * and leave through RemoveSkillFromSelection or a quick equip. These changes end in
 * RaiseSelectionChanged, which requests a save before it tells the listeners.
 */
namespace Marchwyn.ActiveSkills;

// The two slots for the cards that the player takes into a match.
public sealed partial class SkillCardController
{
    /// <summary>The card is null when a quick equip replaced nothing.</summary>
    public delegate void OnSkillCardSelectionStateChangedHandler(
        ActiveSkillData? activeSkillData,
        bool isAddedToSelectedSkillCards
    );

    public static event OnSkillCardSelectionStateChangedHandler? OnSkillCardSelectionStateChanged;

    private ActiveSkillData selectedSkillCard1;
    private ActiveSkillData selectedSkillCard2;

    /// <summary>
    /// Builds a new list on each call, so a loop over it may change the slots meanwhile.
    /// </summary>
    public List<ActiveSkillData> GetCurrentSelectedSkillCards() => [selectedSkillCard1, selectedSkillCard2];

    /// <summary>0 stands for an empty slot.</summary>
    public List<int> GetCurrentSelectedSkillIds() => [selectedSkillCard1.ID, selectedSkillCard2.ID];

    public List<ActiveSkillType> GetCurrentSelectedSkillTypes() =>
        [selectedSkillCard1.SkillType, selectedSkillCard2.SkillType];

    public ActiveSkillData GetCurrentSelectedSkillCardOfType(ActiveSkillType type) =>
        selectedSkillCard1.SkillType == type ? selectedSkillCard1
        : selectedSkillCard2.SkillType == type ? selectedSkillCard2
        : noneSkill;

    [PublicAPI]
    public ActiveSkillData GetCurrentActiveSkillData(ActiveSkillType type) => GetCurrentSelectedSkillCardOfType(type);

    /// <summary>
    /// Compares ids, so noneSkill counts as selected while a slot is empty; ReduceSkillHealth
    /// therefore rules it out first.
    /// </summary>
    public bool IsSkillCardSelected(ActiveSkillData card) =>
        card.ID == selectedSkillCard1.ID || card.ID == selectedSkillCard2.ID;

    /// <summary>Both slots hold a card.</summary>
    public bool HasEquipedSkills() => selectedSkillCard1 != noneSkill && selectedSkillCard2 != noneSkill;

    /// <summary>
    /// The type checks keep two tiers of one skill apart: with 1050 equipped, 1051 is refused. They
    /// also refuse noneSkill, whose type matches that of the empty slot.
    /// </summary>
    public bool CanAddSkill(ActiveSkillData card) =>
        !HasEquipedSkills()
        && card.Amount >= 1
        && card.SkillType != selectedSkillCard1.SkillType
        && card.SkillType != selectedSkillCard2.SkillType;

    public void AddSkillToSelection(ActiveSkillData card)
    {
        // A refused card changes nothing and raises no event, so callers that must know ask
        // CanAddSkill first.
        if (!CanAddSkill(card))
            return;
        if (selectedSkillCard1 == noneSkill)
            selectedSkillCard1 = card;
        else
            selectedSkillCard2 = card;
        RaiseSelectionChanged(card, isAdded: true);
    }

    /// <summary>Raises its event even if no slot held the card.</summary>
    public void RemoveSkillFromSelection(ActiveSkillData card)
    {
        if (selectedSkillCard1.ID == card.ID)
            selectedSkillCard1 = noneSkill;
        if (selectedSkillCard2.ID == card.ID)
            selectedSkillCard2 = noneSkill;
        RaiseSelectionChanged(card, isAdded: false);
    }

    public void ResetSelectedSkills()
    {
        RemoveSkillFromSelection(selectedSkillCard1);
        RemoveSkillFromSelection(selectedSkillCard2);
    }

    /// <summary>The quick equip during a match; the type <c>None</c> replaces an empty slot.</summary>
    public void ReplaceSkillFromSelection(ActiveSkillType skillType, int skillID)
    {
        ActiveSkillData? replaced = null;
        // The right side is read before either assignment, so replaced receives the old card and
        // not noneSkill.
        if (selectedSkillCard1.SkillType == skillType)
            (replaced, selectedSkillCard1) = (selectedSkillCard1, noneSkill);
        if (selectedSkillCard2.SkillType == skillType)
            (replaced, selectedSkillCard2) = (selectedSkillCard2, noneSkill);
        // Null means that neither slot had this type; a replaced empty slot passes noneSkill.
        RaiseSelectionChanged(replaced, isAdded: false);
        SwarmGroupController.Instance.OrNull()?.HandleOnSkillCardBroken(replaced);
        // The old card has to be out by now, or CanAddSkill would refuse a new one of the same
        // type. If the new card is refused anyway, the slot stays empty.
        AddSkillToSelection(GetSkillDataById(skillID));
    }

    private void RaiseSelectionChanged(ActiveSkillData? card, bool isAdded)
    {
        SaveController.RequestSave();
        SafeCall.Raise(this, OnSkillCardSelectionStateChanged, handler => handler(card, isAdded));
    }

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime)
    {
        // ChangeAmount leaves the slots alone, so a card can still be equipped after its last copy
        // has gone.
        foreach (var card in GetCurrentSelectedSkillCards())
            if (card.Amount == 0)
                RemoveSkillFromSelection(card);
    }
}
