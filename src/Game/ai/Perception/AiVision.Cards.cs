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

    /// <summary>Exchanges the bot's cards for ones that suit the live mission.</summary>
    public void ChooseSkillCards()
    {
        if (mySwarmGroupController.OrNull() is not { } army || army.IsPlayerGroup())
            return;
        CancelCalls(nameof(ChooseSkillCards));
        // leaving the match stops its mission, which is a change too
        if (!OptionController.Instance.IsSmartAiEnabled() || !Multiplayer.Client.IsInRoom)
            return;
        SetAiActionCooldown(AiAction.ChangeSkillCard, 1);
        var mission = LiveMissionController.Instance.Rules;
        // a mission without a set of its own is played with the usual cards
        var set =
            GetLiveMissionSkillCardSet(mission.LiveMissionType) ?? GetLiveMissionSkillCardSet(LiveMissionType.None);
        int[] tiers = BotCardPicker.GetTiers(BotDifficulty);
        var kinds = set is null || tiers.Length == 0 ? [] : BotCardPicker.PickKinds(set, IsGiantNear());
        if (kinds.Count == 0)
            return;
        // a lent card stays for the whole mission
        var kept = mission.LendsRangeAttack ? ActiveSkillType.RangeAttack : ActiveSkillType.None;
        var cards = army.GetActiveSkills().ConvertAll(static skill => skill.GetActiveSkillData());
        cards.RemoveAll(card => card.SkillType == kept);
        cards.ForEach(army.SendSkillCardBroken);
        foreach (var kind in kinds)
        {
            if (kind != kept)
                QuickEquiptSkill(
                    kind,
                    tiers[RandomNumbers.Shared.Range(0, tiers.Length)],
                    SkillCardController.Instance.GetNoneSkill()
                );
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
