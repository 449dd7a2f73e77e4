namespace Marchwyn.Rooms.Protocol;

/// <summary>The kinds of LiteNetLib's packets that a packet layer has to know; they are the low bits of the first byte.</summary>
public enum PacketKind : byte
{
    Message = 0,
    ReliableMessage = 1,

    /// <summary>Several reliable messages: for each its length (ushort), then its content</summary>
    ReliableMessages = 2,
    Acknowledgement = 3,
    Ping = 4,
    Pong = 5,
    ConnectRequest = 6,
    Disconnect = 8,
    Unconnected = 9,

    /// <summary>Several packets: for each its length (ushort), then the packet</summary>
    Merged = 13,
    DisconnectConfirmed = 14,

    /// <summary>
    /// The server says so to an unknown address, and a client whose address has changed answers with a longer one.
    /// </summary>
    PeerNotFound = 15,
    InvalidProtocol = 16,
}
