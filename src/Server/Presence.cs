namespace Marchwyn.Server;

/// <summary>Knows whether anybody is here, and ends an embedded server some time after the last one has gone.</summary>
public sealed class Presence : IDisposable
{
    private readonly TimeSpan patience;
    private readonly ITimer? timer;
    private readonly Lock gate = new();
    private int guests = 1; // the start itself, until it is done

    public Presence(ServerSettings settings, IHostApplicationLifetime life, TimeProvider time)
    {
        patience = TimeSpan.FromSeconds(settings.IdleSeconds);
        if (settings.Embedded)
            timer = time.CreateTimer(
                _ => life.StopApplication(),
                null,
                Timeout.InfiniteTimeSpan,
                Timeout.InfiniteTimeSpan
            );
        life.ApplicationStarted.Register(Leave);
    }

    public void Enter()
    {
        lock (gate)
        {
            guests++;
            timer?.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        }
    }

    public void Leave()
    {
        lock (gate)
        {
            if (--guests == 0)
                timer?.Change(patience, Timeout.InfiniteTimeSpan);
        }
    }

    public void Dispose() => timer?.Dispose();
}
