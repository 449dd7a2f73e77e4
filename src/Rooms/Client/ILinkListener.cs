/*
 * Takes a link's events; NetworkLink reports Closed at most once.
 */
namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

internal interface ILinkListener
{
    void Opened();

    void Closed(ConnectionFailure cause);

    void Received(ReadOnlySpan<byte> message);
}
