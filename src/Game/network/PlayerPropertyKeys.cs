namespace Marchwyn.Network;

/// <summary>The keys of the properties that a player publishes to the room.</summary>
public static class PlayerPropertyKeys
{
    public const string Level = "level";
    public const string Nation = "nation";
    public const string NationLevel = "NationLevel";
    public const string PrestigeLevel = "PrestigeLevel";
    public const string HeroLevel = "HeroLevel";
    public const string SocialId = "id";
    public const string AvatarUrl = "url";
    public const string IsPaused = "inPause";
    public const string Portrait = "portrait";
}
