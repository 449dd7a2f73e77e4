namespace Marchwyn.Services;

/// <summary>A hosted service for push messages, which answers on the main thread. A desktop has none.</summary>
public interface IPushService
{
    bool IsAvailable { get; }

    /// <summary>Starts without asking for permission. Messages that arrive while the game is in front are not shown.</summary>
    /// <param name="onOpened">Gets the additional data of a message that the player opens; null if it has none.</param>
    void Start(string appId, Action<JSONObject?> onOpened);

    void Register();

    /// <summary>Answers with the service's user id and its token.</summary>
    void RequestIds(Action<string, string> done);

    void SendTag(string tag, string value);

    void DeleteTag(string tag);
}
