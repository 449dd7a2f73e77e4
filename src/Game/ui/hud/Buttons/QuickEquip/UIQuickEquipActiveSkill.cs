/*
 * Shows the player's cards in four rows by star count and swaps a tapped one into the running
 * match. InitScreen stores the card to replace, clears the rows and builds a widget for each card
 * through CreateSkillEntry. A widget's tap comes back to ActionQuickEquipSkill, which checks the
 * swap again, hands it to the local army and closes the panel. InitScreen has to run before a tap,
 * since the swap reads SkillToReplace.
 */
namespace Marchwyn.UI;

/// <summary>The panel for replacing a card during a match: the collection, in four rows by stars.</summary>
public sealed class UIQuickEquipActiveSkill : Component
{
    public delegate void OnInitCompleteHandler();

    public static event OnInitCompleteHandler? OnInitComplete;

    private List<ActiveSkillType> activeSkillTypes = [];

    /// <summary>Whether the player may swap cards now.</summary>
    public static bool IsAllowed =>
        !LiveMissionController.Instance.Rules.LendsRangeAttack
        && (SwarmGroupController.Instance.OrNull() is not { } army || (army.IsAlive() && !army.IsGoldenGoat));

    public SceneObject SkillCardsStar1Content { get; set; }
    public SceneObject SkillCardsStar2Content { get; set; }
    public SceneObject SkillCardsStar3Content { get; set; }
    public SceneObject SkillCardsStar4Content { get; set; }

    /// <summary>The card widget.</summary>
    public Template SkillEntryPref { get; set; }

    public SceneObject CloseButton { get; set; }

    /// <summary>The card that is to be replaced; None fills an empty slot.</summary>
    public ActiveSkillType SkillToReplace { get; private set; }

    public void InitScreen(ActiveSkillType skillType)
    {
        SkillToReplace = skillType;
        SceneObject[] rows =
        [
            SkillCardsStar1Content,
            SkillCardsStar2Content,
            SkillCardsStar3Content,
            SkillCardsStar4Content,
        ];
        foreach (var row in rows)
            Helpers.ClearSlot(row);
        // Read before the cards are built, because CreateSkillEntry looks each card up here to
        // disable those that are already equipped.
        activeSkillTypes = [.. SkillCardController.Instance.GetCurrentSelectedSkillTypes()];
        foreach (var card in SkillCardController.Instance.GetAllSkillDatas())
        {
            // Stars count from 1 and rows from 0, so a card with 3 stars goes to rows[2]. Cards
            // with 0 or more than 4 stars are left out, which keeps the index in range.
            if (card.SkillType != ActiveSkillType.None && card.Stars >= 1 && card.Stars <= rows.Length)
                CreateSkillEntry(card, rows[card.Stars - 1]);
        }
        var tutorial = TutorialController.Instance;
        if (tutorial.CurrentDialogIndex == TutorialDialogs.HoldLeftButton)
            StartRoutine(
                tutorial.LoadZurazDialogAndStartHeroTutorial(
                    TutorialDialogs.ChooseDragon,
                    Enums.ZurazDialogCharacter.SoldierNeutral
                )
            );
        OnInitComplete?.Invoke();
    }

    public void CreateSkillEntry(ActiveSkillData skillData, SceneObject parentTransform)
    {
        var card = SkillEntryPref.Create(parent: parentTransform).GetRequired<UIQuickEquipSkillCard>();
        card.InitSkillCard(skillData, true);
        if (activeSkillTypes.Contains(skillData.SkillType) || !skillData.IsSkillUnlocked())
            card.DisableCard();
    }

    public void ActionQuickEquipSkill(ActiveSkillData activeSkillData)
    {
        // the match goes on under the panel: the card to replace may have broken, or a mission forbid the swap
        var equipped = SkillCardController.Instance.GetCurrentSelectedSkillTypes();
        // A card that has left the selection is swapped as None, that is, into an empty slot. If
        // there is no empty slot either, the next check fails and the panel closes without a swap.
        var replaced = equipped.Contains(SkillToReplace) ? SkillToReplace : ActiveSkillType.None;
        if (IsAllowed && equipped.Contains(replaced))
            SwarmGroupController.Instance.OrNull()?.QuickEquipActiveSkill(activeSkillData.ID, replaced);
        ActionOnClose();
    }

    public void ActionOnClose() => Object.SetActive(false);

    protected override void Enabled() => CloseButton.SetActive(!TutorialController.Instance.IsInTutorial);
}
