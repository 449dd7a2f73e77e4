namespace Marchwyn.Server.Lobby;

using System.Globalization;
using System.Net;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>
/// Protects the rooms of friends, whose names anybody can compute: nobody finds them by trying one code after the other,
/// and a code belongs to one player.
/// </summary>
internal sealed class FriendsCodes(BackendDatabase database, ServerSettings settings, TimeProvider time)
{
    private static readonly TimeSpan Period = TimeSpan.FromMinutes(10);
    private static readonly TimeSpan DatabaseTimeout = TimeSpan.FromSeconds(2);

    private readonly Lock sync = new();
    private AddressCounts guesses = new();
    private long periodStart = time.GetTimestamp();

    /// <summary>Whether the player may ask for the code; for his own always, whatever his neighbours have tried.</summary>
    public async Task<bool> MayTryAsync(IPAddress address, string userId, string code) =>
        TryGuess(address) || await IsOwnAsync(userId, code);

    /// <summary>
    /// Counts a code that an address has tried. False when it has tried too many that named no room; loopback has no
    /// limit.
    /// </summary>
    public bool TryGuess(IPAddress address)
    {
        lock (sync)
        {
            if (time.GetElapsedTime(periodStart) >= Period)
                (guesses, periodStart) = (new(), time.GetTimestamp());
            if (!IPAddress.IsLoopback(address) && guesses[address] >= settings.Limits.PlayersPerAddress)
                return false;
            guesses.Add(address);
            return true;
        }
    }

    /// <summary>The code names a room, so it was no guess.</summary>
    public void Forgive(IPAddress address)
    {
        lock (sync)
            guesses.Remove(address);
    }

    /// <summary>
    /// Whether the code is that of the player's account. Only its owner can have entered the player's id there, and the
    /// player has signed for the id.
    /// </summary>
    public async Task<bool> IsOwnAsync(string userId, string code)
    {
        if (!FriendsCode.IsCode(code))
            return false;
        try
        {
            var accounts = database.RunAsync(db =>
                db.Players.Where(player => player.RoomsId == userId).Select(player => player.Id).ToListAsync()
            );
            return (await accounts.WaitAsync(DatabaseTimeout, time)).Exists(id =>
                code[1..] == FriendsCode.HashOf(id.ToString(CultureInfo.InvariantCulture))
            );
        }
        catch (Exception exception) when (exception is TimeoutException || BackendDatabase.IsFailure(exception))
        {
            return false;
        }
    }
}
