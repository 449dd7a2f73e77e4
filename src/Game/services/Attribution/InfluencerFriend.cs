namespace Marchwyn.Services;

/// <summary>The friends added for a player who installed through this tracker.</summary>
public sealed class InfluencerFriend
{
    public string InfluencerTracker { get; set; } = "";
    public List<PlayerData> Friends { get; set; } = [];
}
