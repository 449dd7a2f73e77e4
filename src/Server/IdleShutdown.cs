namespace Marchwyn.Server;

/// <summary>Counts the clients, and stops an embedded server some time after the last one has gone.</summary>
public sealed class IdleShutdown : IDisposable
{
    private readonly TimeSpan idleTimeout;
    private readonly IHostApplicationLifetime lifetime;
    private readonly ITimer? timer;
    private readonly Lock sync = new();
    private int clientCount = 1; // startup counts as a client until it has finished

    public IdleShutdown(ServerSettings settings, IHostApplicationLifetime lifetime, TimeProvider time)
    {
        idleTimeout = TimeSpan.FromSeconds(settings.IdleSeconds);
        this.lifetime = lifetime;
        if (settings.Embedded)
            timer = time.CreateTimer(_ => End(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        lifetime.ApplicationStarted.Register(RemoveClient);
    }

    /// <summary>A game that became a client since then can't rely on this server.</summary>
    public bool IsEnding { get; private set; }

    public void AddClient()
    {
        lock (sync)
        {
            clientCount++;
            timer?.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        }
    }

    public void RemoveClient()
    {
        lock (sync)
        {
            if (--clientCount == 0)
                timer?.Change(idleTimeout, Timeout.InfiniteTimeSpan);
        }
    }

    public void Dispose() => timer?.Dispose();

    private void End()
    {
        lock (sync)
        {
            // a client came when the timer had already fired
            if (clientCount > 0)
                return;
            IsEnding = true;
        }
        lifetime.StopApplication();
    }
}
