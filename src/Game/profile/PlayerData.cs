namespace Marchwyn.Profile;

/// <summary>A friend, or another player of the room.</summary>
public sealed class PlayerData
{
    public string PlayerID { get; set; } = "";
    public string PlayerName { get; set; } = "";
    public string AvatarUrl { get; set; } = "";
    public string RoomName { get; set; } = "";
    public int PlayerLevel { get; set; }
    public Enums.NationType PlayerNation { get; set; }
    public PlayerStatus PlayerStatus { get; set; }
    public string FriendShipId { get; set; } = "";
}
