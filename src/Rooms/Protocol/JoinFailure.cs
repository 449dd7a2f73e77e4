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
}
