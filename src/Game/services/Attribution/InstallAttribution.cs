namespace Marchwyn.Services;

/// <summary>Where an install came from.</summary>
/// <param name="ClickLabel">For a share link, the backend id of the player who sent it.</param>
public sealed record InstallAttribution(
    string Network,
    string TrackerToken = "",
    string ClickLabel = "",
    string Creative = ""
);
