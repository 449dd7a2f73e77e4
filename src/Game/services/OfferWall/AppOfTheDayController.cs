/*
 * Opens an offer's link and records the offer, so that OfferWallController can leave it out when
 * it reads the feed. OpenAppOfTheDay validates the offer, opens the link and then calls
 * AddCurrentAppAsCallback, which adds it to pendingCallbacks unless it is already there. That list
 * is written to the preferences by SaveValues and read back by LoadValues, while Refresh resets
 * only the flags.
 */
namespace Marchwyn.Services;

/// <summary>Opens offers, and remembers them so that the feed does not offer them again.</summary>
public sealed class AppOfTheDayController : Component
{
    public const string Key = "AppOfDay";
    private const string ObsoleteKey = "AppOfTheDay";
    private const string DownloadedKey = "isAppWasDownloaded";

    /// <summary>Keeps no handlers: offers are paid by the offer wall's currency answer.</summary>
    [PublicAPI]
    public static event Action<List<Reward>>? OnAppOfTheDayRewardOccured
    {
        add { }
        remove { }
    }

    /// <summary>The offers whose link the player has opened.</summary>
    private List<AppOfTheDayData> pendingCallbacks = [];
    private bool isAppWasDownloaded;

    public static AppOfTheDayController Instance { get; private set; }

    [PublicAPI]
    public AppOfTheDayData? Data { get; set; }

    /// <summary>An offer was recorded since the last reset.</summary>
    public bool Initialized { get; private set; }
    public bool AppOfTheDayAvailable { get; set; }

    /// <summary>
    /// Null fails, and so does an offer with one of the five texts empty. For the reward only
    /// Invalid is excluded, so a value of 0 passes.
    /// </summary>
    public bool ValidateCurrentAppOfTheDay(AppOfTheDayData? data) =>
        data
            is {
                Title.Length: > 0,
                URL.Length: > 0,
                IconURL.Length: > 0,
                OfferID.Length: > 0,
                AdvertID.Length: > 0,
                RewardType: not AppOfTheDayData.Invalid,
                RewardValue: not AppOfTheDayData.Invalid,
            };

    public bool CanOpen(AppOfTheDayData data) => ValidateCurrentAppOfTheDay(data) && WebLinks.CanOpen(data.URL);

    public void OpenAppOfTheDay(AppOfTheDayData? data)
    {
        // An offer whose link cannot be opened is not recorded either, so it stays eligible for
        // the feed.
        if (data is null || !CanOpen(data))
            return;
        WebLinks.Open(data.URL);
        AddCurrentAppAsCallback(data);
    }

    public void AddCurrentAppAsCallback(AppOfTheDayData data)
    {
        // While the server is unreachable the link still opens but the offer is not recorded, so
        // the feed may show it again. An offer already recorded leaves the list and the flags
        // untouched.
        if (!GameServer.IsReachable || CurrentAppOfTheDayRequestAlreadyAdded(data))
            return;
        pendingCallbacks.Add(data);
        isAppWasDownloaded = Initialized = true;
        AppOfTheDayAvailable = false;
        SaveController.RequestSave();
    }

    /// <summary>
    /// Both ids must match: the same OfferID with a different AdvertID counts as a new offer.
    /// </summary>
    public bool CurrentAppOfTheDayRequestAlreadyAdded(AppOfTheDayData data) =>
        pendingCallbacks.Exists(offer => offer.AdvertID == data.AdvertID && offer.OfferID == data.OfferID);

    [PublicAPI]
    public bool CurrentAppOfTheDayRequestFromOfferWallAlreadyAdded(int rewardValue) =>
        pendingCallbacks.Exists(offer => offer.RewardValue == rewardValue);

    /// <summary>Removes the first recorded offer with that reward.</summary>
    [PublicAPI]
    public bool RemoveAppOfTheDayRequest(int rewardValue) =>
        pendingCallbacks.Find(offer => offer.RewardValue == rewardValue) is { } first && pendingCallbacks.Remove(first);

    /// <summary>
    /// The recorded offers stay in pendingCallbacks, so they remain hidden from the feed.
    /// </summary>
    public void Refresh() => Initialized = AppOfTheDayAvailable = isAppWasDownloaded = false;

    [PublicAPI]
    public void PrintOffer(AppOfTheDayData data)
    {
        DebugController.Log("Offer");
        DebugController.Log(
            $"Title: {data.Title} URL: {data.URL} IconURL: {data.IconURL} OfferID: {data.OfferID}"
                + $" AdvertID: {data.AdvertID} RewardType: {data.RewardType} RewardValue: {data.RewardValue}"
        );
    }

    public JSONObject SaveValues()
    {
        var array = JSONObject.CreateArray(pendingCallbacks.Select(static offer => offer.Serialize()));
        Preferences.SetRecord(Key, array);
        Preferences.Set(DownloadedKey, isAppWasDownloaded ? 1 : 0);
        return array;
    }

    /// <summary>Always reads the preferences: the offers are not part of a cloud record.</summary>
    public void LoadValues(JSONObject? record)
    {
        Preferences.Delete(ObsoleteKey);
        // If the stored text is not an array, the list in memory stays as it is. The flags are
        // reset in either case.
        if (JSONObject.Parse(Preferences.GetText(Key)) is { IsArray: true } array)
            pendingCallbacks = [.. array.Select(AppOfTheDayData.Parse)];
        Refresh();
    }

    /// <summary>
    /// Escapes the stored array so that it travels as one plain text value; DeserializeValues
    /// reverses this.
    /// </summary>
    [PublicAPI]
    public void SerializeValues(JSONObject json) => json[Key] = Uri.EscapeDataString(Preferences.GetText(Key));

    /// <summary>
    /// Writes to the preferences only. The offers reach pendingCallbacks when LoadValues runs
    /// afterwards; without the key, the stored text is kept.
    /// </summary>
    [PublicAPI]
    public void DeserializeValues(JSONObject json)
    {
        if (json.Has(Key))
            Preferences.Set(Key, Uri.UnescapeDataString(json.GetText(Key)));
    }

    protected override void Created() => Instance = this;
}
