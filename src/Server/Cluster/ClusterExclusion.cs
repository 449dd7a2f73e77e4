namespace Marchwyn.Server.Cluster;

using Orleans.Runtime;

/// <summary>
/// Ends the server when the others have taken it out of the cluster, because its rooms are lost. Orleans itself would end
/// the process at once, with a stack trace, and the players would wait for a timeout.
/// </summary>
internal sealed class ClusterExclusion(
    IHostApplicationLifetime lifetime,
    ILocalSiloDetails server,
    ILogger<ClusterExclusion> log
) : IFatalErrorHandler
{
    private int isEnding;

    public bool IsUnexpected(Exception exception) => exception is not OperationCanceledException;

    public void OnFatalException(object? sender, string? context, Exception? exception)
    {
        if (Interlocked.Exchange(ref isEnding, 1) != 0)
            return;
        if (exception != null)
            log.LogCritical(exception, "the cluster has failed: {Context}", context);
        else if (lifetime.ApplicationStarted.IsCancellationRequested)
            log.LogCritical(
                "the other servers had no answer from this one and took it out of the cluster; it must start again"
            );
        else
            log.LogCritical(
                "the other servers can't reach this one at {Address}, or their files lack its certificate",
                server.SiloAddress.Endpoint
            );
        Environment.ExitCode = 1;
        lifetime.StopApplication();
    }
}
