namespace Marchwyn.Tests.Load;

using System.Net;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// A client that does as much harm as the server lets it without being thrown out. Half of them shout at each other in
/// rooms of eight; the others create, leave and look for rooms as fast as they are answered.
/// </summary>
internal sealed class Stranger(int number) : LoadConnection
{
    // just below the limit of messages, and so small that eight strangers stay below the room's limit of bytes
    private const double CallsPerSecond = 190;

    private static readonly byte[] Noise = new byte[8];

    // one of the library's reliable messages, not signed
    private static readonly byte[] Forgery = [1, .. new byte[99]];

    private readonly bool isShouting = number % 2 == 0;
    private double nextCall = double.MaxValue;

    protected override void HandleConnected() => EnterRoom();

    protected override void HandleMessage(ReadOnlySpan<byte> message)
    {
        switch ((ServerMessage)message[0])
        {
            case ServerMessage.Joined when isShouting:
                nextCall = LoadStatistics.Now;
                break;
            case ServerMessage.Joined:
                Writer.Start(ClientMessage.LeaveRoom);
                Send(DeliveryMethod.ReliableOrdered);
                break;
            case ServerMessage.Left:
                LookForRoom();
                break;
            case ServerMessage.JoinFailed or ServerMessage.RandomJoinFailed:
                EnterRoom();
                break;
        }
    }

    /// <summary>Sends what somebody would who forges this client's address: the server must find that out.</summary>
    public void SendForgery(int port) => Socket.SendTo(Forgery, new IPEndPoint(IPAddress.Loopback, port));

    protected override void Play(double now)
    {
        for (; nextCall <= now; nextCall += 1 / CallsPerSecond)
        {
            Writer.Start(ClientMessage.Call);
            new CallRoute(CallTarget.All, 0, false).Write(Writer);
            new RemoteCall(0, ObjectIds.FirstPersistent, "Shout", [Noise]).Write(Writer);
            Send(DeliveryMethod.ReliableOrdered);
        }
    }

    private void EnterRoom()
    {
        Writer.Start(ClientMessage.JoinRoom);
        Writer.Name(isShouting ? $"shouting {number / 16}" : $"stranger {number}");
        Writer.Bool(true);
        new RoomOptions().Write(Writer);
        new PlayerInfo("Stranger", []).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }

    private void LookForRoom()
    {
        Writer.Start(ClientMessage.JoinRandomRoom);
        Writer.Byte(8);
        Writer.Properties(new() { ["MatchMakingTier"] = number });
        new PlayerInfo("Stranger", []).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }
}
