namespace Marchwyn.Rooms.Protocol;

/// <summary>Why a room request was refused.</summary>
public enum JoinFailure : byte
{
    Unknown,
    NoSuchRoom,
    NameTaken,
    Full,
    Closed,
    BadRequest,
    ServerFull,

    /// <summary>The room admits nobody for a moment. The server tries again; a client hears that the room is full.</summary>
    Busy,
}
