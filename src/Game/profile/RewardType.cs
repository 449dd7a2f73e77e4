namespace Marchwyn.Profile;

/// <summary>Stored and sent by number, so the values must not change.</summary>
public enum RewardType
{
    None = 0,
    Gold = 1,
    Rubies = 2,
    XP = 3,
    IabItem = 6,
    VideoAd = 7,
    Skill = 8,
    Globes = 9,
    Points = 10,
}
