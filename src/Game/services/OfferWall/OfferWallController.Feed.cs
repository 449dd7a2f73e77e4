/*
 * Fetches the offers feed and turns its answers into AllOffers and the app of the day. Refresh
 * starts two independent routines, and both go through Fetch, which requests the signed address
 * and hands a usable answer to its reader. ReadAllOffers rebuilds the whole list, while
 * ReadAppOfTheDay picks one offer for Data. Both use ReadNewOffers, which relies on
 * AppOfTheDayController to drop invalid offers and those already opened.
 */
namespace Marchwyn.Services;

using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

/// <summary>The service's feed of offers, and the app of the day among them.</summary>
public sealed partial class OfferWallController
{
    /// <summary>
    /// An offer must carry both of these types, and none of the types below, to count as free in
    /// IsFreeApp.
    /// </summary>
    private static readonly int[] FreeAppTypes = [101, 112];
    private static readonly int[] NonFreeTypes = [100, 103, 104, 105, 108, 111];

    /// <summary>
    /// Filled from an answer by ReadAllOffers, and empty before that.
    /// </summary>
    private string supportUrl = "";

    /// <summary>The app of the day; null until one is found.</summary>
    public AppOfTheDayData? Data { get; private set; }
    public List<AppOfTheDayData> AllOffers { get; } = [];

    [PublicAPI]
    public bool OfferWallAppOfTheDayAvailable => Data is not null;

    /// <summary>Some answer has held a valid offer.</summary>
    public bool OfferWallOffersAvailable { get; private set; }

    /// <summary>Empty where there is no feed.</summary>
    public string SERVER_URL => client is { FeedHost.Length: > 0 } ? client.FeedHost + "/feed/v1/offers.json?" : "";

    /// <summary>The feed expects an Android version; this is the one for a device that has none.</summary>
    public static string GetOSVersion() => "4.4";

    /// <summary>
    /// Returns 40 uppercase hex digits; BuildURLWithParameters lowers them for the signature.
    /// </summary>
    public static string CalculateSHA1(string text, Encoding encoding) =>
        Convert.ToHexString(SHA1.HashData(encoding.GetBytes(text)));

    /// <summary>
    /// Escapes characters with a meaning in patterns, and white space, but leaves accented letters
    /// alone: "a.b" becomes "a\.b". Null gives an empty text.
    /// </summary>
    [PublicAPI]
    public static string EncodeNonAsciiCharacters(string? text) => Regex.Escape(text ?? "");

    /// <summary>A text with a stray backslash is kept as it is.</summary>
    public static string DecodeEncodedNonAsciiCharacters(string? text)
    {
        try
        {
            return Regex.Unescape(text ?? "");
        }
        catch (ArgumentException)
        {
            return text ?? "";
        }
    }

    /// <summary>Null for no offer, and for one that the filter drops.</summary>
    public static AppOfTheDayData? ReadOffer(JSONObject? offer, bool filterNonFreeApps)
    {
        if (offer is not { IsObject: true } || (filterNonFreeApps && !IsFreeApp(offer)))
            return null;
        // An id that is not a JSON number becomes empty, and validation then drops the offer.
        string id = OfKind(offer["offer_id"], JSONKind.Number)?.AsText() ?? "";
        // The fraction is cut off, so 12.9 becomes 12, and a missing payout becomes 0.
        int payout = (int)(OfKind(offer["payout"], JSONKind.Number)?.AsDouble() ?? 0);
        // The feed's single id fills both OfferID and AdvertID, because validation requires both
        // and the check for opened offers compares both.
        return new()
        {
            Title = DecodeEncodedNonAsciiCharacters(ReadText(offer["title"])),
            URL = ReadText(offer["link"]),
            IconURL = ReadText(offer["thumbnail"]?["lowres"]),
            OfferID = id,
            AdvertID = id,
            ShowReward = true,
            RewardType = (int)RewardType.Gold,
            RewardValue = payout,
            Description = DecodeEncodedNonAsciiCharacters(ReadText(offer["teaser"])),
            OfferWallPayout = payout,
        };
    }

    [PublicAPI]
    public void StartSupport() => WebLinks.Open(supportUrl);

    public void Refresh()
    {
        if (SERVER_URL.Length == 0)
            return;
        // Each routine sends its own request. They write to different members, so the order in
        // which the answers come does not matter.
        StartRoutine(FetchAllOffers());
        StartRoutine(FetchAppOfTheDayOffer());
    }

    public IEnumerator<Wait> FetchAllOffers() => Fetch(ReadAllOffers);

    public IEnumerator<Wait> FetchAppOfTheDayOffer() => Fetch(ReadAppOfTheDay);

    /// <summary>
    /// Compares titles and not ids, so two offers with the same title appear once in the list, and
    /// the first one stays.
    /// </summary>
    public bool OfferAlreadyInAllOffers(AppOfTheDayData data) => AllOffers.Exists(offer => offer.Title == data.Title);

