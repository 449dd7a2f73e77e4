namespace Marchwyn.Server.Cluster;

using Microsoft.Extensions.Options;
using Orleans.Clustering.Redis;
using Orleans.Configuration;
using Orleans.Runtime;
using StackExchange.Redis;

/// <summary>
/// The table of the cluster's servers in Redis. When Redis has lost it, the first server to notice enters all those
/// again that it knows.
/// </summary>
internal sealed class RedisMembership(
    IMembershipTable table,
    Lazy<Task<IConnectionMultiplexer>> connection,
    RedisKey key,
    ILogger<RedisMembership> log
) : IMembershipTable
{
    private static readonly DateTime FirstVersionTime = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    private static readonly TimeSpan RestoreTime = TimeSpan.FromSeconds(3);

    private readonly Lock knownLock = new();
    private MembershipTableData known = new(new TableVersion(0, ""));

    public static void Use(ISiloBuilder silo, string address)
    {
        var options = ReadOptions(address);
        var connection = new Lazy<Task<IConnectionMultiplexer>>(() => ConnectAsync(options));
        silo.UseRedisClustering(redis =>
        {
            redis.ConfigurationOptions = options;
            redis.CreateMultiplexer = async _ => (await connection.Value, IsShared: false);
        });
        var table = silo.Services.Last(service => service.ServiceType == typeof(IMembershipTable));
        silo.Services.Remove(table);
        silo.Services.AddSingleton<IMembershipTable>(services => new RedisMembership(
            (IMembershipTable)table.ImplementationFactory!(services), // the package registers it so
            connection,
            RedisClusteringOptions.DefaultCreateRedisKey(services.GetRequiredService<IOptions<ClusterOptions>>().Value),
            services.GetRequiredService<ILogger<RedisMembership>>()
        ));
    }

    public async Task InitializeMembershipTable(bool tryInitTableVersion)
    {
        var redis = await connection.Value;
        redis.ConnectionFailed += (_, failure) => HandleConnectionChange(failure, isRestored: false);
        redis.ConnectionRestored += (_, change) => HandleConnectionChange(change, isRestored: true);
        // others may be running that Redis no longer knows
        if (await CreateAsync())
            await Task.Delay(RestoreTime);
        await table.InitializeMembershipTableAsync(tryInitTableVersion);
    }

    public async Task<MembershipTableData> ReadAll()
    {
        while (true)
        {
            var read = await ReadOrCreateAsync();
            if (known.Members.FirstOrDefault(member => IsLost(member.Item1, read)) is not { } lost)
            {
                Remember(read);
                return read;
            }
            // does nothing if another server has changed the table meanwhile
            await table.InsertRowAsync(lost.Item1, read.Version.Next());
        }
    }

    public Task<MembershipTableData> ReadRow(SiloAddress key) => table.ReadRowAsync(key);

    public async Task<bool> InsertRow(MembershipEntry entry, TableVersion tableVersion)
    {
        bool isWritten = await table.InsertRowAsync(entry, tableVersion);
        if (isWritten)
            Remember(entry, tableVersion);
        return isWritten;
    }

    public async Task<bool> UpdateRow(MembershipEntry entry, string etag, TableVersion tableVersion)
    {
        bool isWritten = await table.UpdateRowAsync(entry, etag, tableVersion);
        if (isWritten)
            Remember(entry, tableVersion);
        return isWritten;
    }

    public Task UpdateIAmAlive(MembershipEntry entry) => table.UpdateIAmAliveAsync(entry);

    public Task CleanupDefunctSiloEntries(DateTimeOffset beforeDate) =>
        table.CleanupDefunctSiloEntriesAsync(beforeDate);

    public Task DeleteMembershipTableEntries(string clusterId) => table.DeleteMembershipTableEntriesAsync(clusterId);

    /// <summary>
    /// Only entries of ended servers are ever removed, and a server that starts again replaces its old one.
    /// </summary>
    private static bool IsLost(MembershipEntry entry, MembershipTableData read) =>
        entry.Status is SiloStatus.Joining or SiloStatus.Active
        && !read.Members.Any(member =>
            member.Item1.SiloAddress.Endpoint.Equals(entry.SiloAddress.Endpoint)
            && member.Item1.SiloAddress.Generation >= entry.SiloAddress.Generation
        );

    private static ConfigurationOptions ReadOptions(string address)
    {
        try
        {
            var options = ConfigurationOptions.Parse(address);
            options.ReconnectRetryPolicy = new LinearRetry(1_000);
            return options;
        }
        catch (ArgumentException exception)
        {
            throw new ServerStartupException($"redis: {exception.Message}");
        }
    }

    private static async Task<IConnectionMultiplexer> ConnectAsync(ConfigurationOptions options)
    {
        try
        {
            return await ConnectionMultiplexer.ConnectAsync(options);
        }
        catch (RedisConnectionException exception)
        {
            throw new ServerStartupException(
                $"redis: {exception.FailureType}; expected an address such as HOST:6379,password=SECRET"
            );
        }
    }

    /// <summary>
    /// Redis may fail before the table is read again, and a server that then misses itself in it ends its process.
    /// </summary>
    private void Remember(MembershipEntry written, TableVersion version)
    {
        lock (knownLock)
        {
            var others = known.Members.Where(member => !member.Item1.SiloAddress.Equals(written.SiloAddress));
            Remember(new MembershipTableData([.. others, Tuple.Create(written, "")], version));
        }
    }

    private void Remember(MembershipTableData table)
    {
        lock (knownLock)
        {
            if (table.Version.Version >= known.Version.Version)
                known = table;
        }
    }

    private void HandleConnectionChange(ConnectionFailedEventArgs change, bool isRestored)
    {
        // there is a second connection for subscriptions
        if (change.ConnectionType != ConnectionType.Interactive)
            return;
        log.LogWarning(
            "redis {State}",
            isRestored ? "answers again" : "does not answer: no server can join the cluster"
        );
        // Orleans itself would wait up to a minute, and servers that start meanwhile would not find this one
        if (isRestored)
            _ = ReadAll();
    }

    private async Task<MembershipTableData> ReadOrCreateAsync()
    {
        try
        {
            return await table.ReadAllAsync();
        }
        catch (RedisClusteringException)
        {
            await CreateAsync();
            return await table.ReadAllAsync();
        }
    }

    /// <summary>
    /// A server ignores a table with a lower version than the last it saw. Each change adds one, so a new table begins
    /// with the time in seconds: more than a lost one had.
    /// </summary>
    /// <returns>False when there is a table already.</returns>
    private async Task<bool> CreateAsync()
    {
        int seconds = (int)(DateTime.UtcNow - FirstVersionTime).TotalSeconds;
        var database = (await connection.Value).GetDatabase();
        return await database.HashSetAsync(
            key,
            "Version",
            Math.Max(seconds, known.Version.Version + 1),
            When.NotExists
        );
    }
}
