namespace Marchwyn.Server.Backend.Data;

using Microsoft.EntityFrameworkCore;

/// <summary>The queries that follow every match. A compiled query serves one model, so each database has a set.</summary>
internal sealed class CompiledQueries
{
    public Func<BackendContext, int, Task<Account?>> PlayerById { get; } =
        EF.CompileAsyncQuery((BackendContext db, int id) => db.Players.FirstOrDefault(player => player.Id == id));

    public Func<BackendContext, int, IAsyncEnumerable<Seat>> UnsavedSeats { get; } =
        EF.CompileAsyncQuery(
            (BackendContext db, int playerId) =>
                db.Seats.Include(seat => seat.Group).Where(seat => seat.PlayerId == playerId && !seat.IsResultSaved)
        );

    public Func<BackendContext, int, IAsyncEnumerable<Seat>> SeatsOfGroup { get; } =
        EF.CompileAsyncQuery(
            (BackendContext db, int groupId) =>
                db.Seats.Include(seat => seat.Group).Include(seat => seat.Player).Where(seat => seat.GroupId == groupId)
        );
}
