namespace Marchwyn.Server.Rooms;

using System.Net;
using System.Threading.RateLimiting;
using LiteNetLib;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Lobby;

/// <summary>A connected client: in the lobby, or in a room.</summary>
internal sealed partial class Session : Line
{
    private const int BurstSeconds = 4;

    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    private readonly NetPeer peer;
    private readonly Matchmaker matchmaker;
    private readonly ServerLimits limits;
    private readonly QuietLog log;
    private readonly TokenBucketRateLimiter messages;
    private readonly TokenBucketRateLimiter bytes;
    private readonly TokenBucketRateLimiter refusals;
    private int refused;
    private volatile IRoomSide? room;
    private volatile bool isGone;
    private bool isDeaf;

    public Session(NetPeer peer, string userId, string lobby, Matchmaker matchmaker, ServerLimits limits, QuietLog log)
        : base(Guid.NewGuid())
    {
        this.peer = peer;
        this.matchmaker = matchmaker;
        this.limits = limits;
        this.log = log;
        Address = peer.Address;
        UserId = userId;
        Lobby = lobby;
        messages = TokenBuckets.Create(limits.MessagesPerSecond, Second, limits.MessagesPerSecond * BurstSeconds);
        // a bucket throws when asked for more than it can ever hold
        bytes = TokenBuckets.Create(
            limits.BytesPerSecond,
            Second,
            Math.Max(Limits.Message, limits.BytesPerSecond * BurstSeconds)
        );
        refusals = TokenBuckets.Create(1, 2 * Second, limits.Refusals);
    }

    public string UserId { get; }

    public IPAddress Address { get; }

    /// <summary>Players of one lobby can meet.</summary>
    public string Lobby { get; }

    /// <summary>The state of the lobby that the client knows; 0 for none.</summary>
    public long KnownRooms { get; set; }

    /// <summary>The room that it is in or about to enter.</summary>
    public IRoomSide? Room
    {
        get => room;
        set => room = value;
    }

    public bool IsInLobby => room is null && !isGone;

    public bool IsGone => isGone;

    public void Receive(ReadOnlySpan<byte> message)
    {
        string? refusal =
            !HasValidSize(message) ? "its size is wrong"
            : !messages.TryTake() || !bytes.TryTake(message.Length) ? "it sends too much"
            : message[0] < (byte)ClientMessage.LeaveRoom ? Ask(message)
            // without a room: said before it knew that it was out
            : room?.Receive(this, message);
        if (refusal != null)
            Refuse(refusal);
    }

    public override void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        if (message[0] == (byte)ServerMessage.Left)
            room = null;
        try
        {
            peer.Send(message, 0, isReliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);
            if (isReliable && !isDeaf && peer.GetPacketsCountInReliableQueue(0, ordered: true) > limits.Unacknowledged)
                Abandon("does not acknowledge its messages", ConnectionFailure.TimedOut);
        }
        catch (TooBigPacketException) when (!isReliable)
        {
            log.Write($"{this}: a message of {message.Length} bytes is too large to send");
        }
        catch (TooBigPacketException)
        {
            // without it the client would wait forever, or disagree with its room
            Abandon($"cannot be sent a message of {message.Length} bytes", ConnectionFailure.Unknown);
        }
    }

    public override void Enter(HostedRoom room) => this.room = room;

    /// <summary>Counts against the client; one that goes on is disconnected.</summary>
    public void Refuse(string reason)
    {
        bool isTooMuch = !refusals.TryTake();
        if (isTooMuch)
            Disconnect(ConnectionFailure.Misbehaved);
        if (refused++ == 0 || isTooMuch)
            log.Write($"{this} {(isTooMuch ? $"thrown out after {refused} refusals" : "refused")}: {reason}");
    }

    public void Disconnect(ConnectionFailure reason) => peer.Disconnect([(byte)reason]);

    /// <summary>The connection has ended, whoever ended it.</summary>
    public void Close()
    {
        isGone = true;
        room?.Leave(this);
    }

    private static bool HasValidSize(ReadOnlySpan<byte> message) =>
        !message.IsEmpty
        && message.Length <= (message[0] == (byte)ClientMessage.Stream ? Limits.StreamMessage : Limits.Message);

    private void Abandon(string reason, ConnectionFailure cause)
    {
        isDeaf = true;
        log.Write($"{this} {reason}");
        // a room is speaking: it must not lose a player before it has finished
        Task.Run(() => Disconnect(cause));
    }

    public override string ToString() => $"{UserId[..8]} at {Address}";
}
