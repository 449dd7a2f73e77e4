namespace Marchwyn.Rooms;

internal interface ILinkListener
{
    void Opened();

    void Closed(ConnectionFailure cause);

    void Received(ReadOnlySpan<byte> message);
}
