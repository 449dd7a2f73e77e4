namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>The room's record of one player.</summary>
internal sealed class RoomSeat(int actor, string userId, PlayerCard card)
{
    public int Actor => actor;

    public PlayerCard Card { get; set; } = card;

    public PlayerRecord Record => new(actor, userId, Card);
}
