namespace Marchwyn.Tests.Kills;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Profile;

/// <summary>All that the player owns in the running game.</summary>
/// <param name="Records">The controllers' state, one on each line.</param>
/// <param name="Totals">Currencies, lifetime experience and league points, including the rewards that wait.</param>
internal sealed record Belongings(string Records, string Totals, bool HasWaitingRewards, bool HasQueuedGifts)
{
    private const string SlotsField = "SelectedSkillCards";
    private static readonly string[] CardFields = ["SkillCardInventory", "SkillCardHeroInventory"];

    public static Belongings Read()
    {
        var save = SaveSteps.SaveAll();
        var cards = JSONObject.Parse(save.SkillCardsData?.ToText()) ?? [];
        // a load moves a card that is equipped alone into the first slot
        cards[SlotsField] = JSONObject.CreateArray((cards[SlotsField] ?? []).Where(static id => id.AsInt() != 0));
        // the dots of new cards go out when their screen closes, after what closed it has been saved
        foreach (var card in CardFields.SelectMany(field => cards[field] ?? []))
            card["State"] = Math.Min(card.GetInt("State"), (int)ActiveSkillData.SkillState.IsNew);
        var waiting = JSONObject.Parse(Preferences.GetText(PendingRewards.Key)) ?? [];
        var gifts = JSONObject.Parse(Preferences.GetText(DailyRewardController.QueueKey)) ?? JSONObject.CreateArray();
        int Total(RewardType type, int owned) =>
            owned
            + gifts.Sum(gift => gift.GetInt("type") == (int)type ? gift.GetInt("value") : 0)
            + waiting.Select(Reward.Parse).Sum(reward => reward?.RewardType == type ? reward.RewardValue : 0);
        int xp = Level.CurrentXp + Enumerable.Range(1, Level.PlayerLevel - 1).Sum(Level.GetRequiredXpForLevel);

        uint points = GameController.Instance.LeaguePointsToAddToUser + GameController.Instance.UnbookedLeaguePoints;

        return new Belongings(
            string.Join(
                '\n',
                (object?[])
                    [
                        save.PlayerData,
                        cards,
                        save.ChestData,
                        save.QuestData,
                        save.IabData,
                        waiting,
                        gifts,
                        Preferences.GetText(PendingLeagueResults.Key),
                    ]
            ),
            $"{Total(RewardType.Gold, CurrencyGold.Gold)} gold, {Total(RewardType.Rubies, CurrencyRuby.Rubies)} rubies, "
                + $"{Total(RewardType.Globes, CurrencyGlobe.Globes)} globes, {Total(RewardType.XP, xp)} XP, {points} points",
            waiting.Count > 0,
            gifts.Count > 0
        );
    }

    /// <summary>The JSON objects that only this has (+) or only the other (-).</summary>
    public string Compare(Belongings other)
    {
        string[] own = Records.Split('{'),
            others = other.Records.Split('{');
        return $"\n+ {string.Join(' ', own.Except(others))}\n- {string.Join(' ', others.Except(own))}";
    }
}
