namespace Marchwyn.Tests.Load;

using System.Net;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>A client that does as much harm as the server lets it without being thrown out.</summary>
internal sealed class Stranger(int number, PingFlood pings) : LoadConnection(pings)
{
    // just below the limit of messages, and so small that eight strangers stay below the room's limit of bytes
    private const double CallsPerSecond = 190;

    // eight strangers fill a line of 50 Mbit/s with them
    private const double PingPacketsPerSecond = 500;

    // every hundredth call is a long one that newcomers get, too; after this time they get more than is sent at once
    private const int BufferedCallInterval = 100;
    private const int BufferedCalls = 30;
    private const double HistorySeconds = 10;

    private static readonly byte[] Noise = new byte[8];
    private static readonly byte[] Ballast = new byte[900];

    // one of the library's reliable messages, not signed
    private static readonly byte[] Forgery = [1, .. new byte[99]];

    private readonly StrangerKind kind = (StrangerKind)(number % Enum.GetValues<StrangerKind>().Length);
    private int calls;
    private double next = double.MaxValue;

    protected override void HandleConnected()
    {
        if (kind == StrangerKind.Deaf)
            next = LoadStatistics.Now + HistorySeconds;
        else
            EnterRoom();
    }

    protected override void HandleMessage(ReadOnlySpan<byte> message)
    {
        switch ((ServerMessage)message[0])
        {
            case ServerMessage.Joined when kind == StrangerKind.Searching:
                Writer.Start(ClientMessage.LeaveRoom);
                Send(DeliveryMethod.ReliableOrdered);
                break;
            case ServerMessage.Joined when kind != StrangerKind.Deaf:
                next = LoadStatistics.Now;
                break;
            case ServerMessage.Left:
                LookForRoom(number);
                break;
            case ServerMessage.JoinFailed or ServerMessage.RandomJoinFailed:
                EnterRoom();
                break;
            case ServerMessage.Bundle when kind != StrangerKind.Deaf:
                Writer.Start(ClientMessage.ConfirmBundle);
                Send(DeliveryMethod.ReliableOrdered);
                break;
        }
    }

    /// <summary>Sends what an attacker who forges this client's address would send; the server must notice.</summary>
    public void SendForgery(int port) => Socket.SendTo(Forgery, new IPEndPoint(IPAddress.Loopback, port));

    protected override void Play(double now)
    {
        for (; next <= now; next += 1 / (kind == StrangerKind.Pinging ? PingPacketsPerSecond : CallsPerSecond))
        {
            switch (kind)
            {
                case StrangerKind.Shouting:
                    bool isBuffered =
                        ++calls % BufferedCallInterval == 0 && calls <= BufferedCallInterval * BufferedCalls;
                    Call(new CallRoute(CallTarget.All, 0, isBuffered), isBuffered ? Ballast : Noise);
                    break;
                case StrangerKind.Asking:
                    Call(new CallRoute(CallTarget.Master, 0, false), now);
                    break;
                case StrangerKind.Deaf:
                    next = double.MaxValue;
                    EnterRoom();
                    break;
                case StrangerKind.Pinging:
                    Socket.SendTo(pings.Create(Server), Server);
                    break;
            }
        }
    }

    private void Call(CallRoute route, object argument)
    {
        Writer.Start(ClientMessage.Call);
        route.Write(Writer);
        new RemoteCall(0, LoadClient.QuestionObject, "Shout", [argument]).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }

    private void EnterRoom()
    {
        // deaf strangers join the shouting ones, so that there is much that they don't receive
        bool isLoud = kind is StrangerKind.Shouting or StrangerKind.Deaf;
        if (kind == StrangerKind.Asking)
        {
            LookForRoom(LoadClient.Tier);
            return;
        }
        Writer.Start(ClientMessage.JoinRoom);
        Writer.Name(isLoud ? $"shouting {number / 80}" : $"stranger {number}");
        Writer.Bool(true);
        new RoomOptions { MaxPlayers = 32 }.Write(Writer);
        new PlayerInfo("Stranger", []).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }

    private void LookForRoom(int tier)
    {
        Writer.Start(ClientMessage.JoinRandomRoom);
        Writer.Byte(0);
        Writer.Properties(new() { ["MatchMakingTier"] = tier });
        new PlayerInfo("Stranger", []).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }
}
