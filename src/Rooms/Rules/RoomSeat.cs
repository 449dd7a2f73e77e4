namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>The room's record of one player.</summary>
internal sealed class RoomSeat(int actor, string userId, PlayerInfo card)
{
    public int Actor => actor;

    public PlayerInfo Card { get; set; } = card;

    public PlayerRecord Record => new(actor, userId, Card);
}
