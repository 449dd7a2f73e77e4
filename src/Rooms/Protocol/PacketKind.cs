namespace Marchwyn.Rooms.Protocol;

/// <summary>The kinds of LiteNetLib's packets that a packet layer has to know; they are the low bits of the first byte.</summary>
public enum PacketKind : byte
{
    ConnectRequest = 6,
    Disconnect = 8,
    Unconnected = 9,

    /// <summary>
    /// The server says so to an unknown address, and a client whose address has changed answers with a longer one.
    /// </summary>
    PeerNotFound = 15,
    InvalidProtocol = 16,
}
