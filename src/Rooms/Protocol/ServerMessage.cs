namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// The first byte of a message from the server to a client. The fields follow in the order given here.
/// </summary>
public enum ServerMessage : byte
{
    // in the lobby
    /// <summary>count (ushort), then as many <see cref="RoomListing"/>s: the whole list, when asked for</summary>
    RoomList = 1,

    /// <summary><see cref="JoinFailure"/> (byte)</summary>
    CreateFailed,

    /// <summary><see cref="JoinFailure"/> (byte)</summary>
    JoinFailed,

    /// <summary><see cref="JoinFailure"/> (byte)</summary>
    RandomJoinFailed,

    // in a room
    /// <summary>
    /// <see cref="RoomSnapshot"/>; then the room's objects and buffered calls come in <see cref="Bundle"/>s
    /// </summary>
    Joined = 20,

    /// <summary>nothing: the client is back in the lobby</summary>
    Left,

    /// <summary><see cref="PlayerRecord"/></summary>
    PlayerJoined,

    /// <summary>
    /// actor (ushort); its objects are destroyed. If it was the master, <see cref="MasterChanged"/> comes first
    /// </summary>
    PlayerLeft,

    /// <summary>actor (ushort)</summary>
    MasterChanged,

    /// <summary>open (bool), visible (bool)</summary>
    RoomAccessChanged,

    /// <summary>the properties that changed; null: removed</summary>
    RoomPropertiesChanged,

    /// <summary>actor (ushort), <see cref="PlayerInfo"/> with the properties that changed</summary>
    PlayerChanged,

    /// <summary>number of the level (byte), name</summary>
    LevelChanged,

    /// <summary>sender (ushort), <see cref="ObjectRecord"/></summary>
    ObjectCreated,

    /// <summary>object id (int)</summary>
    ObjectDestroyed,

    /// <summary>sender (ushort), sent as master (bool), <see cref="RemoteCall"/></summary>
    Called,

    /// <summary>
    /// for each message: length (ushort), and the message as described here. The client answers with
    /// <see cref="ClientMessage.ConfirmBundle"/>
    /// </summary>
    Bundle,

    // unreliable
    /// <summary>
    /// sender (ushort), then as the client wrote it: room time (int), and for each object id (int), length (ushort),
    /// values
    /// </summary>
    Streamed = 40,

    /// <summary>the client's clock from its request (int), room time (int)</summary>
    Clock,
}
