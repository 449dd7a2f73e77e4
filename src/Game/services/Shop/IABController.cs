/*
 * Holds the shop's shared state: the catalogue, the store, the ids of lasting items and the totals
 * of past grants. Created publishes the instance through which other code reaches it, and Enabled
 * connects it to the ad events that end a video. SaveValues and LoadValues carry the owned ids and
 * the totals to and from the preferences, each under its own key.
 */
namespace Marchwyn.Services;

/// <summary>The shop: it knows the catalogue, sells and grants its items, and remembers the lasting ones.</summary>
public sealed partial class IABController : Component
{
    public const string StarterOfferId = "marchwyn.offer.starter";
    /// <summary>
    /// Names the record in the preferences and the field in the saved object alike. The spelling is
    /// part of existing saves: with a changed key, LoadValues would no longer find them.
    /// </summary>
    public const string OwnedItemsKey = "ownedPersisitentIabItems";
    public const string StatisticsKey = "InappStatistics";

    /// <summary>
    /// Kept free of duplicates by AddOwnedItem, in the order in which the ids were added.
    /// </summary>
    private readonly List<string> ownedPersisitentIabItems = [];

    public static IABController Instance { get; private set; }

    /// <summary>
    /// Null where the platform has no store; PurchaseWithMoney then reports a failed purchase.
    /// </summary>
    public static IStoreService? Store { get; set; }

    public ShopCatalog Catalog { get; set; }

    /// <summary>Switches on this controller's verbose log.</summary>
    public bool Debug { get; set; }

    /// <summary>
    /// LoadValues replaces the whole object, so a reference kept elsewhere goes stale after a load.
    /// </summary>
    public InappStatistic InappStatistic { get; private set; } = new();

    private bool IsVerbose => Debug || DebugController.Verbose;

    public bool IsOwningPackage(string productId) => ownedPersisitentIabItems.Contains(productId);

    public JSONObject SaveValues()
    {
        // a text that is not null never converts to null
        var owned = JSONObject.CreateArray(ownedPersisitentIabItems.Select(static id => ((JSONObject?)id)!));
        var statistics = InappStatistic.Serialize();
        Preferences.SetRecord(OwnedItemsKey, owned);
        Preferences.SetRecord(StatisticsKey, statistics);
        return new JSONObject { [OwnedItemsKey] = owned, [StatisticsKey] = statistics };
    }

    /// <summary>Always reads the preferences, also when a cloud record replaces the rest of the save.</summary>
    public void LoadValues(bool afterPause)
    {
        // Cleared first so that a reload replaces the list instead of merging into it. A missing
        // record therefore leaves the list empty.
        ownedPersisitentIabItems.Clear();
        foreach (var id in JSONObject.Parse(Preferences.GetText(OwnedItemsKey)) ?? [])
            AddOwnedItem(id.AsText());
        // Unlike the owned list, the totals keep their current values when no record is found.
        if (JSONObject.Parse(Preferences.GetText(StatisticsKey)) is not { IsNull: false } statistics)
            return;
        InappStatistic = new InappStatistic(statistics);
        LogVerbose("InappStatistic: " + InappStatistic);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        // Each subscription needs its counterpart in Disabled; one left behind would run the
        // reward twice after the controller is enabled again.
        AdsController.OnRewardedVideoFinished += GetVideoAdReward;
        AdsController.OnRewardedVideoClosedBeforeFinished += EndVideo;
        AdsController.OnRewardedVideoFailedToOpen += EndVideo;
    }

    protected override void Disabled()
    {
        AdsController.OnRewardedVideoFinished -= GetVideoAdReward;
        AdsController.OnRewardedVideoClosedBeforeFinished -= EndVideo;
        AdsController.OnRewardedVideoFailedToOpen -= EndVideo;
    }

    private void AddOwnedItem(string productId)
    {
        if (!IsOwningPackage(productId))
            ownedPersisitentIabItems.Add(productId);
    }

    private void LogVerbose(string text)
    {
        if (IsVerbose)
            DebugController.Log(text);
    }
}
