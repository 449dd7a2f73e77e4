namespace Marchwyn.Server.Lobby;

using System.Globalization;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Backend.Data;
using Microsoft.EntityFrameworkCore;

/// <summary>Tells whose code it is by which friends meet; anybody can compute it.</summary>
internal sealed class FriendsCodes(BackendDatabase database, TimeProvider time)
{
    private static readonly TimeSpan DatabaseTimeout = TimeSpan.FromSeconds(2);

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
