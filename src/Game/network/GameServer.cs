namespace Marchwyn.Network;

/// <summary>The game's server, which provides the tuning file, the time and the rooms.</summary>
public static class GameServer
{
    private const float PollSeconds = 0.1f;
    private const float RequestTimeoutSeconds = 5;
    private const float ProbeIntervalSeconds = 2;

    private static bool? hasAnswered;

    /// <summary>Completes when the server accepts requests; the embedded one takes a moment to start.</summary>
    public static Task Ready { get; set; } = Task.CompletedTask;

    /// <summary>Tells whether another program keeps this machine's server from starting. The host sets it.</summary>
    public static Func<bool> IsPortTaken { get; set; } = static () => false;

    public static string Address => $"http://{Multiplayer.Settings.Host}:{Multiplayer.Settings.Port}";

    /// <summary>
    /// The port that this machine's server should take, though it may have had to take another one. The host sets it,
    /// unless the game plays on another server.
    /// </summary>
    public static int? UsualPort { get; set; }

    /// <summary>
    /// The address to which the player's accounts belong. This machine's server has the same database on every port.
    /// </summary>
    public static string AccountAddress =>
        UsualPort is null ? Address : $"http://{Multiplayer.Settings.Host}:{Transport.DefaultPort}";

    /// <summary>Whether the server answered the latest probe. Its rooms may still be unavailable.</summary>
    public static bool IsReachable => IsConnected || (hasAnswered ?? Ready.IsCompletedSuccessfully);

    private static bool IsConnected => Multiplayer.Client is { IsConnected: true, IsOffline: false };

    /// <summary>Waits for <see cref="Ready"/>, at most for the given time.</summary>
    public static Wait UntilReady(float seconds)
    {
        double end = Time.ExactNow + seconds;
        return Wait.Until(() => Ready.IsCompleted || Time.ExactNow >= end, PollSeconds);
    }

    /// <summary>Probes the server periodically while there is no rooms connection.</summary>
    internal static IEnumerator<Wait> Watch()
    {
        yield return Wait.Until(static () => Ready.IsCompleted, PollSeconds);
        while (true)
        {
            if (!IsConnected)
            {
                var request = WebRequest.Get(Address + "/");
                request.TimeoutSeconds = RequestTimeoutSeconds;
                yield return Wait.For(request.Send());
                hasAnswered = request.Error is null;
            }
            yield return Wait.Seconds(ProbeIntervalSeconds);
        }
    }
}
