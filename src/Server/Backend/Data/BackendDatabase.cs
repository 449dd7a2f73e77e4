namespace Marchwyn.Server.Backend.Data;

using System.Data.Common;
using Microsoft.Data.Sqlite;
using Microsoft.EntityFrameworkCore;
using Microsoft.EntityFrameworkCore.Infrastructure;
using Npgsql;

/// <summary>
/// Opens and migrates the database, and runs work on it: again, if it lost a race with another request. An embedded
/// server replaces a damaged file, because its player could not, and closes it with the last game, because the player may
/// copy or replace it from then on.
/// </summary>
internal sealed class BackendDatabase : IDisposable
{
    private const int MaxAttempts = 20;
    private const int RetryMilliseconds = 250;
    private const int SqliteDamaged = 11;
    private const int SqliteConstraint = 19;
    private const int SqliteNoDatabase = 26;

    private readonly Func<BackendContext> createContext;
    private readonly SqliteConnection? sqlite;
    private readonly bool isReplaceable;
    private readonly ILogger log;
    private readonly Lock openLock = new();

    // SQLite has one writer, and lets the others poll. This queue only spares them that: transactions decide.
    private readonly SemaphoreSlim sqliteWriter = new(1);
    private Task? opening;
    private int gameCount;
    private int workCount;
    private bool isAbandoned;

    public BackendDatabase(ServerSettings settings, ILogger<BackendDatabase> log)
    {
        this.log = log;
        if (settings.Postgres.Length > 0)
        {
            var connection = ParsePostgres(settings.Postgres);
            if (!connection.ShouldSerialize("Maximum Pool Size"))
                connection.MaxPoolSize = 24; // several servers share PostgreSQL's 100 connections
            connection.MaxAutoPrepare = 50;

            // all queries go by key; a plan prepared while a table was still small would go on scanning it
            connection.Options = $"{connection.Options} -c enable_seqscan=off";
            createContext = CreatePool<PostgresContext>(options => options.UseNpgsql(connection.ConnectionString));
            Name = $"{connection.Database} on {connection.Host}";
            return;
        }
        string file = settings.Database.Length > 0 ? Path.GetFullPath(settings.Database) : DefaultFile;
        Name = file;
        string connectionString = new SqliteConnectionStringBuilder { DataSource = file }.ConnectionString;
        sqlite = new SqliteConnection(connectionString);
        isReplaceable = settings.Embedded;
        createContext = CreatePool<SqliteContext>(options => options.UseSqlite(connectionString));
    }

    /// <summary>The file, or PostgreSQL's database and host; never a password.</summary>
    public string Name { get; }

    /// <summary>How often it was closed: from one time to the next, it may be another one.</summary>
    public int CloseCount { get; private set; }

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

    public Task OpenAsync() => RunAsync(static _ => Task.FromResult(true));

    /// <summary>For the host's commands, which must not make a database where a name is mistyped.</summary>
    public void RequireExisting()
    {
        using var context = createContext();
        if (!context.Database.GetAppliedMigrations().Any())
            throw new ServerStartupException(
                $"{Name}: there are no players; expected the server's own database option"
            );
    }

    public void AddGame()
    {
        lock (openLock)
        {
            gameCount++;
            isAbandoned = false;
        }
    }

    public void RemoveGame()
    {
        lock (openLock)
        {
            isAbandoned = --gameCount == 0 && isReplaceable;
            CloseIfUnused();
        }
    }

    public async Task<T> RunAsync<T>(Func<BackendContext, Task<T>> work)
    {
        lock (openLock)
            workCount++;
        try
        {
            return await RunUntilWonAsync(work);
        }
        finally
        {
            lock (openLock)
            {
                workCount--;
                CloseIfUnused();
            }
        }
    }

