namespace Marchwyn.Server.Backend;

using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>Gifts from the host. No request makes one, and each is sent once.</summary>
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

    /// <summary>If the game has stopped waiting for the reply, the gifts stay for its next request.</summary>
    public async Task<object> HandOverAsync(BackendContext db, Account player, CancellationToken aborted)
    {
        var waiting = await db
            .Gifts.Where(gift => gift.PlayerId == player.Id && !gift.IsSent)
            .OrderBy(gift => gift.Id)
            .ToListAsync(CancellationToken.None);
        if (waiting.Count > 0)
            await database.WriteAsync(db, () => MarkSentAsync(db, waiting), aborted);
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

    private static async Task MarkSentAsync(BackendContext db, List<Gift> gifts)
    {
        foreach (int id in gifts.Select(gift => gift.Id))
            LostRaceException.ThrowIfNone(
                await db
                    .Gifts.Where(gift => gift.Id == id && !gift.IsSent)
                    .ExecuteUpdateAsync(set => set.SetProperty(gift => gift.IsSent, true))
            );
    }
}
