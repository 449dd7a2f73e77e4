namespace Marchwyn.Rooms.Rules;

using Marchwyn.Rooms.Protocol;

/// <summary>The room's record of one player.</summary>
internal sealed class RoomSeat(int actor, string userId, string address, PlayerInfo info)
{
    public int Actor => actor;

    /// <summary>On the room's clock.</summary>
    public int EnteredAt { get; init; }

    /// <summary>Where he connects from; it stands for all that he could do under other user ids.</summary>
    public string Address => address;

    public PlayerInfo Info { get; set; } = info;

    public RecentUse SentBytes { get; } = new();

    /// <summary>When he last sent a call or a stream.</summary>
    public long ActiveAt { get; set; }

    public PlayerRecord Record => new(actor, userId, Info);
}
