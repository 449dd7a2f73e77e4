namespace Marchwyn.AI;

/// <summary>Draws a bot's cards: their kinds from the live mission's set, their tiers from its difficulty.</summary>
internal static class BotCardPicker
{
    /// <summary>An essential kind comes first; None where the set has too few.</summary>
    public static (ActiveSkillType First, ActiveSkillType Second) PickKinds(LiveMissionAiSkillCardSet set)
    {
        var available = set.AiSkillCardInfos.FindAll(static info => info.Priority == Priority.Available);
        var essential = set.AiSkillCardInfos.FindAll(static info => info.Priority == Priority.Essential);
        var first = AiVision.PickActiveSkillFromListAndRemove(essential.Count > 0 ? essential : available);
        return (first, AiVision.PickActiveSkillFromListAndRemove(available));
    }

    /// <summary>A tier's index, 0 to 3; null when the difficulty allows none.</summary>
    public static int? PickTier(BotDifficulty difficulty)
    {
        bool[] isAllowed =
        [
            difficulty.SkillCardsTier1,
            difficulty.SkillCardsTier2,
            difficulty.SkillCardsTier3,
            difficulty.SkillCardsTier4,
        ];
        int[] tiers = [.. Enumerable.Range(0, isAllowed.Length).Where(tier => isAllowed[tier])];
        return tiers.Length == 0 ? null : tiers[RandomNumbers.Shared.Range(0, tiers.Length)];
    }
}
