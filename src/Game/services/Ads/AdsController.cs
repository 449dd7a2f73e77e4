/*
 * Starts a rewarded video on the service if it is ready, otherwise on the web player, and turns
 * the outcome into static events. ShowRewardedAd only starts a video; the result arrives later
 * through the callbacks or, for the web player, through the state event subscribed while the
 * component is enabled.
 */
namespace Marchwyn.Services;

/// <summary>Shows rewarded videos and tells how they end.</summary>
public sealed class AdsController : Component
{
    public static event Action? OnRewardedVideoFinished;
    public static event Action? OnRewardedVideoClosedBeforeFinished;
    public static event Action? OnRewardedVideoFailedToOpen;

    public static AdsController Instance { get; private set; }

    public static IRewardedVideoService? Service { get; set; }

    /// <summary>
    /// False when no service is set, because the property pattern does not match null.
    /// </summary>
    public bool IsRewardedVideoReady() => Service is { IsAvailable: true, IsReady: true };

    /// <summary>Returns whether a video was started.</summary>
    public bool ShowRewardedAd()
    {
        if (Service is { } service && IsRewardedVideoReady())
            service.Show(HandleOnRewardedAdClosed, HandleOnRewardedAdFailedToOpen);
        else if (WebAdsController.IsAdReady())
            WebAdsController.PlayVideoAd();
        else
            return false;
        return true;
    }

    public void HandleOnRewardedAdClosed(bool isFinished) =>
        SafeCall.Raise(this, isFinished ? OnRewardedVideoFinished : OnRewardedVideoClosedBeforeFinished);

    public void HandleOnRewardedAdFailedToOpen(string error)
    {
        DebugController.Log("Rewarded video failed to open: " + error);
        SafeCall.Raise(this, OnRewardedVideoFailedToOpen);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => WebAdsController.OnWebVideoAdStateChanged += HandleOnWebVideoAdStateChanged;

    protected override void Disabled() => WebAdsController.OnWebVideoAdStateChanged -= HandleOnWebVideoAdStateChanged;

    /// <summary>
    /// Only Completed is passed on; page state 2 becomes it through the shift by one in
    /// WebAdsController. The other web states raise no event here.
    /// </summary>
    private void HandleOnWebVideoAdStateChanged(WebAdsController.WebAdEvent webAdEvent)
    {
        if (webAdEvent == WebAdsController.WebAdEvent.Completed)
            HandleOnRewardedAdClosed(isFinished: true);
    }
}
