namespace Marchwyn.Rooms.Client;

/// <summary>A connection to a server: over the network, or simulated in this process.</summary>
internal interface IServerConnection : IDisposable
{
    NetworkStatistics Statistics { get; }

    /// <summary>Passes received messages to the listener, on the calling thread.</summary>
    void Poll();

    void Send(ReadOnlySpan<byte> message, bool isReliable);

    /// <summary>Sends queued messages now instead of at the next update.</summary>
    void Flush();
}