    /// <summary>The signed address of the feed.</summary>
    public string BuildURLWithParameters(bool showOnlyApps)
    {
        // The ordinal sort fixes the order of the parameters, on which the signature depends: the
        // same values in another order give another hash.
        var parameters = new SortedDictionary<string, string>(StringComparer.Ordinal)
        {
            ["appid"] = AppId,
            ["uid"] = UserId,
            ["locale"] = Texts.Language.Code.ToLowerInvariant(),
            ["os_version"] = GetOSVersion(),
            ["timestamp"] = $"{Helpers.UnixTimestampFromDateTime(DeviceClock.Now)}",
            ["google_ad_id"] = UserId, // a desktop has no advertising id
            ["google_ad_id_limited_tracking_enabled"] = GameState.Instance.IsGoogleAdIdLimitTrackingEnabled
                ? "true"
                : "false",
        };
        if (showOnlyApps)
            parameters["offer_types"] = "101,106,109,112";
        // the service checks the signature against the unescaped values
        string query = string.Concat(parameters.Select(static pair => $"{pair.Key}={pair.Value}&"));
        // The hash covers the query, including its trailing "&", followed directly by ApiKey. The
        // key itself does not appear in the address.
        return $"{SERVER_URL}{query}hashkey={CalculateSHA1(query + ApiKey, Encoding.UTF8).ToLowerInvariant()}";
    }

    /// <summary>
    /// Treats a value of an unexpected kind as missing, so that a malformed field yields a default
    /// instead of a failed conversion.
    /// </summary>
    private static JSONObject? OfKind(JSONObject? value, JSONKind kind) => value?.Kind == kind ? value : null;

    private static string ReadText(JSONObject? value) => OfKind(value, JSONKind.Text)?.AsText() ?? "";

    private static bool IsFreeApp(JSONObject offer)
    {
        int[] types = offer["offer_types"] is { IsArray: true } array
            ? [.. array.Select(static type => type.GetInt("offer_type_id"))]
            : [];
        // Types 101 and 112 together pass; 101 alone fails, and so do 101, 112 and 105. Without a
        // list of types the first test fails, so the offer is not free.
        return FreeAppTypes.All(types.Contains) && !NonFreeTypes.Any(types.Contains);
    }

    /// <summary>The valid offers that the player has not opened yet.</summary>
    private static IEnumerable<AppOfTheDayData> ReadNewOffers(JSONObject offers, bool filterNonFreeApps) =>
        offers
            .Select(offer => ReadOffer(offer, filterNonFreeApps))
            .OfType<AppOfTheDayData>()
            .Where(static data =>
                AppOfTheDayController.Instance.ValidateCurrentAppOfTheDay(data)
                && !AppOfTheDayController.Instance.CurrentAppOfTheDayRequestAlreadyAdded(data)
            );

    private IEnumerator<Wait> Fetch(Action<JSONObject> read)
    {
        // Runs when the routine starts, so the timestamp belongs to this request and not to the
        // moment the routine was created.
        var request = WebRequest.Get(BuildURLWithParameters(showOnlyApps: true));
        yield return Wait.For(request.Send());
        if (request.HasSucceeded && JSONObject.Parse(request.Text) is { IsObject: true } answer)
            read(answer);
        else
            DebugController.Log($"Offerwall: no usable answer ({request.StatusCode} {request.Error})");
    }

    private void ReadAllOffers(JSONObject answer)
    {
        DebugController.Log("Offerwall: " + answer);
        // Read before the offers are checked, so an answer without offers still updates the
        // support address.
        if (answer["information"]?["support_url"] is { } address)
            supportUrl = ReadText(address);
        if (answer["offers"] is not { IsArray: true } offers)
            return;
        // Cleared only once the answer is known to hold an array, so an unusable answer keeps the
        // earlier list. An empty array does empty it.
        AllOffers.Clear();
        foreach (var data in ReadNewOffers(offers, filterNonFreeApps: false))
        {
            if (!OfferAlreadyInAllOffers(data))
                AllOffers.Add(data);
        }
        // Once true it stays true, even if a later answer leaves the list empty.
        OfferWallOffersAvailable |= AllOffers.Count > 0;
    }

    private void ReadAppOfTheDay(JSONObject answer)
    {
        if (answer["offers"] is not { IsArray: true } offers)
            return;
        // Of free offers paying 50, 300 and 120, the one with 300 wins. If none is left, the first
        // offer of the answer is taken without the filter or the check for opened offers; an empty
        // array sets Data to null.
        Data =
            ReadNewOffers(offers, filterNonFreeApps: true).MaxBy(static data => data.OfferWallPayout)
            ?? ReadOffer(offers.FirstOrDefault(), filterNonFreeApps: false);
    }
}
