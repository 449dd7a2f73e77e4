namespace Marchwyn.Services;

/// <summary>The platform's channel for remote messages, which answers on the main thread. A desktop has none.</summary>
public interface ICloudMessagingService
{
    bool IsAvailable { get; }

    /// <summary>Empty until a registration has succeeded.</summary>
    string RegistrationId { get; }

    /// <param name="done">Tells whether it succeeded.</param>
    void Register(Action<bool> done);

    void InitPushNotifications();

    /// <summary>Answers with an empty text if there is no message.</summary>
    void LoadLastMessage(Action<string> done);

    void ForgetLastMessage();
}
