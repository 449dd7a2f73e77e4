namespace Marchwyn.Services;

/// <summary>The bridge to the video player of a hosting web page. In a window there is no page, so no video is ready.</summary>
public sealed class WebAdsController : Component
{
    public enum WebAdEvent
    {
        Error,
        Loaded,
        Started,
        Completed,
    }

    public static event Action<WebAdEvent>? OnWebVideoAdStateChanged;

    public static bool IsAdReady() => false;

    public static void PlayVideoAd() { }

    /// <summary>The page counts its states from -1.</summary>
    [PublicAPI]
    public void ReceiveWebVideoAdStateChanged(int state)
    {
        if (state is >= -1 and <= 2)
            SafeCall.Raise(this, OnWebVideoAdStateChanged, (WebAdEvent)(state + 1));
    }
}
