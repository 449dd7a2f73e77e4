namespace Marchwyn.UI;

/// <summary>
/// The drawn faces of those who have no picture. A player keeps the face that he first had, whatever server he plays on,
/// and tells it to the rooms and leagues, so that everybody sees him with the same one.
/// </summary>
public static class PlayerPortraits
{
    public const int Count = 12;
    internal const int None = -1;
    private const string OwnKey = "Portrait";

    /// <summary>The rivals that fill a league have lower ids.</summary>
    private const int FirstPlayerId = 1000;

    public static int Own
    {
        get
        {
            if (Preferences.GetInt(OwnKey, None) is >= 0 and < Count and var own)
                return own;
            string id = GameState.Instance.UserIdFromServer;
            own = Choose(id == GameState.Unregistered ? Multiplayer.Client.LocalPlayer.UserId : id);
            // before that the player's id isn't known
            if (SaveController.Instance.SavegameLoaded)
            {
                Preferences.Set(OwnKey, own);
                SaveController.RequestSave();
            }
            return own;
        }
    }

    /// <summary>The face for an id, or for the name of a bot.</summary>
    public static int Choose(string id) => (int)((uint)TextHash.Of(id) % Count);

    public static int Choose(LeaguePlayer player) =>
        LeagueDisplay.IsLocalPlayer(player.UserId) ? Own : Choose(player.Portrait, player.UserId);

    public static int Choose(RoomPlayer player) =>
        Choose(player.Properties.Get(PlayerPropertyKeys.Portrait, None), player.UserId);

    /// <summary>Gives a league's rivals faces that no player in it has, and neighbours different ones.</summary>
    public static IReadOnlyList<ScoreEntry> DealToRivals(IReadOnlyList<ScoreEntry> rows)
    {
        var worn = rows.Where(static row => !IsRival(row)).Select(static row => Choose(row.GetLeaguePlayer()));
        int[] free = [.. Enumerable.Range(0, Count).Except(worn)];
        return free.Length == 0
            ? rows
            : [.. rows.Select(row => IsRival(row) ? row with { Portrait = free[GetIndex(row)] } : row)];

        // their ids are consecutive, and some are negative
        int GetIndex(ScoreEntry row) => (int)((uint)(int.Parse(row.UserId) + FirstPlayerId) % free.Length);
    }

    /// <summary>The whole figure's unit.</summary>
    public static string GetUnit(int portrait) => $"player{portrait}";

    public static Sprite? Find(int portrait) => World.Current.Sprites.Find($"portraits/player{portrait}");

    private static int Choose(int published, string id) => published is >= 0 and < Count ? published : Choose(id);

    private static bool IsRival(ScoreEntry row) =>
        !LeagueDisplay.IsLocalPlayer(row.UserId) && int.TryParse(row.UserId, out int id) && id < FirstPlayerId;
}
