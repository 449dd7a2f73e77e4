namespace Marchwyn.UI;

/// <summary>
/// The drawn faces of those who have no picture. A face follows from an id that all devices know, so everybody sees a
/// player with the same one.
/// </summary>
public static class PlayerPortraits
{
    public const int Count = 12;

    /// <summary>The local player's face, which is also published to the rooms he joins.</summary>
    public static int Own
    {
        get
        {
            string id = GameState.Instance.UserIdFromServer;
            return Choose(id == GameState.Unregistered ? Multiplayer.Client.LocalPlayer.UserId : id);
        }
    }

    /// <summary>The face for the id of a league's member, or the name of a bot.</summary>
    public static int Choose(string id) => (int)((uint)TextHash.Of(id) % Count);

    public static int Choose(LeaguePlayer player) =>
        LeagueDisplay.IsLocalPlayer(player.UserId) ? Own : Choose(player.UserId);

    /// <summary>The face that a player of the room has published; a league knows him by another id.</summary>
    public static int Choose(RoomPlayer player) =>
        player.Properties.Get(PlayerPropertyKeys.Portrait, -1) is >= 0 and < Count and var portrait
            ? portrait
            : Choose(player.UserId);

    /// <summary>The whole figure's unit.</summary>
    public static string GetUnit(int portrait) => $"player{portrait}";

    public static Sprite? Find(int portrait) => World.Current.Sprites.Find($"portraits/player{portrait}");
}
