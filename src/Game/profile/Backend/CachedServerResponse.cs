/*
 * Pairs one backend reply with the request it answers, and converts it to and from JSON for the
 * saved cache. The same type also serves as a rule, of which only the request fields and the
 * duration are read. A reply finds its rule by type and method through ServerCommunicationCache
 * whenever its age is judged.
 */
namespace Marchwyn.Profile;

/// <summary>A cached reply or, in the tuning file, the rule for how long such replies are kept.</summary>
public sealed class CachedServerResponse
{
    private const int MaxClockDifferenceSeconds = 60;

    public RequestType RequestType { get; set; }
    public RequestMethodeType RequestMethodeType { get; set; }

    // lower case, as in the tuning file
    public int cacheDurationInSeconds;

    internal ServerResponseData ResponseData { get; init; }
    internal long ResponseCode { get; init; }

    /// <summary>Null if the entry is damaged.</summary>
    public static CachedServerResponse? Parse(JSONObject json)
    {
        if (
            !Enum.TryParse(json.GetText("RequestType"), out RequestType type)
            || !Enum.TryParse(json.GetText("RequestMethodeType"), out RequestMethodeType method)
        )
            return Refuse("unknown request");
        if (json["ResponseData"] is not { } reply)
            return Refuse("no ResponseData-Field found");
        var data = ServerResponseData.Parse(reply);
        // Unlike the other refusals, this one logs nothing here.
        if (data.IsEmptyObject())
            return null;
        // -1 stands for a missing code, so a saved -1 is refused as well.
        long code = json.GetLong("ResponseCode", -1);
        return code == -1
            ? Refuse("no ResponseCode set")
            : new()
            {
                RequestType = type,
                RequestMethodeType = method,
                ResponseData = data,
                ResponseCode = code,
            };
    }

    public JSONObject Serialize() =>
        new()
        {
            ["RequestType"] = RequestType.ToString(),
            ["RequestMethodeType"] = RequestMethodeType.ToString(),
            ["ResponseData"] = ResponseData.Serialize(),
            ["ResponseCode"] = ResponseCode,
        };

    /// <summary>
    /// Looks the limit up at each call instead of reading this entry's own field, so changed rules
    /// apply at once to replies already held.
    /// </summary>
    public int GetCacheDuration() =>
        ServerCommunicationCache.GetCacheDurationInSeconds(RequestType, RequestMethodeType);

    /// <summary>
    /// With a limit of 300 s, a reply 100 s old gives 200. At 300 s it gives 0 and is outdated, and
    /// a reply stamped 60 s ahead gives 360, which IsStillUpToDate refuses too.
    /// </summary>
    public double GetSecondsUntilOutdated() =>
        GetCacheDuration() - (TimeController.GetServerOrLocalUtcTime() - ResponseData.Time).TotalSeconds;

    // a reply that is further ahead than two clocks differ was received while the clock was wrong
    public bool IsStillUpToDate() =>
        GetCacheDuration() is > 0 and var duration
        && GetSecondsUntilOutdated() is > 0 and var left
        && left < duration + MaxClockDifferenceSeconds;

    internal bool IsFor(RequestType type, RequestMethodeType method) =>
        RequestType == type && RequestMethodeType == method;

    private static CachedServerResponse? Refuse(string reason)
    {
        DebugController.LogError($"Error while parsing CachedServerResponse, {reason}!");
        return null;
    }
}
