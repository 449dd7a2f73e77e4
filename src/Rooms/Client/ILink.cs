namespace Marchwyn.Rooms.Client;

/// <summary>The way to a server: over the network, or into this very process.</summary>
internal interface ILink : IDisposable
{
    NetworkStatistics Statistics { get; }

    /// <summary>Hands what has arrived to the listener, on the calling thread.</summary>
    void Poll();

    void Send(ReadOnlySpan<byte> message, bool isReliable);

    /// <summary>Sends what is queued now, not with the next update.</summary>
    void Flush();
}
