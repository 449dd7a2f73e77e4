/*
 * Passes the gifts of a backend reply on to the player and remembers their transaction ids, so
 * that a gift sent again in a later reply can be skipped. CheckFinishedOffers sends the request,
 * but only for a registered user. ReceivedFinishedOffers takes a reply, filters it into
 * toBeRewardedOffers and empties that queue within one commit. For each gift HandUserReward queues
 * the reward, saves the id and logs the transaction for analytics.
 */
namespace Marchwyn.Profile;

/// <summary>
/// Fetches the backend's gifts. They go straight into the saved queue of
/// <see cref="DailyRewardController.GiveUserReward"/>, which shows them one by one.
/// </summary>
public sealed class OfferController : Component
{
    /// <summary>Of one reply. The others come again.</summary>
    private const int MaxGifts = 100;

    private readonly Queue<FinishedOfferData> toBeRewardedOffers = [];
    private bool isFirstReward;
    private int currentCoinReward;

    public static OfferController Instance { get; private set; }

    private static PendingAcknowledgements Saved => PendingAcknowledgements.Gifts;

    public void CheckFinishedOffers()
    {
        var backend = ServerCommunicationController.Instance;
        if (GameState.Instance.UserIdFromServer != GameState.Unregistered && backend.IsRegisteredOnServer)
            backend.GetFinishedOffers();
    }

    public void ReceivedFinishedOffers(JSONObject? jsonFinishedOffers)
    {
        // Gifts left over from an earlier reply are dropped, even if this one has no transactions.
        toBeRewardedOffers.Clear();
        if (jsonFinishedOffers?["transactions"] is not { IsArray: true } transactions)
            return;
        DebugController.Log("ReceivedFinishedOffers_Count: " + transactions.Count);
        // Parsing gives null for a record without an id or a type, and the pattern drops it along
        // with amounts of zero or less. The limit is applied before the filter, so skipped records
        // count towards it.
        foreach (var gift in transactions.Take(MaxGifts).Select(FinishedOfferData.ParseFinishedOfferData))
            if (
                gift is { Amount: > 0, Currency: not FinishedOfferData.NoCurrency }
                && !Saved.Contains(gift.TransactionId)
            )
                toBeRewardedOffers.Enqueue(gift);
        if (toBeRewardedOffers.Count == 0)
            return;
        isFirstReward = true;
        // One commit spans the batch, so the queued rewards and the ids that block a repeat belong
        // to the same save.
        SaveController.Commit(() =>
        {
            while (toBeRewardedOffers.Count > 0)
                HandUserReward();
        });
    }

    /// <summary>Hands out the first queued gift.</summary>
    public void HandUserReward()
    {
        if (!toBeRewardedOffers.TryDequeue(out var gift))
            return;
        // Of three gifts the first passes true and the others false, so a reply asks for the card
        // menu only once.
        DailyRewardController.GiveUserReward(gift.RewardType, gift.Amount, isFirstReward);
        Saved.Add(gift.TransactionId);
        isFirstReward = false;
        LogTransaction(gift);
    }

    [PublicAPI]
    public int GetRewardedCoins() => currentCoinReward;

    [PublicAPI]
    public void GiveUserRewardedCoins() => currentCoinReward = 0;

    [PublicAPI]
    public void ReduceUserCoins() => currentCoinReward = 0;

    protected override void Created() => Instance = this;

    private static void LogTransaction(FinishedOfferData gift)
    {
        TransactionEvent? transaction = gift.Type switch
        {
            "custom" => new("gift:fromServer", "GiftFromServer", "GiftFromServer"),
            "rewarded_push" => new("push:rewarded", "rewardedPush", "PushNotification"),
            "league_gold" => new("videoLeague:goldReward", "videoLeagueGoldReward", "VideoLeagueFinished"),
            _ => null,
        };
        // An unknown type only causes a warning: the reward is already queued by now, and the
        // transaction is still logged, with blank names.
        if (transaction is null)
            DebugController.LogWarning($"Unknown finished offer type '{gift.Type}'");
        transaction ??= new("", "", "");
        AnalyticsController.Instance.LogAnalyticsTransaction(
            gift.RewardType == RewardType.None
                ? transaction.ReceivedCurrency(nameof(RewardType.None), "", gift.Amount)
                : transaction.Received(new Reward(gift.RewardType, gift.Amount, ""))
        );
    }
}
