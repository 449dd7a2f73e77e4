namespace Marchwyn.Rooms.Client;

using System.Net;
using LiteNetLib;
using LiteNetLib.Layers;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Signs what the client sends once it has answered the server's challenge, and drops what the server has not signed.
/// Each connection needs a new one.
/// </summary>
public class ClientPacketLayer() : PacketLayerBase(PacketSigner.Overhead)
{
    private volatile PacketSigner? signer;

    /// <summary>Signs the request that answers a challenge; null when the server sent none.</summary>
    public byte[]? Answer(ConnectRequest request, ReadOnlySpan<byte> challenge, byte[] secret)
    {
        if (challenge.Length != ConnectRequest.ChallengeSize + EphemeralKey.Size)
            return null;
        var serverKey = challenge[ConnectRequest.ChallengeSize..];
        challenge = challenge[..ConnectRequest.ChallengeSize];
        using var key = new EphemeralKey();
        signer = key.Agree(serverKey, challenge, isServer: false);
        return signer is null ? null : request.Sign(challenge, serverKey, key.PublicKey, secret).ToBytes();
    }

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        bool isConnecting = endPoint is NetPeer { ConnectionState: ConnectionState.Outgoing };
        bool isAccepted = Transport.KindOf(data[0]) switch
        {
            PacketKind.Unconnected => true,
            // a refusal
            PacketKind.Disconnect or PacketKind.InvalidProtocol when isConnecting => true,
            // The server doesn't know our address, so it can't know the key. The library only tells it who we are. In
            // its longer forms the packet would end the connection.
            PacketKind.PeerNotFound when length == 1 => true,
            _ => signer?.TryVerify(data, ref length) == true,
        };
        // an empty packet is dropped
        if (!isAccepted)
            length = 0;
    }

    public override void ProcessOutBoundPacket(
        ref IPEndPoint endPoint,
        ref byte[] data,
        ref int offset,
        ref int length
    ) => signer?.Sign(data, offset, ref length);
}
