/*
 * Compares each cluster membership snapshot with the one before and logs the difference;
 * ClusterSetup adds it only when Redis is configured.
 */
namespace Marchwyn.Server.Cluster;

using Orleans.Runtime;

/// <summary>Logs which servers join and leave the cluster.</summary>
internal sealed class ClusterLog(IClusterMembershipService membership, ILogger<ClusterLog> log) : BackgroundService
{
    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        // Empty at first, so the first snapshot logs the servers already active.
        HashSet<SiloAddress> servers = [];
        await foreach (var snapshot in membership.MembershipUpdates.WithCancellation(stoppingToken))
        {
            // A server still joining or shutting down doesn't count.
            var active = snapshot
                .Members.Values.Where(member => member.Status == SiloStatus.Active)
                .Select(member => member.SiloAddress)
                .ToHashSet();
            // From {A, B} to {B, C}, this logs C and the next loop A.
            foreach (var server in active.Except(servers))
                log.LogInformation("{Server} is in the cluster", server.Endpoint);
            foreach (var server in servers.Except(active))
                log.LogWarning("{Server} is no longer in the cluster", server.Endpoint);
            servers = active;
        }
    }
}
