namespace Marchwyn.Tests.Load;

using System.Buffers.Binary;
using System.Net;
using LiteNetLib;
using Marchwyn.Rooms.Client;

/// <summary>Fills packets with pings, each of which the library would answer with a packet of its own.</summary>
internal sealed class PingFlood : ClientPacketLayer
{
    private const byte Merged = 13;
    private const byte Ping = 4;
    private const byte ConnectionNumber = 0x60;
    private const int PingSize = 3;
    private const int Pings = 280;

    private byte connection;
    private ushort sequence;

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        connection = (byte)(data[offset] & ConnectionNumber);
        base.ProcessOutBoundPacket(ref endPoint, ref data, ref offset, ref length);
    }

    /// <summary>The next packet, signed.</summary>
    public ReadOnlySpan<byte> Create(IPEndPoint server)
    {
        byte[] packet = new byte[1_500];
        packet[0] = (byte)(Merged | connection);
        int length = 1;
        for (int i = 0; i < Pings; i++)
        {
            sequence = (ushort)((sequence + 1) % NetConstants.MaxSequence);
            BinaryPrimitives.WriteUInt16LittleEndian(packet.AsSpan(length), PingSize);
            packet[length + 2] = (byte)(Ping | connection);
            BinaryPrimitives.WriteUInt16LittleEndian(packet.AsSpan(length + 3), sequence);
            length += sizeof(ushort) + PingSize;
        }
        int offset = 0;
        base.ProcessOutBoundPacket(ref server, ref packet, ref offset, ref length);
        return packet.AsSpan(0, length);
    }
}
