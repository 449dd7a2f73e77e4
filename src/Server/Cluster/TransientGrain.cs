namespace Marchwyn.Server.Cluster;

/// <summary>
/// A grain whose name comes from clients, who can invent any. Orleans would keep each for a quarter of an hour, so it
/// ends by itself when it is no longer needed.
/// </summary>
internal abstract class TransientGrain : Grain, IIncomingGrainCallFilter
{
    /// <summary>
    /// Orleans passes the queued calls on to a new activation only twice and then fails them, so deactivating after every
    /// call would fail players who ask for a missing room at the same time.
    /// </summary>
    private static readonly TimeSpan DeactivationDelay = TimeSpan.FromSeconds(2);

    private IGrainTimer? deactivationTimer;

    protected abstract bool IsNeeded { get; }

    /// <summary>Passes on every call to the grain.</summary>
    public async Task Invoke(IIncomingGrainCallContext context)
    {
        try
        {
            await context.Invoke();
        }
        finally
        {
            if (!IsNeeded)
                RestartTimer();
        }
    }

    private void RestartTimer()
    {
        if (deactivationTimer is null)
            deactivationTimer = this.RegisterGrainTimer(DeactivateIfEmpty, DeactivationDelay, Timeout.InfiniteTimeSpan);
        else
            deactivationTimer.Change(DeactivationDelay, Timeout.InfiniteTimeSpan);
    }

    private Task DeactivateIfEmpty()
    {
        if (!IsNeeded)
            DeactivateOnIdle();
        return Task.CompletedTask;
    }
}
