namespace Marchwyn.Services;

/// <summary>The kinds of free-rubies tasks. Those below 10 can be done once; from 20 on they are offer walls.</summary>
public enum PreOfferwallType
{
    SocialLike = 0,
    SocialConnect = 1,
    ActivatePush = 2,
    SocialShare = 10,
    ChatAppShare = 11,
    NativeShare = 12,
    RewardedVideo = 13,
    NativeShareEverywhere = 14,
    OfferwallOther = 21,
    OfferwallMain = 22,
}
