namespace Marchwyn.AI;

/// <summary>Draws a bot's cards: their kinds from the live mission's set, their tiers from its difficulty.</summary>
internal static class BotCardPicker
{
    /// <summary>Up to two kinds; an essential one comes first.</summary>
    /// <param name="isGiantNear">A volley reaches an army that nobody dares to approach, so it is chosen first.</param>
    public static List<ActiveSkillType> PickKinds(LiveMissionAiSkillCardSet set, bool isGiantNear)
    {
        var available = set.AiSkillCardInfos.FindAll(static info => info.Priority == Priority.Available);
        var essential = set.AiSkillCardInfos.FindAll(static info => info.Priority == Priority.Essential);
        if (isGiantNear && available.Find(static info => info.Type == ActiveSkillType.RangeAttack) is { } volley)
            essential = [volley];
        var first = AiVision.PickActiveSkillFromListAndRemove(essential.Count > 0 ? essential : available);
        available.RemoveAll(info => info.Type == first);
        var second = AiVision.PickActiveSkillFromListAndRemove(available);
        return [.. new[] { first, second }.Where(static kind => kind != ActiveSkillType.None)];
    }

    /// <summary>The tiers that the difficulty allows, counted from 0.</summary>
    public static int[] GetTiers(BotDifficulty difficulty)
    {
        bool[] isAllowed =
        [
            difficulty.SkillCardsTier1,
            difficulty.SkillCardsTier2,
            difficulty.SkillCardsTier3,
            difficulty.SkillCardsTier4,
        ];
        return [.. Enumerable.Range(0, isAllowed.Length).Where(tier => isAllowed[tier])];
    }
}
