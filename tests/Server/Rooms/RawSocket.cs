namespace Marchwyn.Tests.Server;

using System.Net;
using System.Net.Sockets;

/// <summary>A UDP socket on loopback that records every packet it sends and receives.</summary>
internal sealed class RawSocket : IDisposable
{
    private readonly UdpClient socket = new(new IPEndPoint(IPAddress.Loopback, 0));
    private IPEndPoint? remote;

    /// <param name="remotePort">Where packets go; without it, to the sender of the last packet received.</param>
    public RawSocket(int? remotePort = null)
    {
        if (remotePort is { } port)
            remote = new IPEndPoint(IPAddress.Loopback, port);
    }

    public int Port => ((IPEndPoint)socket.Client.LocalEndPoint!).Port; // the socket is bound

    public List<byte[]> Sent { get; } = [];

    public List<byte[]> Received { get; } = [];

    public void Send(byte[] packet)
    {
        Sent.Add(packet);
        socket.Send(packet, remote);
    }

    /// <summary>The packets that arrived since the last call.</summary>
    public List<byte[]> Poll()
    {
        var packets = new List<byte[]>();
        while (socket.Available > 0)
            packets.Add(socket.Receive(ref remote));
        Received.AddRange(packets);
        return packets;
    }

    /// <summary>Forwards the waiting packets in both directions.</summary>
    public void Relay(RawSocket other)
    {
        Poll().ForEach(other.Send);
        other.Poll().ForEach(Send);
    }

    public void Dispose() => socket.Dispose();
}
