/*
 * Turns tuning values into answers for callers: damage, rewards, prices, durations and a page
 * address. Most methods only read the current values, so their results change once a tuning file
 * is applied. ParseConfigJSON is the exception and rewrites the invite rewards.
 */
namespace Marchwyn.Core;

public sealed partial class Balancing
{
    /// <summary>
    /// The level is a direct index, 0 to 9 with the ten default entries; one outside the list
    /// throws.
    /// </summary>
    public float GetSwarmDamage(int level) => SwarmDamage0[level];

    /// <summary>The rubies for a 1-based rank.</summary>
    public int GetLeagueRankReward(int rank) =>
        rank >= 1 && rank <= LeagueRankRewards.Count ? LeagueRankRewards[rank - 1] : 0;

    /// <summary>The duration in seconds of a timer with this price, rounded to minutes.</summary>
    [PublicAPI]
    public int CalcTimeOnPrice(float goldPrice)
    {
        // Prices past the curve's end count as its end, which caps the duration.
        if (goldPrice > GoldToTimeCurve.EndTime)
            goldPrice = MathF.Round(GoldToTimeCurve.EndTime);
        // The curve gives minutes per gold at this price. A product that rounds to 0 still gives 1
        // minute, so 60 seconds is the shortest result.
        return Math.Max(1, (int)MathF.Round(goldPrice * GoldToTimeCurve.Evaluate(goldPrice))) * 60;
    }

    [PublicAPI]
    public int CalcSkipPrice(float seconds)
    {
        // 90 seconds become 1.5 minutes; the cap keeps longer waits at the price of the curve's
        // end.
        float minutes = Math.Min(seconds / 60, TimeToSkipCurve.EndTime);
        return Math.Max(5, (int)MathF.Round(minutes * TimeToSkipCurve.Evaluate(minutes)));
    }

    /// <summary>
    /// Integer division drops the remainder, so gold below one factor gives 0 rubies.
    /// </summary>
    [PublicAPI]
    public int ConvertGoldToRubies(int gold) => gold / GoldToRubiesFactor;

    [PublicAPI]
    public string GetInviteLandingPage() => DebugController.Verbose ? DevInviteLandingPageUrl : InviteLandingPageUrl;

    /// <summary>Reads the invite rewards from the backend's settings: [["gold", 200], ["gems", 2]].</summary>
    public void ParseConfigJSON(JSONObject json)
    {
        // Settings without a reward array return here, before the clearing, and keep the current
        // rewards.
        if (json["values"]?["invite_rewards"] is not { IsArray: true } rewards)
            return;

        LeagueInviteRewards.Clear();
        // Declared outside the loop so that it carries over: ["gold", 200] followed by an unknown
        // name with 5 gives two gold rewards.
        var type = RewardType.None;
        foreach (var reward in rewards)
        {
            if (reward[0] is not { Kind: JSONKind.Text } name || reward[1] is not { Kind: JSONKind.Number } amount)
                continue;
            type = name.AsText() switch
            {
                "gold" => RewardType.Gold,
                "globes" => RewardType.Globes,
                "gems" => RewardType.Rubies,
                _ => type, // an unknown name keeps the previous type
            };
            LeagueInviteRewards.Add(new Reward(type, (int)amount.AsDouble(), ""));
        }
    }
}
