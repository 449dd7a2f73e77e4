/*
 * Carries a player's totals between the scoreboard and the network as signed integers, either one
 * by one through Decode or as a flat array that Pack writes and Unpack reads in the same order.
 */
namespace Marchwyn.Core;

/// <summary>A player's score, kills and deaths as they travel over the network.</summary>
internal readonly record struct PlayerTotals(uint Score, uint Kills, uint Deaths)
{
    // actor number, score, kills, deaths
    private const int ValuesPerPlayer = 4;

    public static PlayerTotals Decode(int score, int kills, int deaths) =>
        new(Helpers.ConvertIntToUint(score), Helpers.ConvertIntToUint(kills), Helpers.ConvertIntToUint(deaths));

    public static int[] Pack(IEnumerable<KeyValuePair<RoomPlayer, PlayerScore>> rows) =>
        [
            .. rows.SelectMany(static row =>
                new[]
                {
                    row.Key.Actor,
                    Helpers.ConvertUintToInt(row.Value.Score),
                    Helpers.ConvertUintToInt(row.Value.Kills),
                    Helpers.ConvertUintToInt(row.Value.Deaths),
                }
            ),
        ];

    /// <summary>An incomplete entry at the end is ignored.</summary>
    public static IEnumerable<(int Actor, PlayerTotals Totals)> Unpack(int[]? packed)
    {
        // With eight values the loop reads entries at 0 and 4; with seven the second fails, since
        // 4 + 4 > 7. A null array has a null length, which makes the comparison false, so nothing
        // is yielded.
        for (int i = 0; i + ValuesPerPlayer <= packed?.Length; i += ValuesPerPlayer)
            yield return (packed[i], Decode(packed[i + 1], packed[i + 2], packed[i + 3]));
    }

    public bool ExceedsAnyOf(PlayerScore row) => Score > row.Score || Kills > row.Kills || Deaths > row.Deaths;
}
