namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// The first byte of a message from a client to the server. The fields follow in the order given here.
/// </summary>
public enum ClientMessage : byte
{
    // in the lobby
    /// <summary>name, <see cref="RoomOptions"/>, <see cref="PlayerInfo"/></summary>
    CreateRoom = 1,

    /// <summary>name, create it when missing (bool), <see cref="RoomOptions"/>, <see cref="PlayerInfo"/></summary>
    JoinRoom,

    /// <summary>max players (byte, 0 = any), expected properties, <see cref="PlayerInfo"/></summary>
    JoinRandomRoom,

    /// <summary>nothing: asks for the <see cref="ServerMessage.RoomList"/></summary>
    RequestRoomList,

    // in a room
    /// <summary>nothing</summary>
    LeaveRoom = 20,

    /// <summary>open (bool), visible (bool)</summary>
    SetRoomAccess,

    /// <summary>properties to merge; null removes one</summary>
    SetRoomProperties,

    /// <summary><see cref="PlayerInfo"/>: the new name, and properties to merge into the sender's own</summary>
    SetPlayer,

    /// <summary>actor (ushort)</summary>
    AppointMaster,

    /// <summary>name of the level</summary>
    LoadLevel,

    /// <summary><see cref="ObjectRecord"/></summary>
    CreateObject,

    /// <summary>object id (int)</summary>
    DestroyObject,

    /// <summary><see cref="CallRoute"/>, then the <see cref="RemoteCall"/></summary>
    Call,

    /// <summary>nothing: the client has received a <see cref="ServerMessage.Bundle"/></summary>
    ConfirmBundle,

    // unreliable
    /// <summary>room time (int), then for each object: id (int), length (ushort), values</summary>
    Stream = 40,

    /// <summary>the client's own clock (int)</summary>
    RequestClock,
}
