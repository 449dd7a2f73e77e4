namespace Marchwyn.Services;

/// <summary>A network that plays videos for rewards. A desktop has none.</summary>
public interface IRewardedVideoService
{
    bool IsAvailable { get; }
    bool IsReady { get; }

    /// <summary>Starts a video. One of the callbacks follows in a later frame.</summary>
    /// <param name="onClosed">Tells whether it was watched to its end.</param>
    void Show(Action<bool> onClosed, Action<string> onFailedToOpen);
}
