/*
 * Converts the text of a backend reply into a ServerResponseData, with fallbacks for absent
 * values.
 */
namespace Marchwyn.Profile;

public static class ServerResponseParser
{
    /// <summary>A text that is not a JSON object gives a failure without a payload.</summary>
    public static ServerResponseData ParseServerResponse(string responseText)
    {
        var reply = JSONObject.Parse(responseText) ?? new JSONObject();
        if (reply["user"] is { } user)
            DebugController.Log("userID: " + user);
        // A time of 0 counts as absent and is replaced by the current time below.
        int time = reply.GetInt("time");
        // The "data" field is read only if "savetime" is absent; a "savetime" that is not an
        // object gives a null payload.
        return new(
            (ServerResponseStatus)reply.GetInt("status", (int)ServerResponseStatus.Failure),
            (reply["savetime"] ?? reply["data"]) is { IsObject: true } payload ? payload : null,
            reply["token"]?.AsText(),
            reply["message"],
            time == 0 ? TimeController.GetServerOrLocalUtcTime() : Helpers.TimeFromUnixTimestamp(time)
        );
    }
}
