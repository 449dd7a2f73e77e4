namespace Marchwyn.Server.Backend.Leagues;

using Marchwyn.Rooms.Rules;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>
/// The time by which seasons run, in Unix milliseconds. A calendar that is behind for one start of the server ends no
/// season, and one that was ahead keeps none open until that date. Each request opens the clock before it reads it.
/// </summary>
internal sealed class SeasonClock(
    ServerSettings settings,
    BackendDatabase database,
    [FromKeyedServices(BackendSetup.Clock)] TimeProvider time
)
{
    /// <summary>The clocks of two servers may differ by this much.</summary>
    public const int ToleranceMilliseconds = 60_000;

    private static readonly TimeSpan SaveInterval = TimeSpan.FromMinutes(1);

    /// <summary>
    /// The servers of a cluster go by the calendar alone: they share the seasons, but each would correct its own clock.
    /// </summary>
    private readonly bool isInCluster = settings.Redis.Length > 0;

    private readonly Lock gate = new();
    private SteadyClock? clock;
    private DateTime savedAt;
    private int closeCount;

    public long Now => ToMilliseconds(Read());

    private DateTime Calendar => time.GetUtcNow().UtcDateTime;

    public async Task OpenAsync(BackendContext db)
    {
        int count = database.CloseCount;
        if (clock is not null && closeCount == count)
            return;
        string? record = (await db.Clocks.FindAsync(SavedClock.OnlyId))?.Record;
        // earlier versions saved no clock, but it was at least as late as the newest season's start
        record ??= $"{await db.Groups.MaxAsync(static group => (long?)group.Start) / 1000}";
        lock (gate)
        {
            // another request has done it
            if (clock is not null && closeCount == count)
                return;
            (clock, closeCount, savedAt) = (new SteadyClock(record), count, default);
        }
    }

    /// <summary>The time now for this season.</summary>
    public long GetTime(LeagueGroup group) => ToMilliseconds(Calendar) + GetLead(group);

    /// <summary>How far the times of this season are ahead of the calendar.</summary>
    public long GetLead(LeagueGroup group) =>
        group.SeenAheadAt is { } seen && IsAhead(group) ? group.Start - seen : GetLead(group.Start);

    /// <summary>Whether the group begins later than now, and no server has noted it yet.</summary>
    public bool MustMarkAhead(LeagueGroup group) => group.SeenAheadAt is null && IsAhead(group);

    public async Task MarkAheadAsync(BackendContext db, int groupId)
    {
        long now = ToMilliseconds(Calendar);
        await db.Database.ExecuteSqlAsync(
            $"""UPDATE groups SET "SeenAheadAt" = {now} WHERE "Id" = {groupId} AND "SeenAheadAt" IS NULL"""
        );
    }

    /// <summary>Saves the clock once a minute, in a transaction that writes anyway.</summary>
    public async Task SaveAsync(BackendContext db)
    {
        string record;
        lock (gate)
        {
            var now = Read();
            if (now - savedAt < SaveInterval)
                return;
            (savedAt, record) = (now, clock!.Save()); // it is open
        }
        await db.Database.ExecuteSqlAsync(
            $"""
            INSERT INTO clock ("Id", "Record") VALUES ({SavedClock.OnlyId}, {record})
            ON CONFLICT ("Id") DO UPDATE SET "Record" = excluded."Record"
            """
        );
    }

    private static long ToMilliseconds(DateTime date) =>
        (date - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;

    // also asked of marked groups, because a server whose clock is behind marks those that are right
    private bool IsAhead(LeagueGroup group) =>
        group.Start > ToMilliseconds(Calendar) + GetLead(group.Start) + ToleranceMilliseconds;

    private long GetLead(long start)
    {
        Read();
        lock (gate)
            return (long)clock!.GetLead(DateTime.UnixEpoch.AddMilliseconds(start)).TotalMilliseconds; // it is open
    }

    private DateTime Read()
    {
        lock (gate)
        {
            if (isInCluster)
                clock = new SteadyClock();
            return clock!.Read(Calendar); // it is open
        }
    }
}
