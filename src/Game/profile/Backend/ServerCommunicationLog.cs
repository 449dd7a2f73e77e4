/*
 * Collects requests in memory and turns them into two outputs on demand. Add stamps each request
 * with the time, the open screen and the call stack. Export serializes the list once and uses the
 * result both for a JSON log with statistics and for a comma-separated table. An export clears
 * nothing, so a later one contains the earlier requests again.
 */
namespace Marchwyn.Profile;

/// <summary>Lists the backend requests of a debug run, and writes them into the profile's folder.</summary>
internal sealed class ServerCommunicationLog
{
    private const string FileName = "server_communication_log";

    /// <summary>
    /// Set when the log object is built, so the exported duration runs from there and not from the
    /// first request.
    /// </summary>
    private readonly DateTime loggingStartDateTime = TimeController.GetServerOrLocalUtcTime();
    private readonly List<ServerCommunicationEvent> serverCommunicationEvents = [];

    public void Add(RequestType type, RequestMethodeType method) =>
        serverCommunicationEvents.Add(
            new(
                TimeController.GetServerOrLocalUtcTime(),
                type,
                method,
                MainUIController.Instance.CurrentGameScreen,
                System.Environment.StackTrace
            )
        );

    public void Export()
    {
        var end = TimeController.GetServerOrLocalUtcTime();
        var events = serverCommunicationEvents.ConvertAll(static entry => entry.Serialize());
        var stats = new JSONObject
        {
            ["Log-Start TimeStamp"] = Helpers.UnixTimestampFromDateTime(loggingStartDateTime),
            ["Log-Start Time"] = Helpers.TimeWithMillisecondsFromDateTime(loggingStartDateTime),
            ["Log-End TimeStamp"] = Helpers.UnixTimestampFromDateTime(end),
            ["Log-End Time"] = Helpers.TimeWithMillisecondsFromDateTime(end),
            ["Duration"] = (end - loggingStartDateTime).ToString(),
            ["PutRequests"] = Count(RequestMethodeType.Put),
            ["PostRequests"] = Count(RequestMethodeType.Post),
            ["GetRequests"] = Count(RequestMethodeType.Get),
        };
        var log = new JSONObject { ["data"] = JSONObject.CreateArray(events), ["stats"] = stats };
        Helpers.WriteToDisk(log.ToText(indented: true), FileName, ".json", true);
        // The header is taken from the first entry, so an empty log writes the JSON alone.
        if (events.Count > 0)
            Helpers.WriteToDisk([string.Join(',', events[0].Names), .. events.Select(ToLine)], FileName, ".cvs", true);
    }

    /// <summary>
    /// Commas and line breaks would split a row, and stack traces can hold both: "F(a, b)" becomes
    /// "F(a; b)".
    /// </summary>
    private static string ToLine(JSONObject entry) =>
        string.Join(',', entry.Select(static value => value.AsText().ReplaceLineEndings(" ").Replace(',', ';')));

    private int Count(RequestMethodeType method) =>
        serverCommunicationEvents.Count(entry => entry.RequestMethodeType == method);
}
