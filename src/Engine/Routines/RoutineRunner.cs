namespace Marchwyn.Engine.Routines;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Resumes routines when their waits end; those due at the same time resume in start order.</summary>
internal sealed class RoutineRunner
{
    private const int MaxChainDepth = 8;

    private readonly List<Routine> running = [];

    /// <summary>With room for a busy battle's routines, so that it doesn't grow in one.</summary>
    private readonly List<Routine> due = new(256);

    public Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        if (!owner.Exists() || !owner.Object.IsActive)
        {
            Log.Warning($"{owner}: a routine can't start while its object is inactive");
            routine.Stop();
            return routine;
        }
        // register it before it runs: its first step may already deactivate its object
        running.Add(routine);
        routine.Resume();
        Schedule(routine);
        return routine;
    }

    public void StopAll(Component owner)
    {
        // an index loop: stopping a routine runs its finally blocks, which may start others
        for (int i = 0; i < running.Count; i++)
            if (running[i].Owner == owner)
                running[i].Stop();
    }

    public void Clear()
    {
        foreach (var routine in running.ToArray())
            routine.Stop();
        running.Clear();
    }

    public void RunFixedStep() =>
        Run(static routine => routine.CurrentWait.Type == Wait.Kind.FixedStep && Time.IsDue(routine.DueTime));

    public void RunEndOfFrame() => Run(static routine => routine.CurrentWait.Type == Wait.Kind.EndOfFrame);

    public void RunFrame()
    {
        Run(static routine => Time.FrameCount > routine.WaitStartFrame && IsDue(routine));
        // routines waiting for one that has just finished resume in the same frame
        for (int depth = 0; depth < MaxChainDepth && Run(HasFinished); depth++) { }
    }

    private static bool IsDue(Routine routine)
    {
        var wait = routine.CurrentWait;
        switch (wait.Type)
        {
            case Wait.Kind.NextFrame or Wait.Kind.Seconds:
                return Time.IsDue(routine.DueTime);
            case Wait.Kind.Finish:
                return HasFinished(routine);
            case Wait.Kind.Condition when Time.IsDue(routine.DueTime):
                if (Evaluate(routine, (Func<bool>)wait.Subject!)) // set by Wait.Until
                    return true;
                routine.DueTime = Time.After(wait.Time);
                return false;
            default:
                return false;
        }
    }

    private static bool HasFinished(Routine routine) =>
        routine.CurrentWait is { Type: Wait.Kind.Finish, Subject: IWaitable { IsDone: true } };

    private static bool Evaluate(Routine routine, Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception exception)
        {
            SafeCall.LogException(routine.Owner, exception);
            routine.Stop();
            return false;
        }
    }

    private bool Run(Predicate<Routine> isDue)
    {
        running.RemoveAll(static routine => routine.IsDone);
        int begin = due.Count;
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (!running[i].IsDone && isDue(running[i]))
                AddDue(running[i], begin);
        int end = due.Count;
        for (int i = begin; i < end; i++)
        {
            if (due[i].IsDone)
                continue;
            due[i].Resume();
            Schedule(due[i]);
        }
        due.RemoveRange(begin, end - begin);
        return end > begin;
    }

    /// <summary>Inserts by due time. Ties keep their start order, in which the routines are visited.</summary>
    private void AddDue(Routine routine, int begin)
    {
        int index = due.Count;
        while (index > begin && due[index - 1].DueTime > routine.DueTime)
            index--;
        due.Insert(index, routine);
    }

    private static void Schedule(Routine routine)
    {
        if (routine.IsDone)
            return;
        routine.WaitStartFrame = Time.FrameCount;
        routine.DueTime = Time.After(
            routine.CurrentWait.Type switch
            {
                Wait.Kind.Seconds => routine.CurrentWait.Time,
                Wait.Kind.FixedStep => Clock.MinDelay, // skip the current step
                _ => 0,
            }
        );
    }
}
