namespace Marchwyn.Services;

/// <summary>The tutorial markers, which are reported only once in a profile's life.</summary>
public sealed class TrackingState
{
    public const string Key = "TrackingStats";

    public enum Event
    {
        TutorialStarted,
        TutorialEnded,
    }

    public bool TutorialStartedSend { get; set; }
    public bool TutorialFinishedSend { get; set; }

    /// <summary>Reads the record, or the stored one when it is null.</summary>
    public static TrackingState Parse(JSONObject? json)
    {
        var state = new TrackingState();
        if ((json ?? JSONObject.Parse(Preferences.GetText(Key))) is { } record)
            JsonFields.Overwrite(state, record);
        return state;
    }

    public JSONObject Serialize() => JsonFields.Write(this);
}
