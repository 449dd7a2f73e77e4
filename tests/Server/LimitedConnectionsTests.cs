/*
 * Checks how LimitedConnections shares out its places, without real sockets. Arrivals plays the
 * listener underneath and hands out queued Callers, which merely note that they were aborted. The
 * test lets callers arrive by address and counts who is still open.
 */
namespace Marchwyn.Tests.Server;

using System.Net;
using Marchwyn.Server;
using Microsoft.AspNetCore.Connections;
using Xunit;

public sealed class LimitedConnectionsTests
{
    [Fact]
    public async Task A_handful_of_strangers_does_not_hold_all_connections()
    {
        var token = TestContext.Current.CancellationToken;
        var sockets = new Arrivals();
        // Allows 40 connections in all and 20 for an address, so of 25 callers from one address 5
        // are closed.
        var connections = new LimitedConnections(sockets, maxConnections: 40, static _ => 20);
        var listener = await connections.BindAsync(new IPEndPoint(IPAddress.Any, 0), token);
        var first = await ArriveAsync("10.0.0.1", 25);
        var second = await ArriveAsync("10.0.0.2", 25);
        Assert.Equal((20, 20), (CountOpen(first), CountOpen(second)));

        var players = await ArriveAsync("10.0.0.3", 3);

        // Two addresses had filled all 40 places. The three newcomers get in, and three older
        // connections are closed for them: 3 + 37 = 40.
        Assert.Equal((3, 37), (CountOpen(players), CountOpen([.. first, .. second])));

        async Task<Caller[]> ArriveAsync(string address, int count)
        {
            var endpoint = new IPEndPoint(IPAddress.Parse(address), 5_000);
            var arrived = Enumerable.Range(0, count).Select(_ => new Caller { RemoteEndPoint = endpoint }).ToArray();
            Array.ForEach(arrived, sockets.Waiting.Enqueue);
            // Accepts until the queue is empty, when Arrivals returns null. Limits are applied
            // along the way, so the counts are valid afterwards.
            while (await listener.AcceptAsync(token) is not null) { }
            return arrived;
        }

        static int CountOpen(Caller[] callers) => callers.Count(static caller => !caller.IsClosed);
    }

    private sealed class Caller : DefaultConnectionContext
    {
        public bool IsClosed { get; private set; }

        public override void Abort(ConnectionAbortedException abortReason) => IsClosed = true;
    }

    /// <summary>
    /// Serves as factory and listener in one, so what the test puts in Waiting comes out of the
    /// listener that LimitedConnections wraps.
    /// </summary>
    private sealed class Arrivals : IConnectionListenerFactory, IConnectionListener
    {
        public Queue<Caller> Waiting { get; } = [];

        public EndPoint EndPoint { get; } = new IPEndPoint(IPAddress.Any, 0);

        public ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancellationToken) =>
            new(this);

        public ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancellationToken) =>
            new(Waiting.TryDequeue(out var connection) ? connection : null);

        public ValueTask UnbindAsync(CancellationToken cancellationToken) => default;

        public ValueTask DisposeAsync() => default;
    }
}
