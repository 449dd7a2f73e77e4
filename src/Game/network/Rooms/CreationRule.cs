namespace Marchwyn.Network;

/// <summary>
/// Checks another client's creation before anything is instantiated: returns why it is refused, or null to accept it.
/// Owner 0, the room, means that a master sent it. A late joiner checks the creations of all objects that still exist,
/// in their order, however much has happened since.
/// </summary>
public delegate string? CreationRule(ObjectRecord creation, RoomPlayer sender);
