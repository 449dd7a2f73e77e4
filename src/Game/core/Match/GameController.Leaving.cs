/*
 * Takes the player out of a match in timed steps. CancelGame starts RunCancelSequence, which stops
 * the live mission, loads the empty scene and raises OnCancelGameStarted and OnCancelGame on the
 * way. It then waits for HandleOnSceneLoaded to report a screen before it raises
 * OnCancelGameCompleted. With skipWaitingTime the pauses, this last wait and the completed event
 * are left out.
 */
namespace Marchwyn.Core;

/// <summary>The cancel sequence.</summary>
public sealed partial class GameController
{
    private const float ScreenPollSeconds = 0.5f;

    public delegate void OnCancelGameStartedHandler();

    public static event OnCancelGameStartedHandler? OnCancelGameStarted;

    public delegate void OnCancelGameHandler(bool forceCancel, bool skipWaitingTime);

    public static event OnCancelGameHandler? OnCancelGame;

    public delegate void OnCancelGameCompletedHandler();

    public static event OnCancelGameCompletedHandler? OnCancelGameCompleted;

    /// <summary>
    /// Kept so that RestartGame can stop a sequence still waiting for its screen when the next
    /// match begins.
    /// </summary>
    private Routine? cancelRoutine;
    /// <summary>
    /// Makes CancelGame ignore further requests. It is cleared before the wait for the screen, not
    /// after it.
    /// </summary>
    private bool isCanceling;
    private bool hasScreenAfterMatch;

    /// <summary>The match is being left.</summary>
    public bool GameCanceled { get; set; }

    /// <summary>Leaves the match; <paramref name="forceCancel"/> also notifies the other players.</summary>
    public void CancelGame(bool forceCancel, bool skipWaitingTime)
    {
        // a popup, the army's destruction and a resume can all request it in the same frame
        if (!isCanceling)
            cancelRoutine = StartRoutine(RunCancelSequence(forceCancel, skipWaitingTime));
    }

    /// <summary>
    /// Counts one online match towards the play quests; the tutorial and friends' matches do not
    /// count.
    /// </summary>
    public void CheckGameFinishQuests()
    {
        if (!TutorialController.Instance.IsInTutorial && !NetworkController.Instance.IsMatchAgainstFriends)
            QuestController.Instance.CheckQuests(QuestType.Play, QuestTargetType.OnlineMatch, 1);
    }

    private IEnumerator<Wait> RunCancelSequence(bool forceCancel, bool skipWaitingTime)
    {
        isCanceling = true;
        // Without the finally block, an exception in a step would leave isCanceling set, and
        // CancelGame would ignore later requests.
        try
        {
            LiveMissionController.Instance.StopLiveMission();
            if (forceCancel)
                LeaderboardController.Instance.SendPlayerQuitGameRpc();
            GameCanceled = true;
            // an exception in a handler must not keep the player in a finished match
            SafeCall.Raise(this, OnCancelGameStarted, static handler => handler());
            if (!skipWaitingTime)
                yield return Wait.Seconds(1);
            NetworkController.Instance.LoadEmptyScene();
            if (!skipWaitingTime)
                yield return Wait.Seconds(1);
            // Reset before the event, because a handler may load the next screen at once. Scenes
            // loaded earlier in the sequence must not count as that screen.
            hasScreenAfterMatch = false;
            SafeCall.Raise(this, OnCancelGame, handler => handler(forceCancel, skipWaitingTime));
            CheckGameFinishQuests();
        }
        finally
        {
            isCanceling = false;
        }
        if (skipWaitingTime)
            yield break;
        // Checked every half second, so the completed event can come that much after the screen.
        yield return Wait.Until(() => hasScreenAfterMatch, ScreenPollSeconds);
        SafeCall.Raise(this, OnCancelGameCompleted, static handler => handler());
    }

    private void HandleOnSceneLoaded() => hasScreenAfterMatch = true;
}
