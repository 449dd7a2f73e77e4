/*
 * Carries a task from its start through a wait of 30 seconds to its payment, and picks the wait up
 * again after a load. TaskClicked makes the task pending and starts a timer, which ends in
 * FinishTask; only a pending task gets from there to Pay. CheckForFinishedTasks handles tasks that
 * were interrupted: it finishes what is already fulfilled, reopens a login or video that came to
 * nothing, and resumes other waits. Listeners hear of changes through Announce, and the timers
 * table holds the latest wait of each kind.
 */
namespace Marchwyn.Services;

/// <summary>A task's progress from its start to its payment.</summary>
public sealed partial class PreOfferwallController
{
    private const float VideoTaskDelaySeconds = 0.75f;

    // one for each kind: a second one would end the next wait early
    private readonly Dictionary<PreOfferwallType, Routine> timers = [];

    /// <summary>
    /// Started is taken from this same clock, so a change here must keep both in the same unit and
    /// zone.
    /// </summary>
    private static int Now => Helpers.UnixTimestampFromDateTime(DeviceClock.Now);
    private static bool HasPushToken => RemoteNotificationController.Instance.PushToken.Length > 0;

    public bool IsTaskRunning(PreOfferwallType type) => Find(type)?.State == PreOfferwallState.Pending;

    /// <param name="hasOwnTimer">The task's service tells when it is finished.</param>
    public void TaskClicked(PreOfferwallType type, bool hasOwnTimer)
    {
        if (Find(type) is not { } task)
            return;
        DebugController.Log($"### clicked task: {type} state: {task.State}");
        if (task.State == PreOfferwallState.Done)
            return;
        // A tap on a task that is already pending begins its wait anew, since Started moves and
        // the old timer is replaced.
        task.Started = Now;
        // Offer walls stay in their state, so a tap on one neither announces anything nor leads to
        // a payment.
        if (!task.IsOfferWall)
            SetState(task, PreOfferwallState.Pending, WaitSeconds);
        if (!hasOwnTimer)
            RestartTimer(task, WaitSeconds);
    }

    public IEnumerator<Wait> StartTimer(PreOfferwallTask task, float waitingTime)
    {
        Announce(task, waitingTime);
        yield return Wait.Seconds(waitingTime);
        // by its kind, because a load may have replaced the task
        FinishTask(task.Type);
        DebugController.Log("ListTask: " + task.State);
    }

    /// <summary>Finishes the tasks that are fulfilled, and resumes the waits of the others.</summary>
    public void CheckForFinishedTasks()
    {
        // The copy keeps the loop valid even if a listener, called while a task is settled,
        // changes the list.
        foreach (var task in tasks.Where(static task => task.State != PreOfferwallState.Done).ToList())
        {
            switch (task.Type)
            {
                // With a token the task is paid even if it was never tapped. Without one it goes
                // to the default case, where only a pending task waits on.
                case PreOfferwallType.ActivatePush when HasPushToken:
                case PreOfferwallType.SocialLike when IsSocialPageLiked:
                    FinishAtOnce(task);
                    break;
                case PreOfferwallType.SocialConnect:
                    SettleConnectTask();
                    break;
                case PreOfferwallType.RewardedVideo:
                    SettleVideoTask(task);
                    break;
                default:
                    ResumeWait(task);
                    break;
            }
        }
    }

    public void FinishTask(PreOfferwallType type)
    {
        if (Find(type) is { State: not PreOfferwallState.Done } task)
            FinishTask(task);
    }

    /// <summary>Pays a pending task.</summary>
    public void FinishTask(PreOfferwallTask task)
    {
        DebugController.Log($"### finish task: {task.Type} state: {task.State}");
        // Push counts only once a token has arrived. Without one the task opens again, and the
        // check below then ends the method unpaid.
        if (task.Type == PreOfferwallType.ActivatePush && !HasPushToken)
            SetState(task, PreOfferwallState.Open, 0);
        if (task.State != PreOfferwallState.Pending)
            return;
        timers.GetValueOrDefault(task.Type)?.Stop();
        // The new state and the rubies change inside one commit, so that they belong to the same
        // save.
        SaveController.Commit(() => Pay(task));
        Announce(task, 0);
    }

    [PublicAPI]
    public void ResetTask(PreOfferwallType type, bool resetDone)
    {
        if (Find(type) is { } task)
            ResetTask(task, resetDone);
    }

    public void ResetTask(PreOfferwallTask task, bool resetDone)
    {
        if (task.State == PreOfferwallState.Done && !resetDone)
            return;
        // The flags live in the preferences and would otherwise let an abandoned video count for
        // the next attempt.
        if (task.Type == PreOfferwallType.RewardedVideo)
            ResetVideoRewardVars();
        SetState(task, PreOfferwallState.Open, WaitSeconds);
    }

    public void StartRewardVideoTask() => TaskClicked(PreOfferwallType.RewardedVideo, hasOwnTimer: false);

