/*
 * Takes what a connection reports, such as messages OfflineConnection delivers during Poll.
 */
namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

internal interface IConnectionListener
{
    void OnOpened();

    void OnClosed(ConnectionFailure cause);

    void OnReceived(ReadOnlySpan<byte> message);
}
