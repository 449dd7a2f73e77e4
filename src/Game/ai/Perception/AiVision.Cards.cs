namespace Marchwyn.AI;

// The bot's choice of skill cards.
public sealed partial class AiVision
{
    public static LiveMissionAiSkillCardSet? GetLiveMissionSkillCardSet(LiveMissionType liveMission) =>
        Balancing.Instance.LiveMissionAiSkillCardSets.Find(set => set.MissionType == liveMission);

    /// <summary>Picks a random entry's kind, and removes all entries of that kind.</summary>
    public static ActiveSkillType PickActiveSkillFromListAndRemove(List<AiSkillCardInfo> availableSkills)
    {
        if (availableSkills.Count == 0)
            return ActiveSkillType.None;
        var kind = availableSkills[RandomNumbers.Shared.Range(0, availableSkills.Count)].Type;
        availableSkills.RemoveAll(info => info.Type == kind);
        return kind;
    }

    /// <summary>A change takes two calls: the first discards the cards, the next one equips new ones.</summary>
    public void ChooseSkillCards()
    {
        if (mySwarmGroupController.OrNull() is not { } army || army.IsPlayerGroup())
            return;
        CancelCalls(nameof(ChooseSkillCards));
        // leaving the match stops its mission, which is a change too
        if (!OptionController.Instance.IsSmartAiEnabled() || !Multiplayer.Client.IsInRoom)
            return;
        var mission = LiveMissionController.Instance.GetCurrentLiveMissionType();
        // the arrow festival's range attack stays for the whole mission
        var kept = mission == LiveMissionType.ArrowFestival ? ActiveSkillType.RangeAttack : ActiveSkillType.None;
        var cards = army.GetActiveSkills().ConvertAll(static skill => skill.GetActiveSkillData());
        cards.RemoveAll(card => card.SkillType == kept);
        if (cards.Count > 0)
        {
            float seconds = RandomNumbers.Shared.Range(1f, 2f);
            SetAiActionCooldown(AiAction.ChangeSkillCard, seconds / BotDifficulty.SkillSet.ChangeSkillCardCooldown);
            cards.ForEach(army.SendSkillCardBroken);
            return;
        }
        SetAiActionCooldown(AiAction.ChangeSkillCard, 1);
        if (GetLiveMissionSkillCardSet(mission) is not { } set)
            return;
        var (first, second) = BotCardPicker.PickKinds(set);
        foreach (var kind in (ActiveSkillType[])[first, second])
        {
            if (kind != kept && BotCardPicker.PickTier(BotDifficulty) is { } tier)
                QuickEquiptSkill(kind, tier, SkillCardController.Instance.GetNoneSkill());
        }
    }

    /// <summary>Replaces a card on all clients. The tier counts from 0.</summary>
    public void QuickEquiptSkill(ActiveSkillType skillType, int tier, ActiveSkillData oldActiveSkillData)
    {
        int id = SkillCardController.Instance.GetActiveSkillData(skillType).ID + tier;
        if (id == oldActiveSkillData.ID || mySwarmGroupController.OrNull() is not { } army)
            return;
        if (AiController.Instance.IsDebug)
            DebugController.Log(
                $"{Time.Now} | Player {army.GetPlayerName()} | SkillCards: "
                    + $"{(ActiveSkills.ActiveSkills)oldActiveSkillData.ID} -> {(ActiveSkills.ActiveSkills)id}"
            );
        if (oldActiveSkillData.ID > 0)
            army.SendSkillCardBroken(oldActiveSkillData);
        if (skillType != ActiveSkillType.None)
            army.QuickEquipActiveSkill(id, oldActiveSkillData.SkillType);
    }

    private void HandleOnLiveMissionChanged() =>
        CallLater(nameof(ChooseSkillCards), RandomNumbers.Shared.Range(0.5f, 2.5f));
}
