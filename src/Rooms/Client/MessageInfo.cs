namespace Marchwyn.Rooms.Client;

/// <summary>The origin of a creation, call or stream.</summary>
/// <param name="SentAt">Room time at which it was sent, in milliseconds.</param>
/// <param name="IsFromMaster">The sender was the master when it sent this.</param>
/// <param name="IsFromOwner">The sender is the object's owner, or was the master when the object is the room's.</param>
public readonly record struct MessageInfo(RoomPlayer Sender, int SentAt, bool IsFromMaster, bool IsFromOwner);
