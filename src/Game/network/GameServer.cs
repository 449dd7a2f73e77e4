namespace Marchwyn.Network;

/// <summary>The server that this game plays on: tuning file, clock and rooms come from one place.</summary>
public static class GameServer
{
    private const float PollSeconds = 0.1f;

    /// <summary>Done as soon as the server can be asked: one that the game itself has started takes a moment.</summary>
    public static Task Ready { get; set; } = Task.CompletedTask;

    public static string Address => $"http://{Multiplayer.Settings.Host}:{Multiplayer.Settings.Port}";

    /// <summary>Waits until the server can be asked, but not longer than this.</summary>
    public static Wait UntilReady(float seconds)
    {
        double end = Time.ExactNow + seconds;
        return Wait.Until(() => Ready.IsCompleted || Time.ExactNow >= end, PollSeconds);
    }
}
