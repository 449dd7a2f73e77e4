namespace Marchwyn.Profile;

/// <summary>A parsed reply of the backend.</summary>
/// <param name="JsonData">The payload; null if the reply has none.</param>
/// <param name="Time">When the reply was made, in UTC.</param>
public readonly record struct ServerResponseData(
    ServerResponseStatus Status,
    JSONObject? JsonData,
    string? Token,
    JSONObject? Message,
    DateTime Time
)
{
    public bool IsEmptyObject() => this == default;

    /// <summary>Reads the form of <see cref="Serialize"/>; a damaged one gives the empty record.</summary>
    public static ServerResponseData Parse(JSONObject json)
    {
        string statusName = json.GetText("Status", nameof(ServerResponseStatus.Failure));
        if (!Enum.TryParse(statusName, out ServerResponseStatus status))
        {
            DebugController.LogError($"Error while parsing cached ServerResponseData-Status '{statusName}'!");
            return default;
        }
        int time = json.GetInt("Time", -1);
        if (time == -1)
        {
            DebugController.LogError("Error while parsing cached ServerResponseData-TimeStamp!");
            return default;
        }
        return new(
            status,
            json["JsonData"] is { IsObject: true } payload ? payload : new JSONObject(),
            json.GetText("Token"),
            json["Message"],
            Helpers.TimeFromUnixTimestamp(time)
        );
    }

    /// <summary>The form in the saved cache, which never holds the token.</summary>
    public JSONObject Serialize() =>
        new()
        {
            ["Status"] = Status.ToString(),
            ["JsonData"] = JsonData,
            ["Token"] = "",
            ["Message"] = Message,
            ["Time"] = Helpers.UnixTimestampFromDateTime(Time),
        };
}
