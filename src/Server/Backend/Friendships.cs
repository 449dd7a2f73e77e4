namespace Marchwyn.Server.Backend;

using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>
/// A player's limit counts his friends and those whom he has asked. Strangers' questions have a limit of their own, so
/// they can't keep him from asking.
/// </summary>
internal sealed class Friendships(BackendDatabase database, ServerSettings settings)
{
    private int Limit => settings.Limits.Friendships;

    public static async Task<object> ListAsync(BackendContext db, Account player)
    {
        var pairs = await Of(db, player.Id)
            .Include(pair => pair.First)
            .Include(pair => pair.Second)
            .OrderBy(pair => pair.Id)
            .ToListAsync();
        return new
        {
            friendships = pairs.Select(pair => new
            {
                id = $"{pair.Id}",
                state = pair.IsAccepted ? 1
                : pair.AskerId == player.Id ? -1
                : 0,
                user = (pair.FirstId == player.Id ? pair.Second : pair.First).ToUser(),
            }),
        };
    }

    /// <summary>Asks a player, named in full or by his id in the rooms. If he asked first, they are friends.</summary>
    public async Task AskAsync(BackendContext db, Account player, string who)
    {
        // anybody can claim an id of the rooms, so it stands for the player who has had it longest
        var other = who.Any(char.IsControl)
            ? null
            : await Accounts.FindByFullNameAsync(db, who)
                ?? await db
                    .Players.Where(known => known.RoomsId == who)
                    .OrderBy(known => known.RoomsIdTime)
                    .ThenBy(known => known.Id)
                    .FirstOrDefaultAsync();
        if (other == null || other.Id == player.Id)
            throw new RefusalException("there is no such other player");

        var (first, second) = (Math.Min(player.Id, other.Id), Math.Max(player.Id, other.Id));
        if (
            await db.Friendships.FirstOrDefaultAsync(pair => pair.FirstId == first && pair.SecondId == second) is
            { } existing
        )
        {
            if (existing.AskerId != player.Id && !existing.IsAccepted)
                await AcceptAsync(db, player, existing.Id);
            return;
        }
        await RequireRoomAsync(db, player);
        db.Add(
            new Friendship
            {
                FirstId = first,
                SecondId = second,
                AskerId = player.Id,
            }
        );
        await database.WriteAsync(
            db,
            async () =>
            {
                // the oldest question gives way, or strangers could keep friends from asking
                await Of(db, other.Id)
                    .Where(pair => pair.AskerId != other.Id && !pair.IsAccepted)
                    .OrderByDescending(pair => pair.Id)
                    .Skip(Limit - 1)
                    .ExecuteDeleteAsync();
                await db.SaveChangesAsync();
            }
        );
    }

    public Task AcceptAsync(BackendContext db, Account player, string id, RequestForm form)
    {
        form.FindNumber("state", 1, 1);
        return AcceptAsync(db, player, RequestForm.ParseId(id));
    }

    public Task EndAsync(BackendContext db, Account player, string id)
    {
        int? number = RequestForm.ParseId(id);
        return ChangeAsync(db, () => Of(db, player.Id).Where(pair => pair.Id == number).ExecuteDeleteAsync());
    }

    private static IQueryable<Friendship> Of(BackendContext db, int playerId) =>
        db.Friendships.Where(pair => pair.FirstId == playerId || pair.SecondId == playerId);

    private async Task AcceptAsync(BackendContext db, Account player, int? id)
    {
        await RequireRoomAsync(db, player);
        await ChangeAsync(
            db,
            () =>
                Of(db, player.Id)
                    .Where(pair => pair.Id == id && pair.AskerId != player.Id)
                    .ExecuteUpdateAsync(set => set.SetProperty(pair => pair.IsAccepted, true))
        );
    }

    private async Task RequireRoomAsync(BackendContext db, Account player)
    {
        if (await Of(db, player.Id).CountAsync(pair => pair.IsAccepted || pair.AskerId == player.Id) >= Limit)
            throw new RefusalException("too many friendships");
    }

    private Task ChangeAsync(BackendContext db, Func<Task<int>> change) =>
        database.WriteAsync(
            db,
            async () =>
            {
                if (await change() == 0)
                    throw new RefusalException("there is no such friendship for this player");
            }
        );
}
