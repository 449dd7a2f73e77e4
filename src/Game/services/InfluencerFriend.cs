namespace Marchwyn.Services;

/// <summary>The friends that a player gets who came through this tracker.</summary>
public sealed class InfluencerFriend
{
    public string InfluencerTracker { get; set; } = "";
    public List<PlayerData> Friends { get; set; } = [];
}
