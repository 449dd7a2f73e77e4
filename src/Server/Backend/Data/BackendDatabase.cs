namespace Marchwyn.Server.Backend.Data;

using System.Data.Common;
using Microsoft.Data.Sqlite;
using Microsoft.EntityFrameworkCore;
using Microsoft.EntityFrameworkCore.Infrastructure;
using Npgsql;

/// <summary>Opens and migrates the database, and runs work on it: again, if it lost a race with another request.</summary>
internal sealed class BackendDatabase : IDisposable
{
    private const int MaxAttempts = 20;
    private const int SqliteConstraint = 19;

    private readonly Func<BackendContext> createContext;
    private readonly SqliteConnection? sqlite;
    private readonly Lock openLock = new();

    // SQLite has one writer, and lets the others poll. This queue only spares them that: transactions decide.
    private readonly SemaphoreSlim sqliteWriter = new(1);
    private Task? opening;

    public BackendDatabase(ServerSettings settings)
    {
        if (settings.Postgres.Length > 0)
        {
            var connection = ParsePostgres(settings.Postgres);
            if (!connection.ShouldSerialize("Maximum Pool Size"))
                connection.MaxPoolSize = 24; // several servers share PostgreSQL's 100 connections
            connection.MaxAutoPrepare = 50;

            // all queries go by key; a plan prepared while a table was still small would go on scanning it
            connection.Options = $"{connection.Options} -c enable_seqscan=off";
            createContext = CreatePool<PostgresContext>(options => options.UseNpgsql(connection.ConnectionString));
            return;
        }
        string file = settings.Database.Length > 0 ? Path.GetFullPath(settings.Database) : DefaultFile;
        string connectionString = new SqliteConnectionStringBuilder { DataSource = file }.ConnectionString;
        sqlite = new SqliteConnection(connectionString);
        createContext = CreatePool<SqliteContext>(options => options.UseSqlite(connectionString));
    }

    /// <summary>Beside the players' folders.</summary>
    private static string DefaultFile =>
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            "Marchwyn",
            "backend.db"
        );

    /// <summary>Whether the database is at fault: out of reach, unreadable, full or too busy.</summary>
    public static bool IsFailure(Exception exception) =>
        exception is DbException or DbUpdateException or LostRaceException or IOException or UnauthorizedAccessException
        || exception.InnerException is DbException;

    /// <summary>Migrates in the background. After a failure the next call tries again.</summary>
    public Task OpenAsync()
    {
        lock (openLock)
            return opening = opening is null or { IsFaulted: true } ? Task.Run(Migrate) : opening;
    }

    public async Task<T> RunAsync<T>(Func<BackendContext, Task<T>> work)
    {
        await OpenAsync();
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                await using var context = createContext();
                return await work(context);
            }
            catch (Exception exception) when (attempt < MaxAttempts && IsLostRace(exception)) { }
        }
    }

    /// <summary>Makes all of these changes or none; none if it is cancelled before they are committed.</summary>
    public async Task WriteAsync(BackendContext context, Func<Task> changes, CancellationToken cancellation = default)
    {
        if (sqlite != null)
            await sqliteWriter.WaitAsync(CancellationToken.None);
        try
        {
            await using var transaction = await context.Database.BeginTransactionAsync(CancellationToken.None);
            await changes();
            cancellation.ThrowIfCancellationRequested();
            await transaction.CommitAsync(CancellationToken.None);
        }
        finally
        {
            if (sqlite != null)
                sqliteWriter.Release();
        }
    }

    public void Dispose()
    {
        if (sqlite != null)
            SqliteConnection.ClearPool(sqlite);
        sqlite?.Dispose();
    }

    private static NpgsqlConnectionStringBuilder ParsePostgres(string text)
    {
        try
        {
            return new(text);
        }
        catch (Exception exception) when (exception is ArgumentException or KeyNotFoundException or FormatException)
        {
            // the text holds a password, so it is not repeated
            throw new ServerStartupException("postgres: expected a connection such as Host=db;Database=marchwyn");
        }
    }

    private static Func<BackendContext> CreatePool<T>(Action<DbContextOptionsBuilder<T>> useProvider)
        where T : BackendContext
    {
        // building the model takes a second, which the server's start must not wait for
        var pool = new Lazy<PooledDbContextFactory<T>>(() =>
        {
            var options = new DbContextOptionsBuilder<T>();
            useProvider(options.UseQueryTrackingBehavior(QueryTrackingBehavior.NoTracking));
            return new(options.Options);
        });
        return () => pool.Value.CreateDbContext();
    }

    private static bool IsLostRace(Exception? exception) =>
        exception
            is LostRaceException
                or SqliteException { SqliteErrorCode: SqliteConstraint }
                or PostgresException
                {
                    SqlState: PostgresErrorCodes.UniqueViolation or PostgresErrorCodes.DeadlockDetected
                }
        || (exception != null && IsLostRace(exception.InnerException));

    private void Migrate()
    {
        using var context = createContext();
        if (sqlite != null)
            Directory.CreateDirectory(Path.GetDirectoryName(sqlite.DataSource)!); // a full path has a folder
        if (!context.Database.GetPendingMigrations().Any())
            return;

        // SQLite's migration lock is a table, which a server killed while migrating leaves behind for ever
        if (sqlite != null)
            context.Database.ExecuteSqlRaw("PRAGMA journal_mode = WAL; DROP TABLE IF EXISTS __EFMigrationsLock");
        context.Database.Migrate();
    }
}
