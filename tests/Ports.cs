namespace Marchwyn.Tests;

using System.Net;
using System.Net.Sockets;

/// <summary>
/// Local ports for the servers of tests. Each test program has a block of them to itself: several run at once, and a
/// server binds its port some time after it was chosen. The blocks are below the ephemeral range, where any program
/// could be assigned one of them meanwhile.
/// </summary>
internal sealed class Ports
{
    private const int First = 20_000,
        BlockSize = 200,
        BlockCount = 60;

    /// <summary>A game whose port is taken starts its server on one of the next, which must be in the same block.</summary>
    private const int NextPorts = 15;

    // taken when first used: every isolated game initialises all static fields
    private static readonly Lazy<Ports> Block = new(TakeBlock);

    /// <summary>Marks the block as taken for as long as this program runs.</summary>
    private readonly TcpListener mark;
    private int lastIndex;

    private Ports(TcpListener mark) => this.mark = mark;

    /// <summary>A port that is free for both TCP and UDP.</summary>
    public static int Free() => Block.Value.Next();

    private static Ports TakeBlock()
    {
        int random = Random.Shared.Next(BlockCount);
        for (int i = 0; i < BlockCount; i++)
        {
            if (TryListen(First + ((random + i) % BlockCount * BlockSize)) is { } mark)
                return new Ports(mark);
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

    private int Next()
    {
        int start = ((IPEndPoint)mark.LocalEndpoint).Port;
        while (true)
        {
            int port = start + 1 + (Interlocked.Increment(ref lastIndex) % (BlockSize - 1 - NextPorts));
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
}
