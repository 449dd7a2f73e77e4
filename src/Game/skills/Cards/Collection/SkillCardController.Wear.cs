namespace Marchwyn.ActiveSkills;

// Cards wear with each use, recover with each kill, and are repaired between matches.
public sealed partial class SkillCardController
{
    /// <summary>How often a card is used in a usual match.</summary>
    private const int UsesPerMatch = 8;

    private readonly List<ActiveSkillData> brokenCards = [];

    /// <summary>What broke in the latest match.</summary>
    public IReadOnlyList<ActiveSkillData> BrokenCards => brokenCards;

    /// <summary>Books one use by the local player's army. Only equipped cards wear.</summary>
    public void ReduceSkillHealth(int skillId)
    {
        var card = GetSkillDataById(skillId);
        if (card == noneSkill || !IsSkillCardSelected(card))
            return;
        SaveController.RequestSave();
        if (!card.ReduceSkillHealth())
        {
            Raise(OnSkillCardHealthChanged, card);
            return;
        }
        brokenCards.Add(card);
        Raise(OnSkillCardBroken, card);
        RemoveSkillFromSelection(card);
        AnalyticsController.Instance.LogEvent("SkillCardBroken", new() { ["Type"] = $"{card.SkillType}*{card.Stars}" });
        AnalyticsController.Instance.SkillCardBrokenCounter++;
    }

    /// <summary>Repairs the card. Call it in the commit that takes the price.</summary>
    public void SetSkillHealthToMaxValue(ActiveSkillData card) =>
        SaveController.Commit(() =>
        {
            card.SetSkillHealthToMaxValue();
            Raise(OnSkillCardHealthChanged, card);
            QuestController.Instance.CheckQuests(QuestType.Repair, QuestTargetType.Skill, 1);
        });

    /// <summary>The first card that needs repair, equipped ones first; null if there is none.</summary>
    public ActiveSkillData? CheckForRepairEquipdSkills(bool onlySelected) =>
        GetCurrentSelectedSkillCards().Find(NeedsRepair)
        ?? (onlySelected ? null : Cards.Find(static card => card.Amount >= 1 && NeedsRepair(card)));

    public static bool NeedsRepair(ActiveSkillData card) =>
        IsKept(card) && card.Health <= Balancing.Instance.MinSkillHealthForRepair;

    /// <summary>The player can lose the card in the next match if he beats nobody.</summary>
    public static bool MayBreak(ActiveSkillData card) =>
        NeedsRepair(card) || (IsKept(card) && card.Health <= UsesPerMatch * card.UsageCost);

    /// <summary>A last copy in upgrade is exchanged for a new card, however worn it is.</summary>
    private static bool IsKept(ActiveSkillData card) =>
        card.ID != 0 && (!card.IsUpgrading || card.IsEpicSkill() || card.Amount > 1);

    private void HandleOnRestart() => brokenCards.Clear();

    private void HandleOnPlayerKilled(int victimId, int killerId, bool isVictimHuman, SwarmController.HitByType hitBy)
    {
        if (killerId != Multiplayer.Client.LocalPlayer.Actor)
            return;
        foreach (var card in GetCurrentSelectedSkillCards())
        {
            if (card == noneSkill)
                continue;
            card.RestoreHealth();
            SaveController.RequestSave();
            DebugController.Log("Restored health to: " + card.Health);
            Raise(OnSkillCardHealthChanged, card);
        }
    }
}