    public void HandleOnRewardedVideoFinished()
    {
        if (InRewardedVideoTask)
            VideoRewardReady = true;
    }

    public void HandleOnRewardedVideoClosed()
    {
        // Needs HandleOnRewardedVideoFinished to run first, since that sets the flag read here. A
        // task already pending is left alone, so its wait doesn't start over.
        if (VideoRewardReady && !IsTaskRunning(PreOfferwallType.RewardedVideo))
            CallLater(nameof(StartRewardVideoTask), VideoTaskDelaySeconds);
    }

    public void ResetVideoRewardVars() => InRewardedVideoTask = VideoRewardReady = false;

    // rubies that were on their way arrive without a visit to the shop, and even if their service has gone
    private void HandleOnSaveGameLoaded()
    {
        // One pending task is enough to settle all that aren't done. With none, nothing is settled
        // until the list is asked for.
        if (tasks.Exists(static task => task.State == PreOfferwallState.Pending))
            CheckForFinishedTasks();
    }

    // the video service reports a video's end when it closes
    private void HandleOnRewardedVideoWatched()
    {
        HandleOnRewardedVideoFinished();
        HandleOnRewardedVideoClosed();
    }

    private void Pay(PreOfferwallTask task)
    {
        task.State = task.IsRepeatable ? PreOfferwallState.Open : PreOfferwallState.Done;
        var payment = task.TaskReward;
        if (task.IsShare)
        {
            // The price is read before the count goes up. At a count of 4 this share still pays 5
            // rubies; the count becomes 5, and the loop below sets all shares to 0.
            payment = GetRewardByType(task.Type);
            Sharing.IncreaseShareRewardCount();
            foreach (var share in tasks.Where(static other => other.IsShare))
                share.TaskReward = GetRewardByType(share.Type);
        }
        else if (task.Type == PreOfferwallType.SocialLike)
        {
            // the share controller has paid a like that it counted
            if (IsSocialPageLiked)
                return;
            // Once this is set, a further like takes the early return above and pays nothing.
            Sharing.IsSocialPageLiked = true;
        }
        else if (task.Type == PreOfferwallType.RewardedVideo)
            ResetVideoRewardVars();

        if (payment.RewardValue > 0)
            Player.Instance.AddReward(payment);
    }

    private void FinishAtOnce(PreOfferwallTask task)
    {
        // FinishTask ignores a task that isn't pending. The state is set directly so that
        // listeners don't hear of a wait that never happens.
        task.State = PreOfferwallState.Pending;
        FinishTask(task);
    }

    private void SettleConnectTask()
    {
        // Both the login event and SettleAfterLogin come here, so a missing or finished task must
        // be passed over.
        if (Find(PreOfferwallType.SocialConnect) is not { State: not PreOfferwallState.Done } task)
            return;
        if (SocialLoginController.Instance.IsLoggedInSocial || SocialLoginController.Instance.HasReceiveLoginReward)
            FinishAtOnce(task);
        else
            ResetTask(task, resetDone: false);
    }

    private void SettleVideoTask(PreOfferwallTask task)
    {
        // No video is under way, so leftover flags are cleared. Otherwise an unfinished video
        // reopens the task, and a finished one continues its wait.
        if (!InRewardedVideoTask && task.State != PreOfferwallState.Pending)
            ResetVideoRewardVars();
        else if (!VideoRewardReady)
            ResetTask(task, resetDone: false);
        else
            ResumeWait(task);
    }

    private void ResumeWait(PreOfferwallTask task)
    {
        if (task.State != PreOfferwallState.Pending)
            return;
        // a clock that was set back must not make the wait longer
        long secondsGone = Math.Max((long)Now - task.Started, 0);
        // Started at 1000 and now 1012 gives 12 seconds gone, so 18 remain; at 1030 the task is
        // paid at once. If the clock reads 900, nothing has gone and the full 30 seconds run.
        if (secondsGone >= WaitSeconds)
        {
            FinishTask(task);
            return;
        }
        DebugController.Log($"timeGone: {secondsGone} | timeToGo:{WaitSeconds - secondsGone}");
        RestartTimer(task, WaitSeconds - secondsGone);
    }

    private void RestartTimer(PreOfferwallTask task, float seconds)
    {
        // The old wait must stop before its entry is overwritten, or it could no longer be reached
        // and would still finish the task.
        timers.GetValueOrDefault(task.Type)?.Stop();
        timers[task.Type] = StartRoutine(StartTimer(task, seconds));
    }

    private void SetState(PreOfferwallTask task, PreOfferwallState state, float seconds)
    {
        // Only a real change asks for a save, but listeners are told even when the state stays the
        // same, because the seconds may be new.
        if (task.State != state)
            SaveController.RequestSave();
        task.State = state;
        Announce(task, seconds);
    }

    private void Announce(PreOfferwallTask task, float seconds) =>
        SafeCall.Raise(this, OnOfferStateChanged, handler => handler(task, seconds));
}
