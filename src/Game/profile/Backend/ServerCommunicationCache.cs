/*
 * Holds replies in a static list, where a new reply replaces the one for the same request type and
 * method. A lookup ignores age, so the caller must ask the entry whether it is still up to date.
 * SaveValues and LoadValues carry the list to and from the preferences, under a key that belongs
 * to the current backend, and only if the tuning file allows it.
 */
namespace Marchwyn.Profile;

/// <summary>Keeps the last reply to each kind of request for which the tuning file has a rule.</summary>
public static class ServerCommunicationCache
{
    private const string ListField = "CachedServerResponses";

    private static List<CachedServerResponse> cachedServerResponses = [];

    public static string Key => BackendAddress.GetKey("ServerCommunicationCache");

    /// <summary>The entry, however old it is.</summary>
    public static CachedServerResponse? GetCachedServerResponse(
        RequestType requestType,
        RequestMethodeType requestMethodeType
    ) => cachedServerResponses.Find(entry => entry.IsFor(requestType, requestMethodeType));

    public static void DeleteCachedResponse(RequestType requestType, RequestMethodeType requestMethodeType) =>
        cachedServerResponses = cachedServerResponses.FindAll(entry => !entry.IsFor(requestType, requestMethodeType));

    public static void AddOrUpdateCachedServerResponse(
        ServerResponseData serverResponseData,
        long requestResponseCode,
        RequestType requestType,
        RequestMethodeType requestMethodeType
    )
    {
        // Returns before the old entry is deleted, so an earlier success outlives a later refusal.
        if (requestResponseCode >= 400 && Balancing.Instance.CacheOnlySuccessfullServerRequests)
        {
            DebugController.Log(
                "#### AddOrUpdateCachedServerResponse - CacheOnlySuccessfullServerRequests: true"
                    + $" requestResponseCode: {requestResponseCode}"
            );
            return;
        }
        if (GetCacheDurationInSeconds(requestType, requestMethodeType) == 0)
        {
            DebugController.Log("#### AddOrUpdateCachedServerResponse - GetCacheDurationInSeconds is 0");
            return;
        }
        DeleteCachedResponse(requestType, requestMethodeType);
        cachedServerResponses.Add(
            new CachedServerResponse
            {
                RequestType = requestType,
                RequestMethodeType = requestMethodeType,
                ResponseData = serverResponseData,
                ResponseCode = requestResponseCode,
            }
        );
    }

    /// <summary>
    /// The first matching rule counts. Without one the result is 0, which keeps new replies out and
    /// makes an entry already held count as outdated.
    /// </summary>
    public static int GetCacheDurationInSeconds(RequestType requestType, RequestMethodeType requestMethodeType) =>
        Balancing
            .Instance.CachedServerResponses.Find(rule => rule.IsFor(requestType, requestMethodeType))
            ?.cacheDurationInSeconds
        ?? 0;

    public static JSONObject SaveValues()
    {
        var record = new JSONObject();
        // With saving switched off, the caller gets an empty record and the preferences stay
        // untouched.
        if (!Balancing.Instance.CachedServerRequestsSavedToDevice)
            return record;
        record[ListField] = JSONObject.CreateArray(cachedServerResponses.Select(static entry => entry.Serialize()));
        Preferences.SetRecord(Key, record);
        return record;
    }

    /// <summary>
    /// The preferences are read only if jsonData is null. A record without the list leaves the
    /// current entries in place, while switched-off saving empties them. Damaged entries come back
    /// from Parse as null and are dropped by OfType.
    /// </summary>
    public static void LoadValues(JSONObject? jsonData)
    {
        if (!Balancing.Instance.CachedServerRequestsSavedToDevice)
            cachedServerResponses = [];
        else if ((jsonData ?? JSONObject.Parse(Preferences.GetText(Key)))?[ListField] is { } entries)
            cachedServerResponses = [.. entries.Select(CachedServerResponse.Parse).OfType<CachedServerResponse>()];
    }
}
