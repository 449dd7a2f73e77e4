namespace Marchwyn.Server.Backend.Leagues;

using Marchwyn.Rooms.Rules;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>
/// The time by which seasons run, in Unix milliseconds. A calendar that is behind for one start of the server ends no
/// season, and one that was ahead keeps none open until that date. Each request opens the clock before it reads it.
/// </summary>
internal sealed class SeasonClock([FromKeyedServices(BackendSetup.Clock)] TimeProvider time)
{
    private static readonly TimeSpan SaveInterval = TimeSpan.FromMinutes(1);

    private readonly Lock gate = new();
    private SteadyClock? clock;
    private DateTime savedAt;

    public long Now => ToMilliseconds(Read());

    private DateTime Calendar => time.GetUtcNow().UtcDateTime;

    public async Task OpenAsync(BackendContext db)
    {
        if (clock is not null)
            return;
        string? record = (await db.Clocks.FindAsync(SavedClock.OnlyId))?.Record;
        // earlier versions saved no clock, but it was at least as late as the newest season's start
        record ??= $"{await db.Groups.MaxAsync(static group => (long?)group.Start) / 1000}";
        lock (gate)
            clock ??= new SteadyClock(record);
    }

    /// <summary>The time now for a season with this start.</summary>
    public long GetTime(long start) => ToMilliseconds(Calendar) + GetLead(start);

    /// <summary>How far the times of a season with this start are ahead of the calendar.</summary>
    public long GetLead(long start)
    {
        Read();
        lock (gate)
            return (long)clock!.GetLead(DateTime.UnixEpoch.AddMilliseconds(start)).TotalMilliseconds; // it is open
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

    private DateTime Read()
    {
        lock (gate)
            return clock!.Read(Calendar); // it is open
    }
}
