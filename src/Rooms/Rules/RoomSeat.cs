namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>The room's record of one player.</summary>
internal sealed class RoomSeat(int actor, string userId, PlayerInfo info)
{
    public int Actor => actor;

    public PlayerInfo Info { get; set; } = info;

    public RecentBytes Sent { get; } = new();

    public PlayerRecord Record => new(actor, userId, Info);
}
