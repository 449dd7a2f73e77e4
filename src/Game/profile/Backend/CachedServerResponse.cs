namespace Marchwyn.Profile;

/// <summary>How long the replies to one kind of request are kept.</summary>
public sealed class CachedServerResponse
{
    public RequestType RequestType { get; set; }
    public RequestMethodeType RequestMethodeType { get; set; }

    // lower case, as in the tuning file
    public int cacheDurationInSeconds;
}
