namespace Marchwyn.Tests.Load;

using System.Buffers.Binary;
using System.Numerics;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// A simulated player: it enters its room, streams its army twice a second and sends a call to all once a second. It only
/// counts what it receives.
/// </summary>
internal sealed class LoadClient(int room, int matchSeconds, LoadStatistics statistics) : LoadConnection
{
    private const double StreamInterval = 0.5;
    private const double CallInterval = 1;

    private readonly MessageWriter values = new();
    private int army;
    private int match;
    private double nextStream;
    private double nextCall;

    public bool IsInRoom => army != 0;

    protected override void HandleConnected() => Join();

    protected override void HandleMessage(ReadOnlySpan<byte> message)
    {
        switch ((ServerMessage)message[0])
        {
            case ServerMessage.Called:
                statistics.ReceivedCalls++;
                statistics.RecordLatency(BinaryPrimitives.ReadDoubleLittleEndian(message[^8..]));
                break;
            case ServerMessage.Streamed:
                statistics.ReceivedStreams++;
                statistics.RecordLatency(BinaryPrimitives.ReadDoubleLittleEndian(message[^8..]));
                break;
            case ServerMessage.Joined:
                var snapshot = new MessageReader(message[1..]);
                CreateArmy(RoomSnapshot.Read(ref snapshot).Actor);
                break;
            case ServerMessage.Left:
                Join();
                break;
            case ServerMessage.JoinFailed:
                Error = $"join failed, {(JoinFailure)message[1]}";
                break;
        }
    }

    private void Join()
    {
        match = MatchAt(LoadStatistics.Now);
        Writer.Start(ClientMessage.JoinRoom);
        Writer.Name($"load {room} match {match}");
        Writer.Bool(true);
        new RoomOptions { Properties = new() { ["MatchMakingTier"] = 1 } }.Write(Writer);
        new PlayerInfo("Load", new() { ["level"] = 7 }).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }

    private void CreateArmy(int actor)
    {
        army = ObjectIds.FirstOf(actor);
        Writer.Start(ClientMessage.CreateObject);
        new ObjectRecord(0, army, actor, 0, "SwarmGroup", Vector3.Zero, Quaternion.Identity, []).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
        // the players of a room send at different times
        double now = LoadStatistics.Now;
        nextStream = now + (Random.Shared.NextDouble() * StreamInterval);
        nextCall = now + (Random.Shared.NextDouble() * CallInterval);
    }

    /// <summary>Staggers the rooms, so that their matches do not all end at once.</summary>
    private int MatchAt(double now) => (int)((now + room) / matchSeconds);

    protected override void Play(double now)
    {
        if (!IsInRoom)
            return;
        if (MatchAt(now) != match)
        {
            army = 0;
            Writer.Start(ClientMessage.LeaveRoom);
            Send(DeliveryMethod.ReliableOrdered);
            return;
        }

        if (now >= nextStream)
        {
            nextStream += StreamInterval;
            SendStream();
        }

        if (now >= nextCall)
        {
            nextCall += CallInterval;
            SendCall();
        }
    }

    private void SendStream()
    {
        Writer.Start(ClientMessage.Stream);
        Writer.Int(0);
        Writer.Int(army);
        values.Clear();
        values.Values([new Vector3(12, 0, -7), 90f, 120, LoadStatistics.Now]);
        Writer.UShort(values.Length);
        Writer.Raw(values.Written);
        Send(DeliveryMethod.Unreliable);
        statistics.SentStreams++;
    }

    private void SendCall()
    {
        Writer.Start(ClientMessage.Call);
        new CallRoute(CallTarget.All, 0, false).Write(Writer);
        new RemoteCall(0, army, "RequestOnMoveSwarm", [army, new Vector2(3, 4), 1.5f, LoadStatistics.Now]).Write(
            Writer
        );
        Send(DeliveryMethod.ReliableOrdered);
        statistics.SentCalls++;
    }
}
