/*
 * Plays one member of a simulated room. After connecting it joins, creates its army once the
 * server confirms, and then Play sends streams and calls whenever they are due. When the match
 * number changes it leaves, waits for the server's confirmation and joins the room of the next
 * match, whose name every client of that room number derives from the time. Each stream and call
 * ends with its sending time, from which the receiver records the latency.
 */
namespace Marchwyn.Tests.Load;

using System.Buffers.Binary;
using System.Numerics;
using LiteNetLib;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// A simulated player: it enters its room, streams its army twice a second and sends a call to all once a second. It only
/// counts what it receives. As master it answers questions, each player's once a second.
/// </summary>
internal sealed class LoadClient(int room, int matchSeconds, LoadStatistics statistics)
    : LoadConnection(new ClientPacketLayer())
{
    public const int Tier = 1;

    /// <summary>Only strangers call it.</summary>
    public const int QuestionObject = ObjectIds.FirstPersistent;

    /// <summary>Leaves seats for strangers.</summary>
    private const int MaxPlayers = 16;
    /// <summary>
    /// Offsets within a Called message, counted from its type byte at 0: the sender is read as two
    /// bytes at 1, the called object as four bytes at 8.
    /// </summary>
    private const int CalledSender = 1;
    private const int CalledObject = 8;

    /// <summary>The state of an army.</summary>
    private static readonly byte[] Answer = new byte[250];

    private const double StreamInterval = 0.5;
    private const double CallInterval = 1;

    /// <summary>
    /// A separate buffer, because a stream states the length of its values before the values
    /// themselves.
    /// </summary>
    private readonly MessageWriter values = new();
    private readonly Dictionary<int, double> answeredAt = [];
    /// <summary>
    /// Object number of the army, or 0 while outside a room; IsInRoom and all sending depend on it.
    /// </summary>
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
            // Questions are sorted out here, as the next case would count them and read their last
            // eight bytes as a sending time.
            case ServerMessage.Called
                when BinaryPrimitives.ReadInt32LittleEndian(message[CalledObject..]) == QuestionObject:
                AnswerQuestion(BinaryPrimitives.ReadUInt16LittleEndian(message[CalledSender..]));
                break;
            case ServerMessage.Called:
                statistics.ReceivedCalls++;
                // SendCall and SendStream write the time as their last value, so it is found at
                // the end whatever precedes it. A value added after it would break the latency.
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
                // Joins again only now that the server has confirmed the leaving. Until Joined
                // arrives, army stays 0 and Play does nothing.
                Join();
                break;
            case ServerMessage.JoinFailed:
                Error = $"join failed, {(JoinFailure)message[1]}";
                break;
        }
    }

    private void Join()
    {
        // Stored so that the room's name and the later check in Play refer to the same match, even
        // if the number changes while the join is under way.
        match = MatchAt(LoadStatistics.Now);
        Writer.Start(ClientMessage.JoinRoom);
        Writer.Name($"load {room} match {match}");
        Writer.Bool(true);
        new RoomOptions
        {
            MaxPlayers = MaxPlayers,
            Properties = new() { ["MatchMakingTier"] = Tier },
        }.Write(Writer);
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

    private void AnswerQuestion(int asker)
    {
        double now = LoadStatistics.Now;
        // Questions that come too early are dropped, not postponed: after an answer at 10.0 s, one
        // at 10.6 s gets none and one at 11.0 s does. Askers are counted apart.
        if (now < answeredAt.GetValueOrDefault(asker) + 1)
            return;
        answeredAt[asker] = now;
        Writer.Start(ClientMessage.Call);
        new CallRoute(CallTarget.Player, asker, false).Write(Writer);
        new RemoteCall(0, QuestionObject, "Answer", [Answer]).Write(Writer);
        Send(DeliveryMethod.ReliableOrdered);
    }

    /// <summary>Staggers the rooms, so that their matches do not all end at once.</summary>
    private int MatchAt(double now) => (int)((now + room) / matchSeconds);

    protected override void Play(double now)
    {
        if (!IsInRoom)
            return;
        // With matches of 60 s, room 0 goes from match 0 to 1 at 60 s and room 5 already at 55 s.
        if (MatchAt(now) != match)
        {
            // Cleared before the server has answered, so that the leave message is sent once and
            // no stream or call follows it.
            army = 0;
            Writer.Start(ClientMessage.LeaveRoom);
            Send(DeliveryMethod.ReliableOrdered);
            return;
        }

        if (now >= nextStream)
        {
            // Counts on from the due time, not from now, so small delays do not add up: a stream
            // due at 10.0 s and sent at 10.03 s is followed by one at 10.5 s. After a longer gap,
            // each call of Play sends one overdue stream.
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
        // Streams may get lost on the way, unlike calls, which are sent reliably and in order.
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
