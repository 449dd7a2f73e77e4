namespace Marchwyn.Core;

/// <summary>The way out of a match.</summary>
public sealed partial class GameController
{
    private const float ScreenPollSeconds = 0.5f;

    public delegate void OnCancelGameStartedHandler();

    public static event OnCancelGameStartedHandler? OnCancelGameStarted;

    public delegate void OnCancelGameHandler(bool forceCancel, bool skipWaitingTime);

    public static event OnCancelGameHandler? OnCancelGame;

    public delegate void OnCancelGameCompletedHandler();

    public static event OnCancelGameCompletedHandler? OnCancelGameCompleted;

    private Routine? leaving;
    private bool isLeaving;
    private bool hasScreenAfterMatch;

    /// <summary>The match is being left.</summary>
    public bool GameCanceled { get; set; }

    /// <summary>Leaves the match; with <paramref name="forceCancel"/> the others are told so.</summary>
    public void CancelGame(bool forceCancel, bool skipWaitingTime)
    {
        // several may ask for it at the same moment: an answered popup, the end of the army, a return from a pause
        if (!isLeaving)
            leaving = StartRoutine(Leave(forceCancel, skipWaitingTime));
    }

    public void CheckGameFinishQuests()
    {
        if (!TutorialController.Instance.IsInTutorial && !NetworkController.Instance.IsMatchAgainstFriends)
            QuestController.Instance.CheckQuests(QuestType.Play, QuestTargetType.OnlineMatch, 1);
    }

    private IEnumerator<Wait> Leave(bool forceCancel, bool skipWaitingTime)
    {
        isLeaving = true;
        try
        {
            LiveMissionController.Instance.StopLiveMission();
            if (forceCancel)
                LeaderboardController.Instance.SendPlayerQuitGameRpc();
            GameCanceled = true;
            // nobody's fault may keep the player in a match that is over
            Guard.Raise(this, OnCancelGameStarted, static tell => tell());
            if (!skipWaitingTime)
                yield return Wait.Seconds(1);
            NetworkController.Instance.LoadEmptyScene();
            if (!skipWaitingTime)
                yield return Wait.Seconds(1);
            hasScreenAfterMatch = false;
            Guard.Raise(this, OnCancelGame, tell => tell(forceCancel, skipWaitingTime));
            CheckGameFinishQuests();
        }
        finally
        {
            isLeaving = false;
        }
        if (skipWaitingTime)
            yield break;
        yield return Wait.Until(() => hasScreenAfterMatch, ScreenPollSeconds);
        Guard.Raise(this, OnCancelGameCompleted, static tell => tell());
    }

    private void HandleOnSceneLoaded() => hasScreenAfterMatch = true;
}
