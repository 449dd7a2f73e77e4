/*
 * Shows rewarded videos and announces which purpose was served when one finishes. StartVideo notes
 * the purpose in currentVideoType and asks for the ad; the ad controller's events later lead to
 * GetVideoAdReward or, if the video was closed early or failed to open, to EndVideo. The purpose
 * has to survive in that field between the two, because the finished event carries none.
 */
namespace Marchwyn.Services;

/// <summary>Rewarded videos. The reward itself comes from whoever listens to the event.</summary>
public sealed partial class IABController
{
    /// <summary>What a video is watched for.</summary>
    public enum VideoType
    {
        LegionRefill,
        AdChest,
        DailyRubyChest,
        GridConquerMuliplicator,
        None,
        TreasureChest,
        Gold,
        VideoSkillCard,
    }

    /// <summary>A video was watched to its end.</summary>
    [PublicAPI]
    public static event Action<VideoType>? OnVideoRewardAvailable;

    /// <summary>
    /// Overwritten by each start and set back to None after a reward. A video that is closed early
    /// or fails to open leaves its value until the next start.
    /// </summary>
    private VideoType currentVideoType = VideoType.None;

    [PublicAPI]
    public void PurchaseWithVideoAd(VideoType videoType)
    {
        // StartVideo stands first so that the ad is requested on whatever screen; the screen
        // decides only about the overlay and the muting.
        if (!StartVideo(videoType) || MainUIController.Instance.CurrentGameScreen != GameScreen.Shop)
            return;
        MainUIController.Instance.SetVideoOverlay(true);
        AudioLocator.GetAudio().SetMuteState(true);
    }

    public void GetVideoAdReward()
    {
        EndVideo();
        SafeCall.Raise(this, OnVideoRewardAvailable, currentVideoType);
        // LegionRefill and None give null and are not tracked. DailyRubyChest gives the source
        // "DailyChest" and the token "VideoAdFinishedDailyChest".
        string? source = currentVideoType switch
        {
            VideoType.AdChest => "ChestShop",
            VideoType.DailyRubyChest => "DailyChest",
            VideoType.GridConquerMuliplicator => "HexMuliplicator",
            VideoType.TreasureChest => "TreasureChamber",
            VideoType.Gold => "Gold",
            VideoType.VideoSkillCard => "SkillCard",
            _ => null,
        };
        if (source is not null)
            SetAdTrackerForRewardedVideoFinished("VideoAdFinished" + source, source);
        // Must come last, as both the event and the switch above read the field.
        currentVideoType = VideoType.None;
    }

    public void SetAdTrackerForRewardedVideoFinished(string eventToken, string videoSource)
    {
        AttributionController.Instance.TrackEvent(eventToken);
        AnalyticsController.Instance.LogEvent("VideoAdFinished", new() { ["VideoSource"] = videoSource });
    }

    /// <summary>
    /// Undoes the overlay and the muting without asking which of them the start had switched on; a
    /// gold video, for one, sets the overlay but does not mute.
    /// </summary>
    private void EndVideo()
    {
        AudioLocator.GetAudio().SetMuteState(false);
        MainUIController.Instance.SetVideoOverlay(false);
    }

    private void PurchaseWithGoldVideo()
    {
        // The pattern covers both screens, as "is" binds "or" more tightly than "&&" does: the
        // overlay needs a started video in either case.
        if (
            StartVideo(VideoType.Gold)
            && MainUIController.Instance.CurrentGameScreen is GameScreen.Shop or GameScreen.MainScreen
        )
            MainUIController.Instance.SetVideoOverlay(true);
    }

    private bool StartVideo(VideoType videoType)
    {
        // Stored before the ad is requested, so that the purpose is known even if an event arrives
        // during the call.
        currentVideoType = videoType;
        return AdsController.Instance.ShowRewardedAd();
    }
}