    private async Task<T> RunUntilWonAsync<T>(Func<BackendContext, Task<T>> work)
    {
        for (int attempt = 1; ; attempt++)
        {
            var opened = StartOpening();
            try
            {
                await opened;
                await using var context = createContext();
                return await work(context);
            }
            catch (Exception exception) when (attempt < MaxAttempts && IsLostRace(exception)) { }
            catch (Exception exception) when (attempt < MaxAttempts && isReplaceable && IsDamaged(exception))
            {
                SetAside(opened);
            }
        }
    }

    /// <summary>Makes all of these changes or none.</summary>
    public async Task WriteAsync(BackendContext context, Func<Task> changes)
    {
        if (sqlite != null)
            await sqliteWriter.WaitAsync();
        try
        {
            await using var transaction = await context.Database.BeginTransactionAsync();
            await changes();
            await transaction.CommitAsync();
        }
        finally
        {
            if (sqlite != null)
                sqliteWriter.Release();
        }
    }

    /// <summary>
    /// Saves an entry and deletes it again, which fails if the disk is full or the database read-only. A change that leaves
    /// everything as it was would not be written.
    /// </summary>
    public Task TryWritingAsync() =>
        RunAsync(async db =>
        {
            var entry = new CompetitionEntry { Hashtag = "" };
            await WriteAsync(
                db,
                async () =>
                {
                    db.Add(entry);
                    await db.SaveChangesAsync();
                    db.Remove(entry);
                    await db.SaveChangesAsync();
                }
            );
            return true;
        });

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

    private static bool IsDamaged(Exception? exception) =>
        exception is SqliteException { SqliteErrorCode: SqliteDamaged or SqliteNoDatabase }
        || (exception != null && IsDamaged(exception.InnerException));

    private void CloseIfUnused()
    {
        if (!isAbandoned || workCount > 0)
            return;
        // SQLite empties its journal into the file and deletes it
        SqliteConnection.ClearPool(sqlite!); // only a file can be replaced
        opening = null;
        CloseCount++;
    }

    /// <summary>Migrates in the background. After a failure the next call tries again.</summary>
    private Task StartOpening()
    {
        lock (openLock)
            return opening = opening is null or { IsFaulted: true } ? Task.Run(Migrate) : opening;
    }

    /// <summary>Keeps the damaged file under another name. The next request begins a new one.</summary>
    private void SetAside(Task opened)
    {
        lock (openLock)
        {
            // another request has done it
            if (opened != opening)
                return;
            SqliteConnection.ClearPool(sqlite!); // only a file can be replaced
            string file = sqlite!.DataSource;
            string aside = file + ".damaged";
            for (int number = 2; File.Exists(aside); number++)
                aside = $"{file}.damaged{number}";
            foreach (string part in (string[])["", "-wal", "-shm"])
                if (File.Exists(file + part))
                    File.Move(file + part, aside + part);
            opening = null;
            log.LogWarning("the backend's database is damaged: kept as {File}, and a new one begins", aside);
        }
    }

    private void Migrate()
    {
        using var context = createContext();
        if (sqlite != null)
            Directory.CreateDirectory(Path.GetDirectoryName(sqlite.DataSource)!); // a full path has a folder
        if (!context.Database.GetPendingMigrations().Any())
            return;
        bool isNew = !context.Database.GetAppliedMigrations().Any();

        // SQLite's migration lock is a table, which a server killed while migrating leaves behind for ever
        if (sqlite != null)
            context.Database.ExecuteSqlRaw("PRAGMA journal_mode = WAL; DROP TABLE IF EXISTS __EFMigrationsLock");
        for (int attempt = 1; ; attempt++)
        {
            try
            {
                context.Database.Migrate();
                if (isNew)
                    log.LogInformation("{Database} is new: no player has an account yet", Name);
                return;
            }
            // another server of the cluster is migrating the same database: go on where it is
            catch (PostgresException) when (attempt < MaxAttempts)
            {
                Thread.Sleep(RetryMilliseconds);
            }
        }
    }
}
