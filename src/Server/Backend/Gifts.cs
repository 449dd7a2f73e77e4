namespace Marchwyn.Server.Backend;

using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>Gifts from the host. No request makes one, and each is sent until the game has saved it.</summary>
internal sealed class Gifts(BackendDatabase database)
{
    private const int MaxAmount = 1_000_000;

    private static readonly string[] Currencies = ["gold", "globes", "gems"];

    /// <summary>The host's command, "gift REX_1042 gold 100". Returns what to tell him.</summary>
    public Task<string> GiveAsync(string fullName, string currency, string amountText)
    {
        if (
            !Currencies.Contains(currency)
            || RequestForm.ParseId(amountText) is not { } amount
            || amount is < 1 or > MaxAmount
        )
            throw new ServerStartupException($"expected: gift NAME_ID {string.Join('|', Currencies)} 1..{MaxAmount}");
        return database.RunAsync(async db =>
        {
            var player =
                await Accounts.FindByFullNameAsync(db, fullName)
                ?? throw new ServerStartupException($"there is no player {fullName}; expected a name such as REX_1042");
            db.Add(
                new Gift
                {
                    PlayerId = player.Id,
                    Currency = currency,
                    Amount = amount,
                }
            );
            await database.WriteAsync(db, () => db.SaveChangesAsync());
            return $"{amount} {currency} wait for {fullName}";
        });
    }

    /// <param name="saved">The gifts that the game has on its disk.</param>
    public async Task<object> HandOverAsync(BackendContext db, Account player, HashSet<int> saved)
    {
        var waiting = await db
            .Gifts.Where(gift => gift.PlayerId == player.Id && !gift.IsSaved)
            .OrderBy(gift => gift.Id)
            .ToListAsync();
        if (waiting.RemoveAll(gift => saved.Contains(gift.Id)) > 0)
            await database.WriteAsync(
                db,
                () =>
                    db
                        .Gifts.Where(gift => gift.PlayerId == player.Id && saved.Contains(gift.Id))
                        .ExecuteUpdateAsync(set => set.SetProperty(gift => gift.IsSaved, true))
            );
        return new
        {
            transactions = waiting.Select(gift => new
            {
                transactionId = $"{gift.Id}",
                amount = gift.Amount,
                type = "custom",
                currency = gift.Currency,
            }),
        };
    }
}
