namespace Marchwyn.Server.Backend.Leagues;

using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>
/// Seats players, books their points and settles seasons. There are no timers, because an embedded server is mostly
/// off: the first request after a group's end settles it. Transactions change the clock, then a group, then seats, then
/// players, and check by their conditions that what was read before still holds.
/// </summary>
internal sealed class LeagueService(
    BackendDatabase database,
    LeagueBots bots,
    ServerSettings settings,
    SeasonClock clock
)
{
    private const int MaxPoints = 100_000;

    /// <summary>No sign-in service gives longer ones.</summary>
    private const int LongestSocialId = 255;

    private long SeasonMilliseconds => (long)TimeSpan.FromHours(settings.LeagueHours).TotalMilliseconds;

    /// <summary>Takes a champion out of his group, without a result, and back to the first league.</summary>
    public static async Task RestartChampionAsync(BackendContext db, Account player)
    {
        var seats = db.Seats.Where(seat => seat.PlayerId == player.Id && seat.Outcome == Outcome.Open);
        await db
            .Groups.Where(group => !group.IsSettled && seats.Any(seat => seat.GroupId == group.Id))
            .ExecuteUpdateAsync(set => set.SetProperty(group => group.Bots, group => group.Bots + 1));
        await seats.ExecuteUpdateAsync(set =>
            set.SetProperty(seat => seat.Outcome, Outcome.Left).SetProperty(seat => seat.IsResultSaved, true)
        );
        await SetStageAsync(db, player, LeagueRules.FirstStage);
    }

    /// <summary>Adds points, once for each booking: the game repeats one until it has heard the answer.</summary>
    public async Task BookAsync(BackendContext db, Account player, RequestForm form)
    {
        long points = form.GetNumber("score", 1, MaxPoints);
        string booking = form.GetText("booking", 64);
        if (booking == player.LastBooking)
            return;

        var (groupId, _) = await SettleAsync(db, player);
        await database.WriteAsync(
            db,
            async () =>
            {
                groupId ??= await SeatAsync(db, player);
                await clock.SaveAsync(db);
                await ChangeAsync(
                    db,
                    $"""
                    UPDATE seats SET "Score" = "Score" + {points}, "ScoreTime" = {clock.Now}, "Matches" = "Matches" + 1
                    WHERE "GroupId" = {groupId} AND "PlayerId" = {player.Id} AND "Outcome" = 0
                    """
                );
                await ChangeAsync(
                    db,
                    $"""UPDATE players SET "LastBooking" = {booking} WHERE "Id" = {player.Id} AND "LastBooking" <> {booking}"""
                );
            }
        );
    }

    /// <summary>The player's running table, and his oldest result that the game has not saved.</summary>
    /// <param name="saved">The groups whose results the game has on its disk.</param>
    public async Task<object> DescribeAsync(BackendContext db, Account player, HashSet<int> saved)
    {
        var (groupId, finished) = await SettleAsync(db, player);
        var heard = finished.FindAll(seat => saved.Contains(seat.GroupId));
        if (heard.Count > 0)
            await database.WriteAsync(db, () => MarkSavedAsync(db, heard));
        if (groupId == null)
            await database.WriteAsync(db, async () => groupId = await SeatAsync(db, player));

        var seats = await db.Queries.SeatsOfGroup(db, groupId!.Value).ToListAsync(); // he has just been seated
        var own =
            seats.Find(seat => seat.PlayerId == player.Id && seat.Outcome == Outcome.Open)
            ?? throw new LostRaceException();
        var (advance, stepDown) = LeagueRules.GetZones(own.Player.Stage);
        var reply = new Dictionary<string, object>
        {
            ["playerstage"] = own.Player.Stage,
            ["zones"] = new { advance, stepDown },
            ["chunk"] = DescribeTable(seats),
        };
        if (finished.Except(heard).MinBy(seat => seat.GroupId) is { } result)
            reply["result"] = await DescribeResultAsync(db, result);
        return reply;
    }

    // plain SQL, because it costs a fraction of ExecuteUpdate, and SQLite's one writer is the bottleneck
    private static async Task ChangeAsync(BackendContext db, FormattableString sql) =>
        LostRaceException.ThrowIfNone(await db.Database.ExecuteSqlAsync(sql));

    private static Task SetStageAsync(BackendContext db, Account player, int stage) =>
        ChangeAsync(
            db,
            $"""UPDATE players SET "Stage" = {stage} WHERE "Id" = {player.Id} AND "Stage" = {player.Stage}"""
        );

    private static async Task MarkSavedAsync(BackendContext db, List<Seat> seats)
    {
        foreach (var seat in seats)
            await ChangeAsync(
                db,
                $"""
                UPDATE seats SET "IsResultSent" = TRUE
                WHERE "GroupId" = {seat.GroupId} AND "PlayerId" = {seat.PlayerId}
                """
            );
    }

    /// <summary>Settles the player's group if it has ended. Returns his running group and the unsaved results.</summary>
    private async Task<(int? GroupId, List<Seat> Finished)> SettleAsync(BackendContext db, Account player)
    {
        await clock.OpenAsync(db);
        var seats = await db.Queries.UnsavedSeats(db, player.Id).ToListAsync();
        var open = seats.Find(seat => seat.Outcome == Outcome.Open);
        Func<Task>? change =
            open == null ? null
            : clock.MustMarkAhead(open.Group) ? () => clock.MarkAheadAsync(db, open.GroupId)
            : open.Group.End <= clock.GetTime(open.Group) ? () => SettleGroupAsync(db, open.GroupId)
            : null;
        if (change == null)
            return (open?.GroupId, seats.FindAll(seat => seat != open));

        await database.WriteAsync(db, change);

        // his stage may have changed: begin the request again
        throw new LostRaceException();
    }

    private async Task SettleGroupAsync(BackendContext db, int groupId)
    {
        await ChangeAsync(db, $"""UPDATE groups SET "IsSettled" = TRUE WHERE "Id" = {groupId} AND NOT "IsSettled" """);

        // closes the seats before they are read, so that a booking is either counted here or goes to the next group
        await ChangeAsync(
            db,
            $"""UPDATE seats SET "Outcome" = {(int)Outcome.Stays} WHERE "GroupId" = {groupId} AND "Outcome" = 0"""
        );
        var seats = await db.Queries.SeatsOfGroup(db, groupId).ToListAsync();
        var rows = Rank(seats);
        foreach (var seat in seats.Where(static seat => seat.Outcome != Outcome.Left))
        {
            int position = 1 + rows.FindIndex(row => row.UserId == seat.PlayerId);
            var outcome = LeagueRules.GetOutcome(seat.Player.Stage, seat.Score, position, rows.Count);
            await ChangeAsync(
                db,
                $"""
                UPDATE seats SET "Position" = {position}, "Outcome" = {(int)outcome}
                WHERE "GroupId" = {groupId} AND "PlayerId" = {seat.PlayerId}
                """
            );
            if (outcome != Outcome.Stays)
                await SetStageAsync(db, seat.Player, seat.Player.Stage + (outcome == Outcome.Advances ? 1 : -1));
        }
    }

    /// <summary>Gives the player a bot's seat in a group that is under a quarter through, or founds a group.</summary>
    private async Task<int> SeatAsync(BackendContext db, Account player)
    {
        await clock.SaveAsync(db);
        int stage = Math.Min(player.Stage, LeagueRules.TopStage);
        long now = clock.Now;
        int groupId = await TakeBotsSeatAsync(db, stage, now) ?? await FoundGroupAsync(db, stage, now);
        await ChangeAsync(
            db,
            $"""
            INSERT INTO seats ("GroupId", "PlayerId", "Score", "ScoreTime", "Position", "Outcome", "IsResultSent")
            VALUES ({groupId}, {player.Id}, 0, {now}, 0, 0, FALSE)
            """
        );

        // fails if his stage has changed since it was read
        await SetStageAsync(db, player, player.Stage);
        return groupId;
    }

    private async Task<int?> TakeBotsSeatAsync(BackendContext db, int stage, long now)
    {
        // in a rush, newcomers spread over several groups instead of queueing for one
        string sql = $$"""
            UPDATE groups SET "Bots" = "Bots" - 1 WHERE "Id" = (
              SELECT "Id" FROM groups WHERE "Stage" = {0} AND "Start" > {1} AND "Bots" > 0 AND NOT "IsSettled"
                AND "Start" < {3} AND "End" - "Start" > 4 * ({2} - "Start")
              ORDER BY "Start" LIMIT 1 {{(db is PostgresContext ? "FOR UPDATE SKIP LOCKED" : "")}})
            RETURNING "Id"
            """;
        // the first date lets the index narrow the search, but a group may have begun with seasons of another length
        long earliest = now - SeasonMilliseconds / 4;
        long latest = now + SeasonClock.ToleranceMilliseconds;
        var taken = await db.Database.SqlQueryRaw<int>(sql, stage, earliest, now, latest).ToListAsync();
        return taken is [var groupId] ? groupId : null;
    }

    private async Task<int> FoundGroupAsync(BackendContext db, int stage, long now)
    {
        var group = new LeagueGroup
        {
            Stage = stage,
            Start = now,
            End = now + SeasonMilliseconds,
            Seed = Random.Shared.Next(),
            Bots = settings.LeagueSeats - 1,
        };
        db.Add(group);
        await db.SaveChangesAsync();
        return group.Id;
    }

    private async Task<object> DescribeResultAsync(BackendContext db, Seat seat) =>
        new
        {
            advances = seat.Outcome == Outcome.Advances,
            stepsDown = seat.Outcome == Outcome.StepsDown,
            position = seat.Position,
            finalChunk = DescribeTable(await db.Queries.SeatsOfGroup(db, seat.GroupId).ToListAsync()),
        };

    private object DescribeTable(List<Seat> seats)
    {
        var group = seats[0].Group;
        // the game compares these times with the server's calendar
        long lead = group.IsSettled ? 0 : clock.GetLead(group);
        return new
        {
            id = group.Id,
            league = LeagueRules.GetName(group.Stage),
            running = !group.IsSettled,
            startTime = (group.Start - lead) / 1000,

            // rounded up, so that a game that asks at this second finds the season over
            endTime = (group.End - lead + 999) / 1000,
            scores = Rank(seats),
        };
    }

    private List<LeagueRow> Rank(List<Seat> seats)
    {
        var group = seats[0].Group;
        long now = group.IsSettled ? group.End : clock.GetTime(group);
        return
        [
            .. seats
                .Where(static seat => seat.Outcome != Outcome.Left)
                .Select(seat => new LeagueRow(
                    seat.PlayerId,
                    PlayerNames.WithId(seat.Player.Name, seat.PlayerId),
                    // a stranger's would make the table thirty times as large for all
                    seat.Player.SocialId.Length <= LongestSocialId
                        ? seat.Player.SocialId
                        : "",
                    seat.Score,
                    seat.Player.Level,
                    seat.Player.Prestige,
                    seat.Player.Portrait,
                    seat.ScoreTime
                ))
                .Concat(bots.GetRows(group, seats, now))
                .OrderByDescending(row => row.Score)
                .ThenBy(row => row.ScoreTime)
                .ThenBy(row => row.UserId),
        ];
    }
}
