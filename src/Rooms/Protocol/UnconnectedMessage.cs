namespace Marchwyn.Rooms.Protocol;

/// <summary>
/// The first byte of a packet outside any connection. A request and its reply differ in it: otherwise one packet with a
/// forged sender would bounce between two servers forever.
/// </summary>
public enum UnconnectedMessage : byte
{
    /// <summary>From a client that measures the round trip: a number (int)</summary>
    Probe = 1,

    /// <summary>From the server: the probe's number (int)</summary>
    ProbeReply,

    /// <summary>From the server, to the address that a connection asks to move to: a challenge</summary>
    AddressChallenge,

    /// <summary>From the client: that challenge</summary>
    AddressResponse,
}
