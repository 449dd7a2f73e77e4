namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>The client's copy of a player in a room.</summary>
public sealed class RoomPlayer(int actor, string userId, string nickname)
{
    /// <summary>1 to 999 in a room, 0 before the first.</summary>
    public int Actor { get; internal set; } = actor;

    /// <summary>The player's public id: a hash of its public key.</summary>
    public string UserId { get; } = userId;

    public string Nickname { get; internal set; } = nickname;

    public PropertyTable Properties { get; } = [];

    public bool IsLocal { get; init; }

    public override string ToString() => $"{Nickname} ({Actor})";
}
