namespace Marchwyn.Network;

/// <summary>The server that this game plays on: tuning file, clock and rooms come from one place.</summary>
public static class GameServer
{
    private const float PollSeconds = 0.1f;
    private const float AnswerPatience = 5;
    private const float SecondsBetweenQuestions = 2;

    private static bool? hasAnswered;

    /// <summary>Done as soon as the server can be asked: one that the game itself has started takes a moment.</summary>
    public static Task Ready { get; set; } = Task.CompletedTask;

    public static string Address => $"http://{Multiplayer.Settings.Host}:{Multiplayer.Settings.Port}";

    /// <summary>Whether the server answers, as far as was known a few seconds ago. Its rooms may be closed all the same.</summary>
    public static bool IsReachable => IsConnected || (hasAnswered ?? Ready.IsCompletedSuccessfully);

    private static bool IsConnected => Multiplayer.Client is { IsConnected: true, IsOffline: false };

    /// <summary>Waits until the server can be asked, but not longer than this.</summary>
    public static Wait UntilReady(float seconds)
    {
        double end = Time.ExactNow + seconds;
        return Wait.Until(() => Ready.IsCompleted || Time.ExactNow >= end, PollSeconds);
    }

    /// <summary>Asks again and again whether the server is there. While the player is connected, the connection itself tells.</summary>
    internal static IEnumerator<Wait> Watch()
    {
        yield return Wait.Until(static () => Ready.IsCompleted, PollSeconds);
        while (true)
        {
            if (!IsConnected)
            {
                var question = WebRequest.Get(Address + "/");
                question.SecondsAllowed = AnswerPatience;
                yield return Wait.For(question.Send());
                hasAnswered = question.Error is null;
            }
            yield return Wait.Seconds(SecondsBetweenQuestions);
        }
    }
}
