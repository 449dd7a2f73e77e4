/*
 * Holds the facts of one backend request and flattens them into a JSON object for
 * ServerCommunicationLog.
 */
namespace Marchwyn.Profile;

/// <summary>One request in the debug log.</summary>
public sealed record ServerCommunicationEvent(
    DateTime DateTime,
    RequestType RequestType,
    RequestMethodeType RequestMethodeType,
    GameScreen CurrentGameScreen,
    string StackTrace
)
{
    /// <summary>
    /// The field names become the header of the exported table, so a change here changes its
    /// columns too.
    /// </summary>
    public JSONObject Serialize() =>
        new()
        {
            ["TimeStamp"] = Helpers.UnixTimestampFromDateTime(DateTime),
            ["Time"] = Helpers.TimeWithMillisecondsFromDateTime(DateTime),
            ["RequestType"] = RequestType.ToString(),
            ["RequestMethode"] = RequestMethodeType.ToString(),
            ["CurrentGameScreen"] = CurrentGameScreen.ToString(),
            ["StackTrace"] = StackTrace,
        };
}
