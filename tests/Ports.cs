namespace Marchwyn.Tests;

using System.Net;
using System.Net.Sockets;

/// <summary>
/// Local ports for the servers of tests. Each test program has a block of ports to itself: several run at once, and a
/// server binds its port some time after it was chosen. The blocks are below the ephemeral range, where any program
/// could be assigned one of them meanwhile.
/// </summary>
internal static class Ports
{
    private const int First = 20_000,
        BlockSize = 200,
        BlockCount = 60;

    /// <summary>Marks the block as taken for as long as this program runs.</summary>
    private static readonly TcpListener Block = TakeBlock();
    private static int lastIndex;

    /// <summary>A port that is free for both TCP and UDP.</summary>
    public static int Free()
    {
        int block = ((IPEndPoint)Block.LocalEndpoint).Port;
        while (true)
        {
            int port = block + 1 + (Interlocked.Increment(ref lastIndex) % (BlockSize - 1));
            using var listener = TryListen(port);
            if (listener is null)
                continue;
            try
            {
                using var packets = new UdpClient(port);
                return port;
            }
            catch (SocketException)
            {
                // taken: try the next one
            }
        }
    }

    private static TcpListener TakeBlock()
    {
        int start = Random.Shared.Next(BlockCount);
        for (int i = 0; i < BlockCount; i++)
        {
            if (TryListen(First + ((start + i) % BlockCount * BlockSize)) is { } listener)
                return listener;
        }
        throw new InvalidOperationException("every block of ports is taken");
    }

    private static TcpListener? TryListen(int port)
    {
        var listener = new TcpListener(IPAddress.Loopback, port);
        try
        {
            listener.Start();
            return listener;
        }
        catch (SocketException)
        {
            listener.Dispose();
            return null;
        }
    }
}
