namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>A player as the room keeps it.</summary>
internal sealed class RoomSeat(int actor, string userId, PlayerCard card)
{
    public int Actor => actor;

    public PlayerCard Card { get; set; } = card;

    public PlayerRecord Record => new(actor, userId, Card);
}
